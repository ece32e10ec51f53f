/*
 * Listens for the server's restart notice and passes it on to Conductor, unless this run began at
 * or after the time that the notice names.
 */
#include "Core/Conductor.h"
#include "Core/Connection/ServerConnector.h"
#include "Engine/Data/Describe.h"
#include "Networking/GameTime.h"
#include "Networking/Messages/SessionMessages.h"

namespace Client {

using Networking::GameTime;

/// Ends the game at the next safe pause when the server requests a restart of all clients.
class ForcedAppRestartHandler final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(ForcedAppRestartHandler, QorCore::QorBehaviour);

public:
    void Initialize() override;

private:
    Engine::Handle<ServerConnector> _serverConnector;
    /// The server's time.
    int64_t _appStartTime = 0;
};
DESCRIBE_CLASS(ForcedAppRestartHandler)
{
    describe.Inject("serverConnector", &ForcedAppRestartHandler::_serverConnector);
}

void ForcedAppRestartHandler::Initialize()
{
    // Provisional: the callback below replaces it once the server's time is available, since
    // request.Time is compared with it.
    _appStartTime = GameTime::ServerTimeSeconds();
    GameTime::InvokeWhenServerTimeAvailable(
        Engine::WhileAlive(this, [this] { _appStartTime = GameTime::ServerTimeSeconds(); }));
    _serverConnector->HandleMainServiceMessage<Networking::ForcedAppRestartNotification>([this](const auto& request) {
        // A game started at 1000 obeys a notice with Time 1001 but ignores one with 1000, so a
        // client that has already restarted isn't ended again.
        if (_appStartTime < request.Time)
            Conductor::ForceQuitOnNextSafePause("Forced restart requested by server", true);
    });
    QorBehaviour::Initialize();
}

} // namespace Client
