#pragma once

#include "Core/Progress/ProgressSynchronizer.h"
#include "Core/Progress/VisibleProgress.h"
#include "Core/Tutorials/TutorialStepId.h"
#include "GameLogic/Battle/BattleResult.h"
#include "GameLogic/Cards/CardEvents.h"
#include "GameLogic/Fusion/FusionConfiguration.h"
#include "GameLogic/Items/ItemState.h"
#include "GameLogic/Levels/MainLevelEvents.h"
#include "GameLogic/OperationResult.h"
#include "GameLogic/Operations/PendingOperation.h"
#include "GameLogic/Shop/ShopEvents.h"
#include "GameLogic/Tutorials/TutorialEvents.h"
#include "QorCore/AssetReferences/QorAssetCatalog.h"

namespace GameLogic {

class BattleData;
class CollectMonsterLootOperation;
class FinishBattleOperation;
class FuseCardsOperation;
class Mail;
class PurchasePayload;
class StartBattleOperation;

} // namespace GameLogic

namespace Client {

class ActivityManager;
class AllianceManager;
class InAppPurchasesManager;
class OnboardingTracker;
class PvpHistoryManager;
class SocialLoginHelper;
class TutorialTracker;

/// Owns the player's state on this device. Screens read it and change it through the actions below, which take effect
/// at once and are then sent to the server.
class GameProgressManager final : public ProgressSynchronizer {
    DESCRIBED_CLASS(GameProgressManager, ProgressSynchronizer);

public:
    using CardInstanceIds = Support::List<GameLogic::CardInstanceId>;
    using PendingOperations = Support::List<Support::Ref<GameLogic::PendingOperation>>;
    template <typename T> using Callback = std::function<void(const Support::Ref<T>&)>;

    void PostAwake() override;
    void Initialize() override;

    /// Don't keep the reference: the server's copy may replace the object.
    const GameLogic::GameProgress& CurrentProgress() const;
    /// Whether there is one yet, valid or not.
    bool HasProgress() const { return bool(GameProgress()); }
    /// What the player's counters show.
    Client::VisibleProgress& VisibleProgress() { return *_visibleProgress; }
    /// Whether actions are allowed. They are not while one waits for the server.
    bool CanModifyProgress() const;
    bool IsConfigAndProgressReady() const;
    TutorialStepId CurrentTutorialStep() const;
    bool TutorialsSkipped() const { return false; }
    /// Whether a lesson leads the player now.
    bool IsInLesson() const;
    /// What has to be downloaded before the game goes on. Today everything ships with the game.
    QorCore::QorAssetCatalog::References GetCurrentProgressAssetReferencesForPredownload() const { return {}; }
    /// Whether the law forbids the sale of the player's data.
    bool IsDataUsageLimitedForCalifornia() const;

    // Actions. The caller has checked their conditions.

    void LevelUpCard(const GameLogic::CardInstanceId& card);
    void UpdateTowerDeck(CardInstanceIds deck);
    void ForceTowerDeck(Support::List<GameLogic::CardDefinition> deck);
    void UpdateMonsterDeck(CardInstanceIds deck);
    void UpdateProfileName(const std::string& name);
    void UpdateProfileAvatar(const GameLogic::AvatarConfigId& avatar);
    void ReadMail(const std::string& mail);
    void ApplyMail(const std::string& mail);
    void DeleteMail(const std::string& mail);
    /// Lets the player read mails that aren't in their inbox, until the next login.
    void LendMails(const Support::List<Support::Ref<GameLogic::Mail>>& mails);
    void BlockPlayer(const Support::BsonObjectId& player);
    void UnblockPlayer(const Support::BsonObjectId& player);
    void RefreshQuests();
    void CollectPendingMilestoneReward();
    /// Calls back with the rewards when the server has acknowledged the operation.
    void CollectMonsterLoot(Callback<GameLogic::CollectMonsterLootOperation> onCollected);
    void AcceptTermsOfService(int version);
    void UpdateGdprConsentStatus(bool agreed, int version);
    void UpdateSaleOfPersonalInformation(bool declined);
    void StartAutomaticTesting();
    /// From now on the player plays by that configuration.
    void ConfigUpdated(int configId);
    void AddPendingPurchaseProductPayload(const GameLogic::PurchasePayload& payload);
    void PurchaseProduct(const GameLogic::ProductDefinitionId& product);
    void StartTutorialIfNeeded(GameLogic::TutorialId tutorial);
    void AbortCurrentTutorialIfNeeded();
    void AdvanceOrCompleteCurrentTutorial();
    /// For the start of the game: ends the lesson of a won battle whose result the player has not seen.
    void LeaveWonTutorialBattles();
    /// Ends the lesson of the current battle, whatever its step.
    void LeaveTutorialBattle();

    // Actions that need input from the server, such as a seed or an opponent. They call back when they are applied.

    void StartTutorialBattle(Callback<GameLogic::StartBattleOperation> onStarted);
    void StartMainLevelBattle(Callback<GameLogic::StartBattleOperation> onStarted);
    void StartQuestLevelBattle(
        const GameLogic::QuestSlotConfigId& slot, int levelIndex, Callback<GameLogic::StartBattleOperation> onStarted);
    void StartPvpBattle(bool isTutorial, Callback<GameLogic::StartBattleOperation> onStarted);
    void StartHordeBattle(Callback<GameLogic::StartBattleOperation> onStarted);
    void RetryBattleWithJokerBonus(
        const Support::Ref<GameLogic::BattleData>& lostBattle, Callback<GameLogic::StartBattleOperation> onStarted);
    /// Ends the current battle, with what the player did in it.
    void FinishBattle(
        const Support::Ref<GameLogic::BattleResult>& result, Callback<GameLogic::FinishBattleOperation> onFinished);
    void FuseCards(Support::List<Support::Ref<const GameLogic::CardInstance>> cards, GameLogic::FusionType type,
        Callback<GameLogic::FuseCardsOperation> onFused);
    void PurchaseProductWithRandom(const GameLogic::ProductDefinitionId& product);
    void RequestOpponent(bool reroll, Callback<GameLogic::OpponentDataResponse> onAnswer);

    // Operations that the server has pushed and that are not applied yet.

    bool HasPendingOperations() const { return !_pendingOperations.IsEmpty(); }
    bool HasPendingOperationsOfType(GameLogic::PendingOperationType type) const;
    /// Applies and returns those that match, up to the size of a batch.
    PendingOperations ApplyMatchingPendingOperations(
        const std::function<bool(const GameLogic::PendingOperation&)>& matches);

    // Events.

    Engine::Event<const GameLogic::GameProgress&, Networking::UpdateProgressReason> OnProgressSet;
    /// The progress moved on by a second or more.
    Engine::Event<> OnTick;
    /// True when an action begins to wait for the server, false when none waits any more.
    Engine::Event<bool> OnWaitForServerInputStatusChanged;
    Engine::Event<const GameLogic::PendingOperation&> PendingOperationApplied;

    Engine::Event<const GameLogic::CurrencyBalanceChangedEvent&> OnCurrencyBalanceChanged;
    Engine::Event<const GameLogic::ItemCountChangedEvent&> OnItemCountChanged;
    Engine::Event<const GameLogic::TowerAddedEvent&> OnTowerAdded;
    Engine::Event<const GameLogic::MonsterAddedEvent&> OnMonsterAdded;
    Engine::Event<const GameLogic::TowerRemovedEvent&> OnTowerRemoved;
    Engine::Event<const GameLogic::MonsterRemovedEvent&> OnMonsterRemoved;
    Engine::Event<const GameLogic::PveEnergyChangedEvent&> OnPveEnergyChanged;
    Engine::Event<const GameLogic::PvpEnergyChangedEvent&> OnPvpEnergyChanged;
    Engine::Event<const GameLogic::QuestEnergyChangedEvent&> OnQuestEnergyChanged;
    Engine::Event<const GameLogic::HordeEnergyChangedEvent&> OnHordeEnergyChanged;
    Engine::Event<const GameLogic::VideoAdsChangedEvent&> OnVideoAdsChanged;
    Engine::Event<const GameLogic::ProductPurchasedEvent&> OnProductPurchased;
    Engine::Event<const GameLogic::TrophiesChangedEvent&> OnTrophiesChanged;
    Engine::Event<const GameLogic::VideoAdsRewardsReceivedEvent&> OnVideoAdsRewardsReceived;
    Engine::Event<const GameLogic::CardLevelUpEvent&> OnCardLevelUp;
    Engine::Event<const GameLogic::DeckUpdatedEvent&> OnDeckUpdated;
    Engine::Event<> OnInboxChanged;
    Engine::Event<const GameLogic::TutorialAdvancedEvent&> OnTutorialAdvanced;
    Engine::Event<const GameLogic::TutorialStartedEvent&> OnTutorialStarted;
    Engine::Event<const GameLogic::TutorialResetEvent&> OnTutorialReset;
    Engine::Event<const GameLogic::OfferStartedEvent&> OnOfferStarted;
    Engine::Event<> OnMilestoneRewardUpdated;
    Engine::Event<const GameLogic::MainLevelCompletedEvent&> OnMainLevelCompleted;
    Engine::Event<> OnBlockedPlayersChanged;
    Engine::Event<> OnDataSharingSettingsChanged;

protected:
    void OnFrame() override;
    void PostProgressSet(Networking::UpdateProgressReason reason) override;
    void ApplyUnfinishedServerInput(const Support::Ref<GameLogic::Operation>& operation,
        const Support::Ref<GameLogic::OperationResponse>& input) override;

private:
    // How actions are applied.

    /// Changes the progress at once and calls back when the server has acknowledged the operation.
    GameLogic::OperationResult Apply(
        const Support::Ref<GameLogic::Operation>& operation, ResponseCallback onSuccess = nullptr);
    /// Asks the server first; changes the progress and calls back when the answer is there.
    void GetServerInputAndApply(const Support::Ref<GameLogic::Operation>& operation, std::function<void()> onApplied);
    template <typename T>
    void GetServerInputAndApply(
        const Support::Ref<T>& operation, std::function<void(const Support::Ref<T>&)> onApplied);
    void StartBattle(const Support::Ref<GameLogic::StartBattleOperation>& operation,
        Callback<GameLogic::StartBattleOperation> onStarted);
    /// When that has changed.
    void TellWhetherServerInputIsAwaited();

    // Updates in each frame.

    void UpdateGameProgress();
    void UpdateConfiguration();
    void EndLessonWithoutFeature();
    void StartSyncStateTimer();
    void SendSyncStateIfDue();
    void ProcessPendingEvents();

    // Operations pushed by the server.

    void AddPendingOperations(const Networking::PendingOperationsNotification& notification);
    /// Whether the result of the operation can be shown now.
    bool CanApplyNow(const GameLogic::PendingOperation& operation) const;
    void ApplyNextPendingOperations();
    void ApplyPendingOperations(const PendingOperations& operations);
    void ShowPendingOperations(const PendingOperations& operations);
    void ShowPopup(const GameLogic::ShowPopupPendingOperation& popup);

    std::unique_ptr<Client::VisibleProgress> _visibleProgress;
    PendingOperations _pendingOperations;
    /// Set while it changes the progress.
    Support::Ref<GameLogic::Operation> _currentlyAppliedOperation;
    bool _isServerInputAwaited = false;
    QorCore::RealTimer _syncStateTimer;

    Engine::Handle<ActivityManager> _activityManager;
    Engine::Handle<AllianceManager> _allianceManager;
    Engine::Handle<InAppPurchasesManager> _inAppPurchasesManager;
    Engine::Handle<OnboardingTracker> _onboardingTracker;
    Engine::Handle<PvpHistoryManager> _pvpHistoryManager;
    Engine::Handle<SocialLoginHelper> _socialLoginHelper;
    Engine::Handle<TutorialTracker> _tutorialTracker;
};

} // namespace Client
