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

/// Keeps the client's copy of the player's state in step with the server's. An operation changes the copy at once and
/// stays in a log until the server has acknowledged it.
class ProgressSynchronizer : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(ProgressSynchronizer, QorCore::QorBehaviour);

public:
    /// Confused: the copy can't be trusted, and the server's will be requested. Resyncing: it has been requested.
    DEFINE_MEMBER_ENUM(State, NotInitialized, Idle, Syncing, Confused, Resyncing);

    void Initialize() override;

    State CurrentState() const { return _state; }
    bool HasValidGameProgress() const { return _state == State::Idle || _state == State::Syncing; }

    /// The player touched the screen.
    void KeepAlive() { _keepAliveTimer = QorCore::RealTimer::Start(); }
    /// Whether they did so within the last five seconds.
    bool PlayerActivelyPlaying() const;

    /// The version of the progress, and that of the next operation.
    int ProgressVersion() const { return _tracker.CurrentVersion(); }
    int NextProgressVersion() const { return ProgressVersion() + 1; }
    int ProgressHash() const { return _tracker.CurrentHash(); }
    /// Those that the server has not acknowledged, the oldest first.
    const ProgressTracker::Operations& GetUnsentOperations() const { return _tracker.PendingOperations(); }
    /// The operation that waits for input from the server, or none. Until the input has come, no other can be applied.
    Support::Ref<GameLogic::Operation> PendingRequestForServerInput() const;

    /// Begins a session: the next answer of the server announces the progress.
    void TriggerFullRefresh();
    /// Asks whether the server's copy is still the same.
    void TriggerProgressRefresh() { _needRefresh = true; }
    /// Requests the server's copy in place of the client's.
    void Confuse() { SetState(State::Confused); }
    /// For a restart, after which an unfinished battle can't go on. Its start is undone, unless the server has
    /// acknowledged it: then the battle and its energy are lost.
    void RollbackIfRequired();
    /// Saves the progress and its log. A failure is only logged.
    void PersistState() const;
    /// From now on changes stay on the device. The next login continues with the saved copy.
    void SetAside();

    /// The seconds from an update to its answer.
    Engine::Event<float> OnProgressSynced;

protected:
    void OnFrame() override;
    void OnPause(bool isPaused) override;

    /// A new progress is in force, or the old one is confirmed at the start of a session.
    virtual void PostProgressSet(Networking::UpdateProgressReason reason) = 0;
    /// The input for an operation has come, but the callback that would have applied it is lost.
    virtual void ApplyUnfinishedServerInput(
        const Support::Ref<GameLogic::Operation>& operation, const Support::Ref<GameLogic::OperationResponse>& input)
        = 0;

    /// Null before the first one.
    const Support::Ref<GameLogic::GameProgress>& GameProgress() const { return _gameProgress; }
    /// Whether the session still waits for the server's first answer.
    bool IsProgressAwaited() const { return _needSetProgress; }

    /// Queues an operation that was just applied, or a request below.
    void AppendOperation(
        const Support::Ref<GameLogic::Operation>& operation, ResponseCallback onSuccess, bool isRequest = false);
    /// Queues an operation that the server has to provide with something before it can be applied.
    void GetServerInput(const Support::Ref<GameLogic::Operation>& operation, ResponseCallback onSuccess);
    void SetVersionAndHash(int baseVersion, int baseHash) { _tracker.SetVersionAndHash(baseVersion, baseHash); }

    /// Runs a change of the progress. A failure may leave it half changed, so the server's copy is requested.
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

    // Requests.

    bool TimeToSendKeepAlive() const;
    void InternalUpdateProgress();
    void GetProgress();
    /// Counts an answer, and tells how long an update took. False when the state has changed or a later request has yet
    /// to be answered.
    bool TakeAnswer(State state);
    void OnUpdateAcknowledged(const Networking::UpdateProgressOkResponse& response);
    void OnConflict(const Networking::UpdateProgressConflictResponse& response);
    void SendConflictDetails(const Networking::UpdateProgressConflictResponse& conflict);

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
    /// The owner of the progress. The device may change to another account.
    Support::BsonObjectId _player;
    ProgressTracker _tracker;
    /// The version of the last progress that came from the server.
    int _lastSetProgressVersion = 0;
    bool _needRefresh = false;
    bool _needSetProgress = false;
    /// The number of unanswered requests on this connection.
    int _unansweredQuestions = 0;

    QorCore::RealTimer _progressUpdateTimer;
    QorCore::RealTimer _keepAliveTimer;
    QorCore::RealTimer _progressSyncTimer;
};

} // namespace Client
