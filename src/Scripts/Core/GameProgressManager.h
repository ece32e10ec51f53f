#pragma once

#include "GameLogic/Battle/BattleResult.h"
#include "GameLogic/Cards/CardEvents.h"
#include "GameLogic/Fusion/FusionConfiguration.h"
#include "GameLogic/Items/ItemState.h"
#include "GameLogic/Levels/MainLevelEvents.h"
#include "GameLogic/OperationResult.h"
#include "GameLogic/Shop/ShopEvents.h"
#include "GameLogic/Tutorials/TutorialEvents.h"
#include "ProgressSynchronizer.h"
#include "TutorialStepId.h"
#include "VisibleProgress.h"

namespace GameLogic {

class CardDefinition;
class StartBattleOperation;

} // namespace GameLogic

namespace Client {

class ActivityManager;
class TutorialTracker;

/// Owns the player's state on this device. Screens read it, and change it through the actions below: a change is there
/// at once, and follows to the server.
class GameProgressManager final : public ProgressSynchronizer {
    DESCRIBED_CLASS(GameProgressManager, ProgressSynchronizer);

public:
    using CardInstanceIds = Support::List<GameLogic::CardInstanceId>;
    template <typename T> using Callback = std::function<void(const Support::Ref<T>&)>;

    /// To be read on the spot: the server's copy may replace the object.
    const GameLogic::GameProgress& CurrentProgress() const;
    /// What the player's counters show.
    Client::VisibleProgress& VisibleProgress() { return *_visibleProgress; }
    /// Whether the player may act: not while an action waits for the server.
    bool CanModifyProgress() const;
    bool IsConfigAndProgressReady() const;
    TutorialStepId CurrentTutorialStep() const;

    // Actions. Their conditions were asked before.

    void LevelUpCard(const GameLogic::CardInstanceId& card);
    void UpdateTowerDeck(CardInstanceIds deck);
    void UpdateMonsterDeck(CardInstanceIds deck);
    void UpdateProfileName(const std::string& name);
    void UpdateProfileAvatar(const GameLogic::AvatarConfigId& avatar);
    void ReadMail(const std::string& mail);
    void ApplyMail(const std::string& mail);
    void DeleteMail(const std::string& mail);
    void RefreshQuests();
    void CollectPendingMilestoneReward();
    void AcceptTermsOfService(int version);
    void PurchaseProduct(const GameLogic::ProductDefinitionId& product);
    void StartTutorialIfNeeded(GameLogic::TutorialId tutorial);
    void AbortCurrentTutorialIfNeeded();
    void AdvanceOrCompleteCurrentTutorial();

    // Actions that wait for the server, which throws the dice or finds the opponent.

    void StartTutorialBattle(Callback<GameLogic::StartBattleOperation> onStarted);
    void StartMainLevelBattle(Callback<GameLogic::StartBattleOperation> onStarted);

    // What happened.

    Support::Event<const GameLogic::GameProgress&, Networking::UpdateProgressReason> OnProgressSet;
    /// The progress moved on by a second or more.
    Support::Event<> OnTick;
    /// True when an action begins to wait for the server, false when none waits any more.
    Support::Event<bool> OnWaitForServerInputStatusChanged;
    Support::Event<const GameLogic::PendingOperation&> PendingOperationApplied;

    Support::Event<const GameLogic::CurrencyBalanceChangedEvent&> OnCurrencyBalanceChanged;
    Support::Event<const GameLogic::ItemCountChangedEvent&> OnItemCountChanged;
    Support::Event<const GameLogic::TowerAddedEvent&> OnTowerAdded;
    Support::Event<const GameLogic::MonsterAddedEvent&> OnMonsterAdded;
    Support::Event<const GameLogic::TowerRemovedEvent&> OnTowerRemoved;
    Support::Event<const GameLogic::MonsterRemovedEvent&> OnMonsterRemoved;
    Support::Event<const GameLogic::PveEnergyChangedEvent&> OnPveEnergyChanged;
    Support::Event<const GameLogic::PvpEnergyChangedEvent&> OnPvpEnergyChanged;
    Support::Event<const GameLogic::QuestEnergyChangedEvent&> OnQuestEnergyChanged;
    Support::Event<const GameLogic::HordeEnergyChangedEvent&> OnHordeEnergyChanged;
    Support::Event<const GameLogic::VideoAdsChangedEvent&> OnVideoAdsChanged;
    Support::Event<const GameLogic::ProductPurchasedEvent&> OnProductPurchased;
    Support::Event<const GameLogic::TrophiesChangedEvent&> OnTrophiesChanged;
    Support::Event<const GameLogic::VideoAdsRewardsReceivedEvent&> OnVideoAdsRewardsReceived;
    Support::Event<const GameLogic::CardLevelUpEvent&> OnCardLevelUp;
    Support::Event<const GameLogic::DeckUpdatedEvent&> OnDeckUpdated;
    Support::Event<> OnInboxChanged;
    Support::Event<const GameLogic::TutorialAdvancedEvent&> OnTutorialAdvanced;
    Support::Event<const GameLogic::TutorialStartedEvent&> OnTutorialStarted;
    Support::Event<const GameLogic::TutorialResetEvent&> OnTutorialReset;
    Support::Event<const GameLogic::OfferStartedEvent&> OnOfferStarted;
    Support::Event<> OnMilestoneRewardUpdated;
    Support::Event<const GameLogic::MainLevelCompletedEvent&> OnMainLevelCompleted;
    Support::Event<> OnBlockedPlayersChanged;
    Support::Event<> OnDataSharingSettingsChanged;

private:
    std::unique_ptr<Client::VisibleProgress> _visibleProgress;
    Engine::Handle<ActivityManager> _activityManager;
    Engine::Handle<TutorialTracker> _tutorialTracker;
};

} // namespace Client
