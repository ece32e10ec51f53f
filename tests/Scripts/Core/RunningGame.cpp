#include "RunningGame.h"

#include "Core/ServerSettings.h"
#include "Engine/Files/Gzip.h"
#include "Engine/Files/PreferenceStore.h"
#include "Engine/Host/Settings.h"
#include "GameServer/TestClient.h"
#include "Networking/Eva/Eva1DataWriter.h"
#include "Support/Text.h"

#include <thread>

namespace Client {

using Engine::DataFolder;

KnownDevice::KnownDevice() : DataFolder("")
{
    Engine::PreferenceStore preferences(*this);
    preferences.SetString("DeviceId", "device");
    preferences.SetString("AuthToken", "token");
    preferences.Save();
}

/// The configuration of the server's tests, in the place of the one that ships with the game.
static void Ship(const DataFolder& folder)
{
    Networking::Eva1DataWriter writer;
    const auto configuration = GameServer::MakeConfiguration();
    configuration->OtherConfig->LogEventTrackerEnabled = true;
    writer.Write(*configuration);
    const auto bytes = writer.Written();
    folder.Write("DefaultConfiguration/combinedConfig",
        Engine::Gzip({reinterpret_cast<const char*>(bytes.data()), bytes.size()}));
}

RunningGame::RunningGame(const DataFolder& data, int serverPort, const std::string& pin, const std::string& managers)
{
    auto& settings = World.Part<Engine::Settings>();
    settings.DataFolder = data.Path();
    settings.KeyFolder = data.Path() / "keys";
    settings.ContentFolders = {data.Path() / "shipped"};
    Ship(DataFolder(settings.ContentFolders[0]));
    World.Part<ServerSettings>() = {"lark://127.0.0.1:" + std::to_string(serverPort) + "/", pin};

    World.AddFile("configuration.tree", "+ ConfigurationManager");
    std::string scene = "Registry + Registry components=[Managers :configuration]\nManagers\n";
    for (const std::string& manager : Support::Split(managers, ' '))
        scene += "    + " + manager + "\n";
    World.AddFile("main.tree", scene);
    World.Scenes().SetList({"main"});
    World.Scenes().Load(0);
    World.Frame(0.001);
    Connector = &Get<ServerConnector>();
}

void RunningGame::RunUntil(const std::function<bool()>& condition, double secondsPerFrame)
{
    const auto deadline = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    while (!condition()) {
        if (std::chrono::steady_clock::now() > deadline)
            throw std::runtime_error("The condition never came true. The log: " + Log.Take());
        World.Frame(secondsPerFrame);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

} // namespace Client
