#pragma once

#include "Core/Connection/ServerConnector.h"
#include "Core/Connection/ServerSettings.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Core/Start/Boot.h"
#include "Core/Start/ReconnectActivity.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Drawing/PaintedWorld.h"
#include "Engine/Files/DataFolder.h"
#include "Engine/Host/Screen.h"
#include "Engine/Host/Settings.h"
#include "Engine/Pointer/Finger.h"
#include "GameLogic/GameProgress.h"
#include "GameServer/ServerProcess.h"
#include "GameSpeed.h"
#include "Networking/GameTime.h"
#include "Networking/Messages/SessionMessages.h"
#include "QorCore/LogRecorder.h"
#include "QorCore/UI/QorTextUI.h"
#include "TouchMoment.h"

namespace Client {

/// The local server with the rules that the game ships with. Its clock follows that of the game.
class ShippedServer : public GameServer::ServerProcess {
public:
    explicit ShippedServer(Options options = {})
        : ServerProcess(Engine::HeadlessWorld::ContentFolders()[0] / "DefaultConfiguration/combinedConfig",
            ForMakers(std::move(options)))
    {
    }

private:
    static Options ForMakers(Options options)
    {
        options.insert(options.end(), {"--makers", "1"});
        return options;
    }
};

/// The whole game as players start it, on the test's clock. Its destructor kills it.
class StartedGame {
public:
    StartedGame(
        const Engine::DataFolder& data, const GameServer::ServerProcess& server, Engine::Vector2 size = {1080, 2160})
        : StartedGame(data, server.Port(), server.Pin(), size)
    {
    }
    StartedGame(const Engine::DataFolder& data, int port, const std::string& pin, Engine::Vector2 size = {1080, 2160})
    {
        auto& settings = World.Part<Engine::Settings>();
        settings.DataPath = data.Path();
        settings.KeyFolder = data.Path() / "keys";
        settings.ContentFolders = Engine::HeadlessWorld::ContentFolders();
        World.Part<ServerSettings>() = {"lark://127.0.0.1:" + std::to_string(port) + "/", pin};
        World.Part<Engine::Screen>().SetSize(size);
        World.UseContent();
        World.Part<Engine::Painter>().Rest(true);
        World.Scenes().SetList(Boot::Scenes());
        World.Scenes().Load("Boot");
    }

    template <typename T> T& Get() { return *World.Scenes().Find<T>(); }
    ActivityManager& Screens() { return Get<ActivityManager>(); }
    template <typename T> bool IsOnTop()
    {
        auto* const screens = World.Scenes().Find<ActivityManager>();
        return screens && dynamic_cast<T*>(screens->CurrentActivity());
    }

    /// The name of the screen or dialog.
    std::string Top()
    {
        auto* const screens = World.Scenes().Find<ActivityManager>();
        return screens && screens->Started() ? screens->CurrentActivity()->ActivityName() : "nothing";
    }

    /// Whether the start is over and the first screen is open.
    bool IsPlaying()
    {
        auto* const screens = World.Scenes().Find<ActivityManager>();
        return screens && screens->Started() && !screens->ExistsInStack<ReconnectActivity>();
    }
    /// Until a screen of that class is on top.
    template <typename T> void Await()
    {
        RunUntil([&] { return IsOnTop<T>(); });
    }
    template <typename T> void AwaitDialog()
    {
        RunUntil([&] {
            auto* const screens = World.Scenes().Find<ActivityManager>();
            return screens && screens->IsDialogActive<T>();
        });
    }

    /// The front-most visible object of that name, or null.
    Engine::SceneObject* Find(const std::string& name)
    {
        Engine::SceneObject* const canvas = World.Scenes().FindObject("Canvas");
        return canvas ? FindSeen(*canvas, name) : nullptr;
    }
    /// Touches it as soon as it is visible, doesn't move and accepts touches.
    void Touch(const std::string& name)
    {
        Touch([&]() -> Engine::Rectangle* {
            Engine::SceneObject* const object = Find(name);
            return object ? Engine::Rectangle::Of(*object) : nullptr;
        });
    }
    void Touch(const std::function<Engine::Rectangle*()>& find)
    {
        TouchMoment moment;
        RunUntil([&] { return moment.IsNow(find()); });
        Engine::Finger(World).Tap(moment.Place());
        // By then the effect is visible.
        RunFor(0.1);
    }
    /// The same for the element with that text.
    void TapText(const std::string& text)
    {
        Touch([&]() -> Engine::Rectangle* {
            const auto* const shown = FindText(text);
            return shown ? &shown->GetRectangle() : nullptr;
        });
    }
    /// Whether exactly this text is visible.
    bool Shows(const std::string& text) { return FindText(text); }
    /// Closes a dialog with a tap beside it.
    void TapBeside()
    {
        RunFor(0.7);
        Engine::Finger(World).Tap({5, 5});
    }

    void RunUntil(const std::function<bool()>& condition)
    {
        // In seconds of the game, which pass more slowly on a busy machine.
        constexpr double Patience = 200;
        for (double waited = 0; !condition(); waited += FrameLength) {
            if (waited > Patience)
                throw std::runtime_error(
                    "The condition never came true. On top: " + Top() + ". The log: " + Log.Take());
            RunFrame();
        }
    }
    void RunFor(double seconds)
    {
        const double end = World.Clock().UnscaledTime() + seconds;
        RunUntil([&] { return World.Clock().UnscaledTime() >= end; });
    }

    void RunFrame()
    {
        World.Frame(FrameLength);
        Speed.AwaitNextFrame(FrameLength, NeedsServer ? 10 : 30);
        TakeServerTimeAlong();
    }

    /// The game's time runs faster than the server's.
    void TakeServerTimeAlong()
    {
        constexpr int64_t LargestDifference = 5;
        auto* const connector = World.Scenes().Find<ServerConnector>();
        if (!connector)
            return;
        // The server must know how much time has passed without a connection before it gets the operations of that
        // time.
        if (!std::exchange(_isListening, true)) {
            connector->OnMainServiceConnectionChanged.Subscribe([=, this](bool isConnected) {
                if (isConnected)
                    TellTime(*connector);
            });
        }
        if (connector->MainServiceConnected()
            && Networking::GameTime::ServerTimeSeconds() >= _toldTime + LargestDifference)
            TellTime(*connector);
    }

    /// Draws without a screen, to reveal failures.
    void Draw()
    {
        auto& painter = World.Part<Engine::Painter>();
        painter.Rest(false);
        World.Frame(0);
        painter.Rest(true);
    }
    /// Without a window, pictures wait in memory for a graphics chip.
    void OpenWindow()
    {
        if (!_window)
            _window.emplace(World);
    }
    /// What the player sees now.
    void SavePicture(const std::string& path)
    {
        OpenWindow();
        Draw();
        World.Part<Engine::Painter>().ReadScreen().SavePng(path);
    }

    /// In seconds. Long frames save time where details don't matter.
    double FrameLength = 1.0 / 60;
    /// False for a game without a server. Time then passes so fast that any server would seem too slow.
    bool NeedsServer = true;
    GameSpeed Speed;
    QorCore::LogRecorder Log;
    Engine::TestWorld World;

private:
    QorCore::QorTextUI* FindText(const std::string& text)
    {
        for (QorCore::QorTextUI* shown : World.Scenes().FindAll<QorCore::QorTextUI>()) {
            if (shown->Text() == text)
                return shown;
        }
        return nullptr;
    }

    void TellTime(ServerConnector& connector)
    {
        using Networking::GameTime;
        auto& player = Get<GameProgressManager>();
        _toldTime = GameTime::ServerTimeSeconds();
        // The login may have set the game's clock back to the server's.
        if (player.HasProgress() && player.CurrentProgress().Time > _toldTime) {
            _toldTime = player.CurrentProgress().Time;
            GameTime::UpdateClientServerTimeDiff(_toldTime, false);
        }
        Networking::EditServerTimeRequest request;
        request.TimeSeconds = _toldTime;
        request.Persistent = true;
        connector.SendMainServiceMessage(request, true);
    }

    static Engine::SceneObject* FindSeen(const Engine::SceneObject& parent, const std::string& name)
    {
        for (int i = parent.ChildCount() - 1; i >= 0; --i) {
            Engine::SceneObject& child = parent.Child(i);
            if (!child.IsActive())
                continue;
            if (child.Name() == name)
                return &child;
            if (Engine::SceneObject* const found = FindSeen(child, name))
                return found;
        }
        return nullptr;
    }

    int64_t _toldTime = 0;
    bool _isListening = false;
    std::optional<Engine::OffscreenWindow> _window;
};

} // namespace Client
