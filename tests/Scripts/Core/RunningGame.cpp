/*
 * Sets up what a scripted game needs in place of a used device, its shipped files and an answering
 * server: stored credentials, a cached configuration and a registration response fired straight
 * into the connector. Credentials and configuration must be in place before the scene loads, while
 * the alliance handlers and the progress need the connector which the loaded scene provides.
 */
#include "RunningGame.h"

#include "Engine/Files/Gzip.h"
#include "Engine/Files/PreferenceStore.h"
#include "GameLogic/GameProgress.h"
#include "GameServer/TestClient.h"
#include "Networking/Eva/Eva1DataWriter.h"
#include "Networking/Messages/AllianceMessages.h"
#include "Support/Json/JsonHandler.h"

namespace Client {

KnownDevice::KnownDevice() : DataFolder("")
{
    Engine::PreferenceStore preferences(*this);
    preferences.SetString("DeviceId", "device");
    preferences.SetString("AuthToken", "token");
    preferences.Save();
}

void ShipTestConfiguration(const std::filesystem::path& contentFolder)
{
    // The lambda runs for the first call in the process only. Later calls write the same
    // compressed bytes into their own folders.
    static const std::string file = [] {
        const auto configuration = GameServer::MakeConfiguration();
        configuration->OtherConfig->LogEventTrackerEnabled = true;
        Networking::Eva1DataWriter writer;
        writer.Write(*configuration);
        const auto bytes = writer.Written();
        return Engine::Gzip({reinterpret_cast<const char*>(bytes.data()), bytes.size()});
    }();
    Engine::DataFolder(contentFolder).WriteCache("DefaultConfiguration/combinedConfig", file);
}

void RunningGame::IgnoreAlliances() const
{
    Connector->HandleMainServiceMessage<Networking::UpdateAllianceDataNotification>([](const auto&) {});
    Connector->HandleMainServiceMessage<Networking::UpdateAllianceEventsNotification>([](const auto&) {});
}

void RunningGame::SetProgress(const GameLogic::GameProgress& progress) const
{
    using Support::JsonHandler;
    Networking::RegistrationResponse response;
    // Writing and reading back makes a copy, so what the game does to its progress doesn't reach
    // the caller's object.
    response.Progress = JsonHandler::Read<Support::Ref<GameLogic::GameProgress>>(JsonHandler::Write(progress));
    response.ServerTime = progress.Time;
    Connector->OnRegistrationComplete.Fire(response);
}

} // namespace Client
