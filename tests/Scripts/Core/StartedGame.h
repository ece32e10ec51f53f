#pragma once

#include "Core/ActivityManager.h"
#include "Core/Boot.h"
#include "Core/GameProgressManager.h"
#include "Core/ReconnectActivity.h"
#include "Core/ServerSettings.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Drawing/SceneDrawer.h"
#include "Engine/Files/DataFolder.h"
#include "Engine/Host/GraphicsDriver.h"
#include "Engine/Host/Screen.h"
#include "Engine/Host/Settings.h"
#include "Engine/Host/Window.h"
#include "Engine/Pointer/Finger.h"
#include "Engine/TestWorld.h"
#include "GameServer/ServerProcess.h"
#include "QorCore/LogRecorder.h"
#include "QorCore/UI/QorTextUI.h"

#include <thread>

namespace Client {

/// The local server with the rules that the game ships with.
class ShippedServer : public GameServer::ServerProcess {
public:
    explicit ShippedServer(Options options = {})
        : ServerProcess(
            Engine::HeadlessWorld::ContentFolders()[0] / "DefaultConfiguration/combinedConfig", std::move(options))
    {
    }
};

/// The whole game as players start it, on the test's clock. To leave it is to kill it.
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
        settings.DataFolder = data.Path();
        settings.KeyFolder = data.Path() / "keys";
        settings.ContentFolders = Engine::HeadlessWorld::ContentFolders();
        World.Part<ServerSettings>() = {"lark://127.0.0.1:" + std::to_string(port) + "/", pin};
        World.Part<Engine::Screen>().SetSize(size);
        World.UseContent();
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

    /// Whether the start is over, and the player is wherever he belongs.
    bool IsPlaying()
    {
        auto* const screens = World.Scenes().Find<ActivityManager>();
        return screens && screens->Started() && !screens->ExistsInStack<ReconnectActivity>();
    }
    /// Whether the player can read exactly that.
    bool Shows(const std::string& text) { return FindText(text); }
    /// Presses what says so, as soon as it does.
    void TapText(const std::string& text)
    {
        RunUntil([&] { return Shows(text); });
        // Buttons refuse the finger for a moment after a screen has changed.
        RunFor(0.7);
        const auto* const button = FindText(text);
        if (!button)
            throw std::runtime_error("It went away: " + text);
        Engine::Finger(World).Tap(button->GetRectangle().WorldArea().Center());
    }
    /// Closes a dialog that may be waved away.
    void TapBeside()
    {
        RunFor(0.7);
        Engine::Finger(World).Tap({5, 5});
    }

    void RunUntil(const std::function<bool()>& condition, double secondsPerFrame = 1.0 / 60)
    {
        const auto deadline = std::chrono::steady_clock::now() + Patience;
        while (!condition()) {
            if (std::chrono::steady_clock::now() > deadline)
                throw std::runtime_error(
                    "The condition never came true. On top: " + Top() + ". The log: " + Log.Take());
            World.Frame(secondsPerFrame);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
    void RunFor(double seconds)
    {
        const double end = World.Clock().UnscaledTime() + seconds;
        RunUntil([&] { return World.Clock().UnscaledTime() >= end; });
    }

    /// What the player sees now. From the first one on every frame is drawn, which takes longer.
    void SavePicture(const std::string& path)
    {
        if (!_window) {
            Engine::DrawOffscreen();
            World.Part<Engine::SceneDrawer>();
            _window.emplace(World, World.Part<Engine::Screen>().Size());
        }
        World.Frame(0);
        World.Part<Engine::Painter>().ReadScreen().SavePng(path);
    }
    /// Presses the middle of what has that name.
    void Tap(const std::string& name)
    {
        auto* const object = World.Scenes().FindObject(name);
        if (!object)
            throw std::runtime_error("There is no " + name + " to tap");
        Engine::Finger(World).Tap(Engine::Rectangle::Of(*object)->WorldArea().Center());
    }

    std::chrono::seconds Patience {20};
    QorCore::LogRecorder Log;
    Engine::TestWorld World;

private:
    std::string Top()
    {
        auto* const screens = World.Scenes().Find<ActivityManager>();
        return screens && screens->Started() ? screens->CurrentActivity()->ActivityName() : "nothing";
    }
    QorCore::QorTextUI* FindText(const std::string& text)
    {
        for (QorCore::QorTextUI* shown : World.Scenes().FindAll<QorCore::QorTextUI>()) {
            if (shown->Text() == text)
                return shown;
        }
        return nullptr;
    }

    std::optional<Engine::Window> _window;
};

} // namespace Client
