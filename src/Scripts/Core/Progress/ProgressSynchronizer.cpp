/*
 * Sends the operations that the tracker has logged to the main service, and takes over the
 * server's copy when the two disagree. While connected, OnFrame starts an update from Idle or a
 * fetch of the whole progress from Confused. Their answers pass TakeAnswer, which drops outdated
 * ones by means of _state and _unansweredQuestions. An accepted answer either shortens the log
 * through Ack or replaces progress and log through SetProgressFromServer. PersistState and Load
 * carry the log, its owner and the confused flag over a restart.
 */
#include "Core/Progress/ProgressSynchronizer.h"

#include "Configuration/ConfigurationManager.h"
#include "Core/Conductor.h"
#include "Core/Connection/ServerConnector.h"
#include "Debug/DebugManager.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Files/DataFolder.h"
#include "Networking/GameTime.h"
#include "Networking/ServerApiVersion.h"
#include "Support/Json/JsonHandler.h"
#include "Support/Json/JsonInfo.h"
#include "Support/QorLog.h"
#include "Support/Text.h"
#include "Support/Tracking/CrashReporting.h"

#include <algorithm>

namespace Client {

using GameLogic::Operation;
using Networking::UpdateProgressConflictResponse;
using Networking::UpdateProgressOkResponse;
using Networking::UpdateProgressReason;
using QorCore::RealTimer;
using Support::FindMember;
using Support::JsonHandler;
using Support::QorLog;
using Support::Ref;

DESCRIBE_CLASS(ProgressSynchronizer)
{
    describe.Inject("serverConnector", &ProgressSynchronizer::ServerConnector)
        .Inject("configurationManager", &ProgressSynchronizer::ConfigurationManager);
}

namespace {

/// In the data folder. Writing all preferences anew with it would take ten times as long.
constexpr const char* ProgressFile = "Progress";
// Part of the file format. A record without this key has no track for Load, which then stays
// Confused so that the server's copy is fetched.
constexpr const char* ProgressTrackFieldName = "progressTrackv3.2";
constexpr const char* IsConfusedFieldName = "IsConfused";
constexpr const char* PlayerFieldName = "Player";

int HashOf(const GameLogic::GameProgress& progress)
{
    // Narrowed to int like the hashes in LogHashes and in the tracker, so that they can be
    // compared.
    return int(JsonHandler::Hash(progress));
}

/// Shows where the copies of client and server differ.
void LogHashes(const GameLogic::GameProgress& progress)
{
    std::string hashes;
    for (const Support::JsonFieldInfo& field : Support::JsonInfoOf<GameLogic::GameProgress>().Fields) {
        if (!field.Options.IgnoreInHash && !field.IsAccessor())
            hashes += " " + std::string(field.Name) + "="
                + std::to_string(int(JsonHandler::Hash(*field.Type, field.In(&progress))));
    }
    QorLog::Warn("PM: The server's progress has the hashes" + hashes);
}

/// None when it is missing or damaged.
ProgressTracker::Snapshot ReadSavedState()
{
    // A missing file and a damaged one both end in nullptr, but only the damaged one is logged
    // here.
    try {
        if (const auto text = Engine::World::Current().Part<Engine::DataFolder>().Read(ProgressFile))
            return std::make_shared<const Support::JsonDocument>(Support::ParseJson(*text));
    } catch (const Support::Exception& failure) {
        QorLog::Warn("The saved progress can't be read: " + failure.Message());
    }
    return nullptr;
}

} // namespace

void ProgressSynchronizer::Initialize()
{
    // Both timers need a start before the first frame, since TimeToSendKeepAlive compares one with
    // the other.
    _progressUpdateTimer = RealTimer::Start();
    _keepAliveTimer = RealTimer::Start();
    ServerConnector->OnRegistrationComplete.Subscribe([this](const Networking::RegistrationResponse& response) {
        // A new account begins at version 0, so its first operation makes version 1.
        SetProgressFromServer(0, response.Progress, UpdateProgressReason::FastForward, response.ServerTime);
    });
    // A lost connection needs no step of its own: OnFrame stops sending, and the next connect puts
    // right the states that unanswered requests have left behind.
    ServerConnector->OnMainServiceConnectionChanged.Subscribe([this](bool isConnected) {
        if (isConnected)
            OnMainServiceConnected();
    });
    QorBehaviour::Initialize();
}

void ProgressSynchronizer::SetState(State state)
{
    // Setting the same state again leaves no breadcrumb, so the trail shows real transitions.
    if (_state == state)
        return;
    _state = state;
    CrashReporting::LeaveBreadcrumb("ProgressSynchronizer", Support::ToText(state));
}

void ProgressSynchronizer::OnPause(bool isPaused)
{
    // Time spent in the background would be counted as the server's response time. The answer
    // itself is still accepted; TakeAnswer just reports no duration for it.
    if (isPaused)
        _progressSyncTimer.Deactivate();
}

bool ProgressSynchronizer::PlayerActivelyPlaying() const
{
    constexpr int ActivelyPlayingPeriodMillis = 5'000;
    // Initialize starts this timer too, so the first five seconds after it count as playing even
    // without a touch.
    return _keepAliveTimer.ElapsedMillis() < ActivelyPlayingPeriodMillis;
}

/// Players who only look around would otherwise seem to have left.
bool ProgressSynchronizer::TimeToSendKeepAlive() const
{
    constexpr int KeepAlivePeriodMillis = 60'000;
    // Sets the last touch against the last request, not against the present, so a device that
    // nobody touches doesn't go on sending keep-alives. Updates and fetches both restart the
    // second timer.
    return _keepAliveTimer.MillisBehind(_progressUpdateTimer) > KeepAlivePeriodMillis;
}

void ProgressSynchronizer::TriggerFullRefresh()
{
    // The first flag makes OnFrame send an update even if the log is empty. The second makes
    // OnUpdateAcknowledged announce the progress although it hasn't changed. Only the callbacks
    // are dropped: their operations stay in the log and are still sent.
    _needRefresh = true;
    _needSetProgress = true;
    _tracker.ClearPendingNotifications();
}

void ProgressSynchronizer::RollbackIfRequired()
{
    // A reference to the tracker's own list, so the search below no longer sees a request dropped
    // here.
    const auto& operations = GetUnsentOperations();
    // A request hasn't changed the progress yet, so it is enough to take it out of the log;
    // _gameProgress stays as it is.
    if (!operations.IsEmpty() && operations.Last()->IsRequest && operations.Last()->RequiresRollback()) {
        QorLog::Info("Rollback is required, dropping a request");
        _tracker.DropLastRequest();
        // The answer that may be on its way counts the request.
        if (_state == State::Syncing)
            SetState(State::Idle);
    }
    // The start of a finished battle needs no rollback.
    const auto isFinish
        = [](const auto& it) { return it->GetOperationType() == GameLogic::OperationType::FinishBattle; };
    const auto lastFinish = std::find_if(operations.rbegin(), operations.rend(), isFinish);
    // Looks only at operations newer than the last finished battle. For start, finish, start, that
    // is the second start alone. Without a finish, lastFinish equals rend() and the whole log is
    // checked.
    if (std::none_of(operations.rbegin(), lastFinish, [](const auto& it) { return it->RequiresRollback(); }))
        return;
    QorLog::Info("Rollback is required, confusing to get progress from server");
    // An applied operation is already part of _gameProgress and can't be cut out of it. The fetch
    // doesn't send the log, and Reset then clears it, so all operations still pending are given
    // up, not just the battle's start.
    Confuse();
}

// ---- Operations ----------------------------------------------------------------------------------------------------

void ProgressSynchronizer::AppendOperation(const Ref<Operation>& operation, ResponseCallback onSuccess, bool isRequest)
{
    operation->Time = _gameProgress->Time;
    // The caller has applied the operation before, so this is the hash of the state after it. A
    // request has no such state yet and gets 0. A progress must have been set, since _gameProgress
    // is null before the first one.
    operation->Hash = isRequest ? 0 : HashOf(*_gameProgress);
    operation->IsRequest = isRequest;
    _tracker.AppendOperation(operation, *_gameProgress, std::move(onSuccess));
}

Ref<Operation> ProgressSynchronizer::PendingRequestForServerInput() const
{
    for (const Ref<Operation>& operation : GetUnsentOperations()) {
        if (operation->IsRequest)
            return operation;
    }
    return nullptr;
}

void ProgressSynchronizer::GetServerInput(const Ref<Operation>& operation, ResponseCallback onSuccess)
{
    // One request at a time, because OnUpdateAcknowledged looks for an unfinished one only at the
    // end of the log. The check comes before the append, so a refused request leaves the log
    // untouched.
    if (const Ref<Operation> request = PendingRequestForServerInput()) {
        throw Support::GameLogicException(
            "Tried to request " + operation->ToString() + " while waiting for " + request->ToString());
    }
    AppendOperation(operation, std::move(onSuccess), true);
}

// ---- Requests ------------------------------------------------------------------------------------------------------

void ProgressSynchronizer::OnFrame()
{
    if (!ServerConnector->MainServiceConnected())
        return;
    // Callbacks can outlast their operations, as when Load replaces the log but keeps them. An
    // update without operations still brings an answer, and Ack then runs them.
    const bool hasNews = _needRefresh || _tracker.HasPendingNotifications() || _tracker.HasPendingOperations();
    // Nothing is sent while Syncing or Resyncing. Operations added in the meantime wait in the log
    // for the next update.
    if (_state == State::Idle && (hasNews || TimeToSendKeepAlive()))
        InternalUpdateProgress();
    else if (_state == State::Confused)
        GetProgress();
}

void ProgressSynchronizer::InternalUpdateProgress()
{
    SetState(State::Syncing);
    _progressUpdateTimer = RealTimer::Start();
    _progressSyncTimer = RealTimer::Start();
    ++_unansweredQuestions;
    Networking::UpdateProgressRequest request;
    // Base version and hash name the state on which the operations build. The operations stay in
    // the log until they are acknowledged, so after a lost connection the next update simply
    // contains them again.
    request.BaseVersion = _tracker.BaseVersion();
    request.BaseHash = _tracker.BaseHash();
    request.Operations = GetUnsentOperations();
    request.TrackingData = ServerConnector->SessionActivityTrackingState.GetTrackingData();
    ServerConnector->SendMainServiceRequest<UpdateProgressOkResponse, UpdateProgressConflictResponse>(
        request, [this](const auto& response) { OnUpdateAcknowledged(response); },
        [this](const auto& response) { OnConflict(response); });
}

void ProgressSynchronizer::GetProgress()
{
    // If Confuse is called before the answer comes, the state is Confused again, OnFrame sends
    // another fetch, and TakeAnswer drops the first answer.
    SetState(State::Resyncing);
    _progressUpdateTimer = RealTimer::Start();
    ++_unansweredQuestions;
    ServerConnector->SendMainServiceRequest<Networking::GetProgressResponse>(
        Networking::GetProgressRequest(), [this](const Networking::GetProgressResponse& response) {
            if (TakeAnswer(State::Resyncing)) {
                SetProgressFromServer(
                    response.Version, response.Progress, UpdateProgressReason::FastForward, response.ServerTime);
            }
        });
}

bool ProgressSynchronizer::TakeAnswer(State state)
{
    // Dropped answers must be counted too, or the number would never return to 0. The state alone
    // isn't enough: when RollbackIfRequired turns Syncing into Idle, a second update makes the
    // count 2. The first answer then finds Syncing but leaves 1 and is dropped; the second leaves
    // 0 and is taken.
    if (--_unansweredQuestions > 0 || _state != state)
        return false;
    // The timer is inactive after a pause. Otherwise 250 ms are reported as 0.25.
    if (state == State::Syncing && _progressSyncTimer.Active())
        OnProgressSynced.Fire(float(_progressSyncTimer.ElapsedMillis()) / 1000);
    return true;
}

void ProgressSynchronizer::OnUpdateAcknowledged(const UpdateProgressOkResponse& response)
{
    if (!TakeAnswer(State::Syncing))
        return;
    ConfusedByFailure([&] {
        const auto& operations = GetUnsentOperations();
        // True when no callback is left to take the input, as after a restart, and the results
        // reach to the end of the log, so that the last of them answers the request.
        const bool isRequestUnfinished = !_tracker.HasPendingNotifications() && !operations.IsEmpty()
            && operations.Count() == response.Results.Count() && operations.Last()->IsRequest;
        if (!isRequestUnfinished)
            return _tracker.Ack(response.Results);
        // Held by a reference of its own, because Ack removes it from the log to which operations
        // refers.
        const Ref<Operation> request = operations.Last();
        // With base 10, two operations and a request, the current version is 13 and this is 12.
        // Ack moves the base to 13, and SetVersionAndHash puts it back to 12, so that the next
        // operation becomes 13 again. The hash must be read before Ack erases its entry.
        const int versionBefore = ProgressVersion() - 1;
        const int hashBefore = _tracker.GetHashFor(versionBefore);
        _tracker.Ack(response.Results);
        // For the server a request is no version.
        SetVersionAndHash(versionBefore, hashBefore);
        ApplyUnfinishedServerInput(request, response.Results.Last());
    });
    // A callback may have called Confuse.
    if (_state != State::Syncing)
        return;
    // Whatever the callbacks have appended is still in the log and goes out with a later frame.
    SetState(State::Idle);
    _needRefresh = false;
    // Only at the start of a session: subclasses learn through PostProgressSet that the old copy
    // is confirmed.
    if (_needSetProgress)
        SetGameProgress(_gameProgress, UpdateProgressReason::NotChanged);
}

void ProgressSynchronizer::OnConflict(const UpdateProgressConflictResponse& response)
{
    if (!TakeAnswer(State::Syncing))
        return;
    if (response.ConflictId) {
        QorLog::Warn("PM: progress conflict " + response.ConflictId.ToString());
        // They are only for the server's log.
        Engine::Guarded(this, [&] { SendConflictDetails(response); });
        // The disputed version is the very one that the server delivered last. Setting its copy
        // once more could lead to the same conflict again, so an error is reported instead and the
        // waiting callbacks are dropped.
        if (response.ConflictVersion == _lastSetProgressVersion) {
            QorLog::Warn("PM: Conflict on server version of a progress. This is not going to end good.");
            Confuse();
            _tracker.ClearPendingNotifications();
            return Conductor::ErrorOccurred("conflict");
        }
    }
    // Replaces the log as well: pending operations are discarded, and their callbacks never run.
    SetProgressFromServer(response.Version, response.Progress, response.Reason, response.ServerTime);
}

void ProgressSynchronizer::SendConflictDetails(const UpdateProgressConflictResponse& conflict)
{
    // Has to run before SetProgressFromServer, whose Reset discards the old snapshots. With base
    // 10 and three operations, versions 10 to 13 can be sent; 9 or 14 only gives this warning.
    if (!_tracker.HasVersion(conflict.ConflictVersion)) {
        return QorLog::Warn("PM: progress conflict, version = " + std::to_string(conflict.ConflictVersion)
            + ", but I do not have such progress");
    }
    Networking::ConflictDetailsRequest details;
    details.Id = conflict.ConflictId;
    details.Progress = _tracker.GetProgressFor(conflict.ConflictVersion);
    ServerConnector->SendMainServiceMessage(details, false);
}

// ---- The progress --------------------------------------------------------------------------------------------------

void ProgressSynchronizer::SetProgressFromServer(
    int version, const Ref<GameLogic::GameProgress>& progress, UpdateProgressReason reason, int64_t serverTime)
{
    ConfusedByFailure([&] {
        if (reason == UpdateProgressReason::StateConflict && DebugManager::HashLoggingEnabled().Value())
            LogHashes(*progress);
        // Comes before the configuration is applied, so hash and snapshot are those of the copy as
        // the server sent it.
        _tracker.Reset(version, HashOf(*progress), *progress);
        _lastSetProgressVersion = version;
        _player = ServerConnector->PlayerId();
        // Done before SetGameProgress, so that PostProgressSet already finds the new time
        // difference.
        Networking::GameTime::UpdateClientServerTimeDiff(serverTime, false);
        InitializeProgressWithProperConfig(*progress);
        SetGameProgress(progress, reason);
    });
    // At once, since the server has given up the history of the saved copy.
    PersistState();
}

void ProgressSynchronizer::SetGameProgress(Ref<GameLogic::GameProgress> progress, UpdateProgressReason reason)
{
    // Taken by value, since OnUpdateAcknowledged passes _gameProgress itself.
    _gameProgress = std::move(progress);
    _needRefresh = false;
    _needSetProgress = false;
    _currentProgressApiVersion.SetValue(std::string(Networking::ServerApiVersion::ApiVersion));
    SetState(State::Idle);
    // Last, so that a flag raised or a Confuse called in there isn't overwritten by the lines
    // above.
    PostProgressSet(reason);
}

void ProgressSynchronizer::InitializeProgressWithProperConfig(GameLogic::GameProgress& progress)
{
    const int activeId = ConfigurationManager->ActiveConfigIds().ConfigId();
    // A progress made with another configuration than the active one is the sign that the pending
    // one is due, provided it may be applied now.
    if (ConfigurationManager->CanApplyPendingConfigUpdate() && activeId != progress.ConfigId) {
        QorLog::Info(Support::Format(
            "Forcing latest config for progress, current config is {0}, latest config id {1} progress configId {2}",
            {std::to_string(activeId), std::to_string(ConfigurationManager->PendingConfigId().value_or(0)),
                std::to_string(progress.ConfigId)}));
        ConfigurationManager->ActivatePendingConfig();
    }
    // Must follow the activation, which may change LogicConfiguration. A progress that already
    // uses it isn't initialized again.
    if (progress.GetConfig() != ConfigurationManager->LogicConfiguration())
        progress.Init(ConfigurationManager->LogicConfiguration(), false);
}

void ProgressSynchronizer::OnMainServiceConnected()
{
    QorLog::Info("Connected to main service");
    // Requests of the old connection are sent again.
    _unansweredQuestions = 0;
    // Load runs at the first connect and again after SetAside, and the rollback then examines the
    // loaded log. The other two branches return to the state from which OnFrame repeats the
    // request that was cut off.
    if (_state == State::NotInitialized) {
        Load();
        RollbackIfRequired();
    } else if (_state == State::Resyncing) {
        SetState(State::Confused);
    } else if (_state == State::Syncing) {
        SetState(State::Idle);
    }
    // The oldest records lack the owner, who has never changed.
    if (!_player)
        _player = ServerConnector->PlayerId();
    else if (_player != ServerConnector->PlayerId())
        Confuse();
    // Meanwhile the player may have played on another device.
    TriggerProgressRefresh();
}

void ProgressSynchronizer::Load()
{
    // Set first, so that each early return below leads to a fetch of the server's copy.
    SetState(State::Confused);
    const ProgressTracker::Snapshot saved = ReadSavedState();
    if (!saved || !saved->IsObject())
        return QorLog::Warn("PM: No persistent JSON found. Confused.");
    const auto* const track = FindMember(*saved, ProgressTrackFieldName);
    if (!track || track->IsNull()) {
        // The preference holds the API version at which a progress was last set. If it is the
        // present one, a track should have been saved under this key.
        if (_currentProgressApiVersion.Value() == Networking::ServerApiVersion::ApiVersion)
            QorLog::Warn("ProgressTrack state not found. This shouldn't happen, the progress was not saved.");
        else
            QorLog::Info("ProgressTrack state not found. This should happen only once per API version.");
        return;
    }
    try {
        // Points to the track but shares ownership of the whole document, which the tracker's
        // snapshots need for as long as they live.
        _tracker.Load(ProgressTracker::Snapshot(saved, track));
        const Ref<GameLogic::GameProgress> progress = _tracker.CurrentProgress();
        InitializeProgressWithProperConfig(*progress);
        // Assigned once the configuration is in place, so a failed load doesn't expose a half
        // prepared progress.
        _gameProgress = progress;
    } catch (...) {
        return QorLog::Exception("Unexpected error loading progressTrack", std::current_exception());
    }
    const auto* const player = FindMember(*saved, PlayerFieldName);
    // Without an owner in the record _player stays as it is, and OnMainServiceConnected fills it
    // in if it is still unset.
    if (player && player->IsString() && player->GetStringLength() > 0)
        _player = Support::BsonObjectId(player->GetString());
    const auto* const isConfused = FindMember(*saved, IsConfusedFieldName);
    // A missing flag counts as not confused.
    if (!isConfused || !isConfused->IsTrue())
        SetState(State::Idle);
}

void ProgressSynchronizer::SetAside()
{
    // Must come before the change of state, because PersistState does nothing in NotInitialized.
    // In that state OnFrame sends nothing either, and the next connect loads this record.
    PersistState();
    SetState(State::NotInitialized);
}

void ProgressSynchronizer::PersistState() const
{
    // Before Load has run, the file may hold a record that is still needed, and writing now would
    // replace it.
    if (_state == State::NotInitialized || !_gameProgress)
        return;
    // Resyncing is saved as confused, since its answer won't reach a restarted game. Syncing needs
    // no mark: the log is saved and will be sent again.
    const bool isConfused = _state == State::Confused || _state == State::Resyncing;
    try {
        Engine::World::Current().Part<Engine::DataFolder>().Write(ProgressFile,
            "{\"" + std::string(ProgressTrackFieldName) + "\":" + _tracker.Save() + ",\"" + IsConfusedFieldName + "\":"
                + (isConfused ? "true" : "false") + ",\"" + PlayerFieldName + "\":\"" + _player.ToString() + "\"}");
    } catch (...) {
        QorLog::Exception("The progress can't be saved", std::current_exception());
    }
}

} // namespace Client
