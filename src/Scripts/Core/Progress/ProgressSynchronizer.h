#pragma once

#include "Core/Progress/ProgressTracker.h"
#include "Engine/Core/Event.h"
#include "Engine/Core/Handle.h"
#include "Networking/Messages/ProgressMessages.h"
#include "QorCore/Components/QorBehaviour.h"
#include "QorCore/Preferences/CachedPref.h"
#include "QorCore/Time/RealTimer.h"
#include "Support/BsonObjectId.h"

namespace Client {

class ConfigurationManager;
class ServerConnector;

/// Keeps the client's copy of the player's state in step with the server's. The copy changes at once; what changed it
/// waits in a log until the server has answered.
class ProgressSynchronizer : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(ProgressSynchronizer, QorCore::QorBehaviour);

public:
    /// While it is Confused, the copy can't be trusted and the server's will be asked for; Resyncing, it was asked for.
    enum class State { NotInitialized, Idle, Syncing, Confused, Resyncing };

    void Initialize() override;

    State CurrentState() const { return _state; }
    bool HasValidGameProgress() const { return _state == State::Idle || _state == State::Syncing; }

    /// The player touched the screen.
    void KeepAlive() { _keepAliveTimer = QorCore::RealTimer::Start(); }
    /// Whether he did so a moment ago.
    bool PlayerActivelyPlaying() const;

    /// The version of the progress, and that of the next operation.
    int ProgressVersion() const { return _tracker.CurrentVersion(); }
    int NextProgressVersion() const { return ProgressVersion() + 1; }
    int ProgressHash() const { return _tracker.CurrentHash(); }
    /// Those that the server has not acknowledged, the oldest first.
    const ProgressTracker::Operations& GetUnsentOperations() const { return _tracker.PendingOperations(); }
    /// The operation that waits for the server's input, or none. Until it has come, nothing else may happen.
    Support::Ref<GameLogic::Operation> PendingRequestForServerInput() const;

    /// Begins a session: the next answer of the server announces the progress.
    void TriggerFullRefresh();
    /// Asks whether the server's copy is still the same.
    void TriggerProgressRefresh() { _needRefresh = true; }
    /// Distrusts the client's copy, which the server's then replaces.
    void Confuse() { SetState(State::Confused); }
    /// Gives up a battle that was started and not fought to its end: nobody will see it after a restart.
    void RollbackIfRequired();
    /// Puts the progress and its log on the disk. A failure is logged.
    void PersistState() const;
    /// Lets this copy change without the server's knowledge. The next login goes on with the one on the disk.
    void SetAside();

    /// The seconds from an update to its answer.
    Engine::Event<float> OnProgressSynced;

protected:
    void OnFrame() override;
    void OnPause(bool isPaused) override;

    /// A new progress is in force, or the old one is confirmed at the start of a session.
    virtual void PostProgressSet(Networking::UpdateProgressReason reason) = 0;
    /// The server has sent what an operation waited for, but whoever wanted to apply it is gone.
    virtual void ApplyUnfinishedServerInput(
        const Support::Ref<GameLogic::Operation>& operation, const Support::Ref<GameLogic::OperationResponse>& input)
        = 0;

    /// None before there is one.
    const Support::Ref<GameLogic::GameProgress>& GameProgress() const { return _gameProgress; }
    /// Whether the session still waits for the server's first answer.
    bool IsProgressAwaited() const { return _needSetProgress; }

    /// Queues an operation that was just applied.
    void AppendOperation(const Support::Ref<GameLogic::Operation>& operation, ResponseCallback onSuccess);
    /// Queues an operation that the server has to provide with something before it can be applied.
    void GetServerInput(const Support::Ref<GameLogic::Operation>& operation, ResponseCallback onSuccess);
    void SetVersionAndHash(int baseVersion, int baseHash) { _tracker.SetVersionAndHash(baseVersion, baseHash); }

    /// Runs what changes the progress. A failure leaves it half changed, so it is distrusted before anybody hears.
    template <typename Function> decltype(auto) ConfusedByFailure(Function function)
    {
        try {
            return function();
        } catch (...) {
            Confuse();
            throw;
        }
    }

    Engine::Handle<Client::ServerConnector> ServerConnector;
    Engine::Handle<Client::ConfigurationManager> ConfigurationManager;

private:
    void SetState(State state);

    // Questions to the server.

    bool TimeToSendKeepAlive() const;
    void InternalUpdateProgress();
    void GetProgress();
    /// Crosses off the oldest question. Whether the state waits for this answer: only that to the last question counts.
    bool TakeAnswer(State state);
    void OnUpdateAcknowledged(const Networking::UpdateProgressOkResponse& response);
    void OnConflict(const Networking::UpdateProgressConflictResponse& response);
    void SendConflictDetails(const Networking::UpdateProgressConflictResponse& conflict);
    void TellSyncTime();

    // The progress.

    void SetProgressFromServer(int version, const Support::Ref<GameLogic::GameProgress>& progress,
        Networking::UpdateProgressReason reason, int64_t serverTime);
    void SetGameProgress(Support::Ref<GameLogic::GameProgress> progress, Networking::UpdateProgressReason reason);
    void InitializeProgressWithProperConfig(GameLogic::GameProgress& progress);
    void OnMainServiceConnected();
    void Load();

    /// The version of the client's rules by which the saved progress was made.
    QorCore::CachedPrefString _currentProgressApiVersion {"SavedProgressApiVersion"};
    State _state = State::NotInitialized;
    Support::Ref<GameLogic::GameProgress> _gameProgress;
    /// Whose it is. The device may go over to another account.
    Support::BsonObjectId _player;
    ProgressTracker _tracker;
    /// That of the last progress which came from the server.
    int _lastSetProgressVersion = 0;
    bool _needRefresh = false;
    bool _needSetProgress = false;
    /// How many questions the server has yet to answer on this connection.
    int _unansweredQuestions = 0;

    QorCore::RealTimer _progressUpdateTimer;
    QorCore::RealTimer _keepAliveTimer;
    QorCore::RealTimer _progressSyncTimer;
};
ENUM_NAMES(ProgressSynchronizer::State, NotInitialized, Idle, Syncing, Confused, Resyncing)

} // namespace Client
