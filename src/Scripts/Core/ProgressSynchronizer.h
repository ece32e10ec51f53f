#pragma once

#include "Engine/Core/Handle.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Operations/Operation.h"
#include "GameLogic/Operations/OperationResponse.h"
#include "Networking/Messages/ProgressMessages.h"
#include "QorCore/Components/QorBehaviour.h"

namespace Client {

class ConfigurationManager;
class ServerConnector;

/// Keeps the client's copy of the player's state in step with the server's. The copy changes at once; what changed it
/// waits in a log until the server has answered.
class ProgressSynchronizer : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(ProgressSynchronizer, QorCore::QorBehaviour);

public:
    enum class State { NotInitialized, Idle, Syncing, Confused, Resyncing };

    /// Called with the server's answer to an operation.
    using ResponseCallback = std::function<void(const Support::Ref<GameLogic::OperationResponse>&)>;

    bool HasValidGameProgress() const { return _state == State::Idle || _state == State::Syncing; }
    /// Whether the player touched the screen a moment ago.
    bool PlayerActivelyPlaying() const;

    /// The version of the progress, and that of the next operation.
    int ProgressVersion() const;
    int NextProgressVersion() const { return ProgressVersion() + 1; }

    /// Begins a session: the next answer of the server announces the progress.
    void TriggerFullRefresh();
    void TriggerProgressRefresh();
    /// Distrusts the client's copy, which the server's then replaces.
    void Confuse();
    /// Fetches the server's copy when an operation under way can't outlive a restart.
    void RollbackIfRequired();
    /// Puts the progress and its log on the disk.
    void PersistState();

    /// The seconds from an update to its answer.
    Support::Event<float> OnProgressSynced;

protected:
    Engine::Handle<Client::ServerConnector> ServerConnector;
    Engine::Handle<Client::ConfigurationManager> ConfigurationManager;

private:
    State _state = State::NotInitialized;
};

} // namespace Client
