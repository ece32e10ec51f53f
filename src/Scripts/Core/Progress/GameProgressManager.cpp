/*
 * Applies player actions to the local progress at once, queues them for the server and tells
 * listeners what changed. Actions run through Apply, directly or, when they need a seed or an
 * opponent, after the answer that GetServerInputAndApply waits for. Each frame moves the progress
 * on to server time, takes over a new configuration and applies one batch of operations that the
 * server has pushed. These paths share the operation being applied, the pending list and the flag
 * for an awaited input, and PostProgressSet resets or rechecks them when a progress is set. A
 * failure while the progress changes ends in Confuse, because the state may then be half changed.
 */
#include "Core/Progress/GameProgressManager.h"

#include "Commerce/InAppPurchasesManager.h"
#include "Configuration/ConfigurationManager.h"
#include "Core/Connection/ServerConnector.h"
#include "Core/Dialogs/SimpleDialog.h"
#include "Core/Screens/ActivityManager.h"
#include "Core/Tutorials/TutorialTracker.h"
#include "Core/UserSettings.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Host/Input.h"
#include "Engine/Math/Random.h"
#include "Engine/Text/Markup.h"
#include "Game/Alliance/AllianceManager.h"
#include "Game/Pvp/PvpHistoryManager.h"
#include "GameLogic/Alliance/HordeResultPendingOperation.h"
#include "GameLogic/Inbox/InboxState.h"
#include "GameLogic/LegalConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Operations/RootOperations.h"
#include "GameLogic/Pvp/PvpOperations.h"
#include "GameLogic/Shop/ShopOperations.h"
#include "GameLogic/Tutorials/TutorialOperations.h"
#include "GameLogic/Tutorials/TutorialsState.h"
#include "Networking/GameTime.h"
#include "QorCore/Tools/ListUtils.h"
#include "Social/SocialLoginHelper.h"
#include "Support/GLH.h"
#include "Support/QorLog.h"
#include "Support/Text.h"
#include "Support/Tracking/OnboardingTracker.h"

#include <algorithm>
#include <cmath>

namespace Client {

using namespace GameLogic;
using Networking::UpdateProgressReason;
using QorCore::RealTimer;
using QorCore::TextKey;
using Support::QorLog;

DESCRIBE_CLASS(GameProgressManager)
{
    describe.InjectOptional("activityManager", &GameProgressManager::_activityManager)
        .InjectOptional("allianceManager", &GameProgressManager::_allianceManager)
        .InjectOptional("inAppPurchasesManager", &GameProgressManager::_inAppPurchasesManager)
        .InjectOptional("onboardingTracker", &GameProgressManager::_onboardingTracker)
        .InjectOptional("pvpHistoryManager", &GameProgressManager::_pvpHistoryManager)
        .InjectOptional("socialLoginHelper", &GameProgressManager::_socialLoginHelper)
        .InjectOptional("tutorialTracker", &GameProgressManager::_tutorialTracker);
}

void GameProgressManager::PostAwake()
{
    _visibleProgress = std::make_unique<Client::VisibleProgress>(*this);
    // An existing progress is initialized again with the new logic configuration. Before the first
    // progress there is nothing to do.
    ConfigurationManager->OnConfigurationUpdated.Subscribe([this] {
        if (GameProgress())
            ConfusedByFailure([&] { GameProgress()->Init(ConfigurationManager->LogicConfiguration(), false); });
    });
}

void GameProgressManager::Initialize()
{
    ServerConnector->HandleMainServiceMessage<Networking::PendingOperationsNotification>(
        [this](const auto& notification) { AddPendingOperations(notification); });
    // The server sends them again on each connection.
    ServerConnector->OnMainServiceConnectionChanged.Subscribe([this](bool) { _pendingOperations.Clear(); });
    ProgressSynchronizer::Initialize();
    StartSyncStateTimer();
}

const GameLogic::GameProgress& GameProgressManager::CurrentProgress() const
{
    // Needs HasProgress() to be true, since the pointer is dereferenced here unchecked.
    return *GameProgress();
}

// Apply itself refuses just for a waiting request or a nested call. The other two conditions are
// not checked there, so callers ask here first.
bool GameProgressManager::CanModifyProgress() const
{
    // Until the server has answered, another device may be ahead, and all changes made here would be lost.
    return HasValidGameProgress() && !IsProgressAwaited() && !PendingRequestForServerInput();
}

// True here does not imply CanModifyProgress(): an awaited progress or a request waiting for its
// answer is not considered.
bool GameProgressManager::IsConfigAndProgressReady() const
{
    return ServerConnector->MainServiceConnected() && ConfigurationManager->Loaded()
        && !ConfigurationManager->HasPendingConfig() && HasValidGameProgress();
}

TutorialStepId GameProgressManager::CurrentTutorialStep() const
{
    return _tutorialTracker->CurrentTutorialStep;
}

bool GameProgressManager::IsInLesson() const
{
    return _tutorialTracker->IsTeaching();
}

bool GameProgressManager::IsDataUsageLimitedForCalifornia() const
{
    const LegalConfiguration& legal = *ConfigurationManager->LogicConfiguration()->Legal;
    if (legal.DebugForceCaliforniaConsumerPrivacyActForAllUsers)
        return true;
    // The configuration, the connection and the player's own choice must all agree. The choice
    // comes last, so the progress is not read when either of the others already says no.
    return legal.CaliforniaConsumerPrivacyActEnabled
        && ServerConnector->ConnectionBasedConfig().UnderCaliforniaConsumerPrivacyAct
        && CurrentProgress().NoSaleOfPersonalInfo;
}

// ---- Operations ----------------------------------------------------------------------------------------------------

OperationResult GameProgressManager::Apply(const Ref<Operation>& operation, ResponseCallback onSuccess)
{
    // Both checks below run before anything is changed, so a refused operation leaves the progress
    // as it was and does not lead to Confuse.
    const auto refuse = [&](const std::string& reason) {
        throw GameLogicException("Tried to apply " + operation->ToString() + " while " + reason);
    };
    if (const Ref<Operation> request = PendingRequestForServerInput())
        refuse("waiting for " + request->ToString());
    // Catches a call of Apply from inside GameProgress()->Apply, which would change the progress
    // in the middle of another change.
    if (_currentlyAppliedOperation)
        refuse(_currentlyAppliedOperation->ToString() + " is being applied");

    // The wrapper logs the answer and guards the callback, so that its failure stays apart from
    // the handling of the response. It captures the type alone, not the whole operation. Without a
    // callback, the empty function is passed on as it is.
    if (onSuccess) {
        onSuccess = [type = operation->GetOperationType(), onSuccess = std::move(onSuccess)](const auto& response) {
            QorLog::Info("Received response for operation: " + ToText(type));
            Engine::Guarded(nullptr, [&] { onSuccess(response); });
        };
    }
    _currentlyAppliedOperation = operation;
    OperationResult result {};
    try {
        result = GameProgress()->Apply(*operation);
        // Queued after the change has succeeded: an operation that throws while it is applied
        // never gets into the queue for the server.
        AppendOperation(operation, std::move(onSuccess));
    } catch (...) {
        _currentlyAppliedOperation = nullptr;
        // It may be applied in part.
        Confuse();
        throw;
    }
    // Listeners may apply the next operation.
    _currentlyAppliedOperation = nullptr;
    // Listeners run before Apply returns, so a caller that reads the progress afterwards may also
    // see what they applied.
    ProcessPendingEvents();
    return result;
}

/// Returns whether the operation takes an input of that class. An answer of another class becomes none.
template <typename Input> static bool Provide(Operation& operation, const Ref<OperationResponse>& answer)
{
    auto* const receiver = dynamic_cast<IOperationWithServerInput<Input>*>(&operation);
    if (receiver)
        receiver->ServerInput = answer.As<Input>();
    return receiver;
}

void GameProgressManager::GetServerInputAndApply(const Ref<Operation>& operation, std::function<void()> onApplied)
{
    // Both are taken before the request goes out and put back when the answer comes, so that Apply
    // continues from the state before the request.
    const int version = ProgressVersion();
    const int hash = ProgressHash();
    // The exchange returns the old value, so listeners hear true when the waiting begins and not
    // again for a request that follows directly.
    if (!std::exchange(_isServerInputAwaited, true))
        OnWaitForServerInputStatusChanged.Fire(true);
    GetServerInput(operation, [=, this, onApplied = std::move(onApplied)](const Ref<OperationResponse>& answer) {
        // The server counts no version for a request.
        SetVersionAndHash(version, hash);
        // An operation that takes a ServerRandom is not offered the answer as opponent data. The
        // second attempt is for those that take no random input.
        if (!Provide<ServerRandom>(*operation, answer))
            Provide<OpponentDataResponse>(*operation, answer);
        // Apply throws while PendingRequestForServerInput() returns a request, so this one must no
        // longer be pending when the answer is handed over.
        Apply(operation);
        Engine::Guarded(nullptr, onApplied);
        // Comes after onApplied on purpose: if that callback starts another request, the flag
        // stays true throughout, and listeners don't hear false and then true in between.
        TellWhetherServerInputIsAwaited();
    });
}

void GameProgressManager::TellWhetherServerInputIsAwaited()
{
    // Compares the remembered flag with the actual state and fires on a difference, so it can be
    // called at any time without repeating an event.
    const bool isAwaited = bool(PendingRequestForServerInput());
    if (std::exchange(_isServerInputAwaited, isAwaited) != isAwaited)
        OnWaitForServerInputStatusChanged.Fire(isAwaited);
}

void GameProgressManager::ApplyUnfinishedServerInput(
    const Ref<Operation>& operation, const Ref<OperationResponse>& input)
{
    // Checked before the operation is touched, so an unsuitable input changes nothing.
    if (!input.As<ServerRandom>() && !input.As<OpponentDataResponse>())
        throw GameLogicException("Fallback not implemented for " + (input ? input->ToString() : ""));
    if (!Provide<ServerRandom>(*operation, input))
        Provide<OpponentDataResponse>(*operation, input);
    Apply(operation);
    using enum OperationType;
    const OperationType type = operation->GetOperationType();
    // The operation is applied by now, whatever its type. No onApplied callback runs on this path,
    // so for types other than these four the log points out that nothing here shows the result.
    if (type != FinishBattle && type != ViewVideoAd && type != PurchaseProductWithRandom && type != RequestOpponent) {
        QorLog::Warn("Fallback not implemented for " + ToText(type)
            + ". If there is no fallback UI, implement an empty case above");
    }
    TellWhetherServerInputIsAwaited();
}

// ---- Each frame ----------------------------------------------------------------------------------------------------

void GameProgressManager::OnFrame()
{
    ProgressSynchronizer::OnFrame();
    // Without a valid progress, neither the keep-alive nor the sync message below is sent.
    if (!HasValidGameProgress())
        return;
    if (Engine::World::Current().Part<Engine::Input>().PrimaryPointerWentDown())
        KeepAlive();
    SendSyncStateIfDue();
    if (CanModifyProgress())
        UpdateGameProgress();
}

static constexpr int SyncPeriodMinMillis = 60'000;
static constexpr int SyncPeriodMaxMillis = 150'000;

/// At a random offset, so that not all clients send at once.
void GameProgressManager::StartSyncStateTimer()
{
    // The offset is the random value times 60,000 - 150,000 = -90,000 ms, so a value of 0.5 gives
    // -45,000. SendSyncStateIfDue compares the elapsed time with the upper bound.
    _syncStateTimer = RealTimer::StartWithOffset(
        int64_t(std::nearbyint(Engine::Random::Value() * float(SyncPeriodMinMillis - SyncPeriodMaxMillis))));
}

void GameProgressManager::SendSyncStateIfDue()
{
    if (_syncStateTimer.ElapsedMillis() <= SyncPeriodMaxMillis)
        return;
    if (ServerConnector->MainServiceConnected()) {
        Networking::SyncStateRequest request;
        request.Hash = ServerConnector->GetNewHash();
        ServerConnector->SendMainServiceMessage(request, false);
    }
    // Restarted even without a connection: a message that fell due offline is skipped, not made up
    // for on reconnecting.
    StartSyncStateTimer();
}

void GameProgressManager::PostProgressSet(UpdateProgressReason reason)
{
    // If it stayed set, Apply would refuse each later operation as nested.
    _currentlyAppliedOperation = nullptr;
    // A restart ends the current battle.
    ConfigurationManager->IsBattlePlayed = false;
    // The server's progress contains them.
    if (reason != UpdateProgressReason::NotChanged)
        _pendingOperations.Clear();
    // The awaited operation may have been dropped.
    TellWhetherServerInputIsAwaited();
    // Done before the event, so that its listeners get a progress that has already caught up with
    // server time. OnTick may therefore fire before OnProgressSet.
    UpdateGameProgress();
    OnProgressSet.Fire(*GameProgress(), reason);
}

void GameProgressManager::UpdateGameProgress()
{
    constexpr int MinTimeDeltaAllowed = -30;
    // OnFrame has checked this already, but PostProgressSet calls without a check. Time may move
    // on in that case, while no operation may be applied.
    const bool canApply = CanModifyProgress();
    if (canApply)
        UpdateConfiguration();
    const int64_t serverTime = Networking::GameTime::ServerTimeSeconds();
    // In seconds, and negative when the progress is ahead of the server. A delta of 5 catches up,
    // 0 down to -30 is tolerated without any action, and -31 leads to a resync once no unsent
    // operations are left.
    const int64_t delta = serverTime - GameProgress()->Time;
    if (delta > 0) {
        ConfusedByFailure([&] { GameProgress()->CatchUp(serverTime); });
        if (canApply && PlayerActivelyPlaying())
            ApplyNextPendingOperations();
        // CatchUp changes the progress outside Apply, so the events it raises are sent out here.
        ProcessPendingEvents();
        OnTick.Fire();
    } else if (delta < MinTimeDeltaAllowed && GetUnsentOperations().IsEmpty()) {
        // Unsent operations go first, since the server's copy replaces the client's.
        QorLog::Warn("ServerTime is way too much in the past (" + std::to_string(delta) + "), resyncing");
        QorCore::TimeProvider::Instance().SetUseAndroidJniTimeQuery(true);
        Confuse();
    }
}

void GameProgressManager::UpdateConfiguration()
{
    // A function rather than a value, because activating the pending configuration below can
    // change the active id.
    const auto activeId = [&] { return ConfigurationManager->ActiveConfigAndId()->ConfigId(); };
    if (ConfigurationManager->CanApplyPendingConfigUpdate()) {
        ConfigurationManager->ActivatePendingConfigUnlessItWithdraws();
    } else if (activeId() != GameProgress()->ConfigId) {
        QorLog::Info("Detected configId mismatch, recording forced config change from "
            + std::to_string(GameProgress()->ConfigId) + " to " + std::to_string(activeId()));
    }
    // Covers both cases above. If the progress has id 7 and 8 is now active, 8 is recorded. If the
    // pending configuration withdrew and the ids still agree, there is nothing to record.
    if (activeId() == GameProgress()->ConfigId)
        return;
    ConfigUpdated(activeId());
    // Must follow ConfigUpdated, since it is the new configuration that may have switched off the
    // feature of the lesson.
    EndLessonWithoutFeature();
}

/// A lesson about a disabled feature could never be finished.
void GameProgressManager::EndLessonWithoutFeature()
{
    if (CurrentProgress().TutorialsState->HasLostFeature())
        Apply(New<AbortTutorialOperation>());
}

// ---- Events --------------------------------------------------------------------------------------------------------

/// Fires the event when the change is of its class, and returns whether it is.
template <typename T> static bool Tell(const Engine::Event<const T&>& event, const GameProgressEvent& change)
{
    const auto* const argument = dynamic_cast<const T*>(&change);
    if (argument)
        event.Fire(*argument);
    return argument;
}
// For events without an argument. The class can't be deduced from such an event, so the caller has
// to name it, as in Tell<InboxChangedEvent>.
template <typename T> static bool Tell(const Engine::Event<>& event, const GameProgressEvent& change)
{
    const bool isMeant = dynamic_cast<const T*>(&change);
    if (isMeant)
        event.Fire();
    return isMeant;
}

void GameProgressManager::ProcessPendingEvents()
{
    if (!GameProgress()->HasPendingEvents())
        return;
    for (const auto& event : GameProgress()->PollPendingEvents()) {
        if (!event)
            continue;
        const GameProgressEvent& change = *event;
        // The chain stops at the first match, so a change reaches one event at most. A change that
        // matches none is dropped silently, so a new class of event needs an entry here.
        Tell(OnCurrencyBalanceChanged, change) || Tell(OnItemCountChanged, change) || Tell(OnTowerAdded, change)
            || Tell(OnMonsterAdded, change) || Tell(OnTowerRemoved, change) || Tell(OnMonsterRemoved, change)
            || Tell(OnPveEnergyChanged, change) || Tell(OnPvpEnergyChanged, change)
            || Tell(OnQuestEnergyChanged, change) || Tell(OnHordeEnergyChanged, change)
            || Tell(OnVideoAdsChanged, change) || Tell(OnProductPurchased, change) || Tell(OnTrophiesChanged, change)
            || Tell(OnVideoAdsRewardsReceived, change) || Tell(OnCardLevelUp, change) || Tell(OnDeckUpdated, change)
            || Tell<InboxChangedEvent>(OnInboxChanged, change) || Tell(OnTutorialAdvanced, change)
            || Tell(OnTutorialStarted, change) || Tell(OnTutorialReset, change) || Tell(OnOfferStarted, change)
            || Tell<MilestoneRewardUpdatedEvent>(OnMilestoneRewardUpdated, change)
            || Tell(OnMainLevelCompleted, change);
    }
}

// ---- Operations pushed by the server -------------------------------------------------------------------------------

void GameProgressManager::AddPendingOperations(const Networking::PendingOperationsNotification& notification)
{
    // The server doesn't know yet that these were applied.
    const auto isApplied = [&](const std::string& id) {
        // If operation "a" was applied offline and the server sends it again on reconnecting, its
        // id is still in an unsent ApplyPendingOperationsOperation. Adding it again would apply it
        // twice.
        return GLH::Any(GetUnsentOperations(), [&](const Ref<Operation>& operation) {
            const auto applied = operation.As<ApplyPendingOperationsOperation>();
            return applied && applied->OperationIds.Contains(id);
        });
    };
    for (const auto& operation : notification.Operations) {
        // The pending list itself is not searched for the id. Clearing it when the connection
        // changes keeps repeated operations from standing in it twice.
        if (operation && !isApplied(operation->Id))
            _pendingOperations.Add(operation);
    }
}

bool GameProgressManager::CanApplyNow(const PendingOperation& operation) const
{
    // The server repeats a popup until it is applied, so it isn't until it can be shown. Waiting here, it would be lost
    // with the game. Only that of a kick is kept in the settings.
    const auto* const popup = dynamic_cast<const ShowPopupPendingOperation*>(&operation);
    // A kick passes even when the turn isn't free, because ShowPopup then saves it in the
    // settings.
    if (popup && popup->Key != "alliance.popup.kicked")
        return _activityManager->IsTurnFree();
    // In a lesson, its dialog would lie under the lesson's mask.
    return operation.GetOperationType() != PendingOperationType::HordeResult
        || (_activityManager->IsAtHome() && !IsInLesson());
}

void GameProgressManager::ApplyNextPendingOperations()
{
    // Takes the first that can be applied now, not the first in the list, so a popup waiting for
    // its turn doesn't hold up the mails behind it.
    const auto next = std::find_if(_pendingOperations.begin(), _pendingOperations.end(),
        [&](const auto& operation) { return CanApplyNow(*operation); });
    if (next == _pendingOperations.end())
        return;
    // A copy of the reference, because the iterator must not be used once the list is changed by
    // the extraction below.
    const Ref<PendingOperation> first = *next;
    const PendingOperationType type = first->GetOperationType();
    const bool comesInBatches
        = type == PendingOperationType::IncomingMail || type == PendingOperationType::ApplyAsyncPvpResult;
    // Mails and PvP results go together with all others of their type, while anything else is
    // matched by its address and goes alone. With mail, popup, mail in the list, both mails are
    // applied now and the popup waits for a later tick.
    ApplyMatchingPendingOperations([&](const PendingOperation& operation) {
        return comesInBatches ? operation.GetOperationType() == type : &operation == &*first;
    });
}

bool GameProgressManager::HasPendingOperationsOfType(PendingOperationType type) const
{
    return GLH::Any(_pendingOperations, [&](const auto& operation) { return operation->GetOperationType() == type; });
}

GameProgressManager::PendingOperations GameProgressManager::ApplyMatchingPendingOperations(
    const std::function<bool(const PendingOperation&)>& matches)
{
    constexpr int PendingOperationMaxBatchSize = 256;
    // Taken out of the list before they are applied, so a listener that runs during Apply doesn't
    // find them again. Of 300 matches, 256 go now and 44 stay in the list for the next call.
    const PendingOperations batch = QorCore::ListUtils::Extract(
        _pendingOperations, [&](const auto& operation) { return matches(*operation); }, PendingOperationMaxBatchSize);
    if (!batch.IsEmpty())
        ApplyPendingOperations(batch);
    return batch;
}

void GameProgressManager::ApplyPendingOperations(const PendingOperations& operations)
{
    // One operation carries the whole batch. AddPendingOperations later looks up its OperationIds
    // to recognize what has been applied.
    Apply(New<ApplyPendingOperationsOperation>(operations));
    // They stay applied even when their dialogs fail.
    Engine::Guarded(nullptr, [&] { ShowPendingOperations(operations); });
    for (const auto& operation : operations)
        PendingOperationApplied.Fire(*operation);
}

void GameProgressManager::ShowPendingOperations(const PendingOperations& operations)
{
    // The batch must not be empty, which ApplyMatchingPendingOperations ensures. The class of the
    // first operation decides what is shown for all of them, so a caller that picks its own
    // operations should not mix types.
    const Ref<PendingOperation>& first = operations.First();
    if (first.As<ApplyAsyncPvpResultOperation>()) {
        const auto results = _pvpHistoryManager->ProcessPendingOperations(operations);
        int trophyChange = 0;
        // The dialog shows one sum for the batch: changes of +12, -7 and +3 give 8.
        for (const auto& operation : operations) {
            if (const auto attack = operation.As<ApplyAsyncPvpResultOperation>())
                trophyChange += attack->Result->TrophyDelta;
        }
        _activityManager->ShowInItsTurn([activityManager = _activityManager, results, trophyChange] {
            activityManager->ShowPvpResults(results, trophyChange);
        });
    } else if (const auto horde = first.As<HordeResultPendingOperation>()) {
        // Kept for the home screen, because ApplyMatchingPendingOperations can also apply a horde
        // result without asking CanApplyNow.
        _activityManager->AddPendingHomeScreenDialog(
            [activityManager = _activityManager, horde] { activityManager->ShowHordeResults(horde); });
    } else if (const auto popup = first.As<ShowPopupPendingOperation>()) {
        ShowPopup(*popup);
    }
}

void GameProgressManager::ShowPopup(const ShowPopupPendingOperation& popup)
{
    // A popup without parameters gets an empty list.
    List<std::string> arguments = popup.Params.value_or(List<std::string>());
    // They may be the names of players.
    std::transform(arguments.begin(), arguments.end(), arguments.begin(), Engine::PlainText);
    if (popup.Key == "alliance.popup.kicked" && !_activityManager->IsTurnFree()) {
        // It must not get lost if the game ends before the player is at home.
        UserSettings::Settings().KickedFromAllianceMessagePending = true;
        // These have been through PlainText already, so the saved names contain no markup either.
        UserSettings::Settings().KickedFromAllianceMessageArgs = arguments;
        UserSettings::Save();
        return _activityManager->AddPendingKickedFromAllianceDialog();
    }
    // The function may run much later, so it holds copies of the key and the arguments instead of
    // a reference to the popup.
    _activityManager->ShowInItsTurn([activityManager = _activityManager, key = popup.Key, arguments] {
        const TextKey message = TextKey::Format(key, {arguments.begin(), arguments.end()});
        // The exact key is tested before the prefix, since it starts with "alliance." too and
        // would otherwise get the simple dialog. The dialog for a kick takes the arguments
        // themselves, and the other two take the formatted message.
        if (key == "alliance.popup.kicked")
            activityManager->ShowKickedFromAllianceDialog(arguments);
        else if (key.starts_with("alliance."))
            activityManager->ShowSimpleAllianceMessageDialog("AlliancePopupPendingOperation", message,
                [activityManager] { activityManager->ResumeParentActivity(); });
        else
            activityManager->ShowSimpleDialog({"ExternalPopup", "common.systempopup.title", message});
    });
}

} // namespace Client
