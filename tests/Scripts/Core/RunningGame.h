#pragma once

#include "Core/Connection/ServerConnector.h"
#include "Core/Connection/ServerSettings.h"
#include "Engine/Files/DataFolder.h"
#include "Engine/Host/Settings.h"
#include "Engine/Services/LocalServices.h"
#include "Engine/TestWorld.h"
#include "GameSpeed.h"
#include "QorCore/LogRecorder.h"
#include "Support/Text.h"

namespace Client {

/// The data of a device with an account that only scripted servers know.
class KnownDevice : public Engine::DataFolder {
public:
    KnownDevice();
};

/// Ships the configuration of the server's tests in place of the game's own.
void ShipTestConfiguration(const std::filesystem::path& contentFolder);

constexpr const char* AllManagers
    = "ServerConnector CrashDetection OnboardingTracker LogEventTracker GameServicesManager GameProgressManager "
      "ActivityManager AllianceManager InAppPurchasesManager PvpHistoryManager TutorialTracker AnalyticsManager "
      "NotificationHelper QuestManager HighlightManager DebugManager Conductor AchievementsHelper "
      "SocialLoginHelper";

/// The managers for a scene with screens. Without a conductor the game doesn't start by itself.
inline std::string ManagersWithoutScreens()
{
    const std::string managers = Support::ReplaceAll(AllManagers, "ActivityManager ", "");
    return managers.substr(0, managers.find(" Conductor"));
}
constexpr const char* MainCanvas = "Canvas :overlay/main-canvas\n";

/// The game without its screens, started on a device with these data and connected to a server on this machine. Its
/// destructor kills it, so unsaved data are lost.
class RunningGame {
public:
    /// The managers are class names of components. They must include all that is injected, except for the
    /// configuration. Further lines of the scene may use the content.
    RunningGame(const Engine::DataFolder& data, int serverPort, const std::string& serverPin,
        const std::string& managers, const std::string& scene = "")
    {
        auto& settings = World.Part<Engine::Settings>();
        settings.DataPath = data.Path();
        settings.KeyFolder = data.Path() / "keys";
        settings.ContentFolders = {data.Path() / "shipped"};
        ShipTestConfiguration(settings.ContentFolders[0]);
        World.Part<ServerSettings>() = {"lark://127.0.0.1:" + std::to_string(serverPort) + "/", serverPin};
        World.Part<Engine::LocalServices>();

        if (!scene.empty())
            World.UseContent();
        World.AddFile("configuration.tree", "+ ConfigurationManager");
        World.AddFile("main.tree",
            std::string("Registry + Registry components=[Managers ") + (scene.starts_with(MainCanvas) ? "Screens " : "")
                + ":configuration]\nManagers + "
                + (managers.find("SocialLoginHelper") == managers.npos ? "SleepingSignIn + " : "")
                + Support::ReplaceAll(managers, " ", " + ") + "\n" + scene);
        World.Scenes().SetList({"main"});
        World.Scenes().Load(0);
        World.Frame(0.001);
        Connector = &Get<ServerConnector>();
        if (managers.find("AllianceManager") == managers.npos)
            IgnoreAlliances();
    }

    /// The only component of that class.
    template <typename T> T& Get() { return *World.Scenes().Find<T>(); }

    /// Runs frames until the condition holds. By default nearly no time passes in them.
    void RunUntil(const std::function<bool()>& condition, double secondsPerFrame = 0.001)
    {
        // A number of frames, not a time, since a busy machine is slower.
        constexpr int MostFrames = 20'000;
        constexpr double SecondsOfSleep = 0.001;
        for (int frame = 0; !condition(); ++frame) {
            if (frame > MostFrames)
                throw std::runtime_error("The condition never came true. The log: " + Log.Take());
            World.Frame(secondsPerFrame);
            _speed.AwaitNextFrame(secondsPerFrame, secondsPerFrame / SecondsOfSleep);
        }
    }

    /// Continues with a copy of the progress, as if the server had just created an account with it.
    void SetProgress(const GameLogic::GameProgress& progress) const;

    QorCore::LogRecorder Log;
    Engine::TestWorld World;
    ServerConnector* Connector = nullptr;

private:
    /// Handles the server's messages about alliances in place of the missing manager.
    void IgnoreAlliances() const;

    GameSpeed _speed;
};

} // namespace Client
