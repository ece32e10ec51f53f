/*
 * Carries out what the player does by building operations and handing them on in one of two ways.
 * Apply takes those that need nothing from outside, while GetServerInputAndApply takes those that
 * need an answer from the server and runs a callback once they are applied. Battle starts share
 * StartBattle, and purchases share ForProduct. The tutorial methods look at the current checkpoint
 * first and do nothing when it doesn't fit.
 */
#include "Commerce/InAppPurchasesManager.h"
#include "Configuration/ConfigurationManager.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Tutorials/TutorialTracker.h"
#include "Game/Alliance/AllianceManager.h"
#include "Game/Pvp/PvpHistoryManager.h"
#include "GameLogic/Battle/BattleOperations.h"
#include "GameLogic/Battle/BattlingState.h"
#include "GameLogic/Fusion/FuseCardsOperation.h"
#include "GameLogic/Inbox/InboxOperations.h"
#include "GameLogic/Inbox/InboxState.h"
#include "GameLogic/Levels/MainLevelOperations.h"
#include "GameLogic/Levels/MainLevelsState.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Operations/RootOperations.h"
#include "GameLogic/Profile/ProfileOperations.h"
#include "GameLogic/Pvp/PvpOperations.h"
#include "GameLogic/Pvp/PvpResult.h"
#include "GameLogic/Quests/QuestOperations.h"
#include "GameLogic/Quests/QuestsState.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "GameLogic/Shop/ShopOperations.h"
#include "GameLogic/Tutorials/TutorialOperations.h"
#include "GameLogic/Tutorials/TutorialsState.h"
#include "QorCore/Language/Language.h"
#include "Support/QorLog.h"

// The player's actions, each of which builds an operation of the rules.

namespace Client {

using namespace GameLogic;
using Support::QorLog;

/// An operation with that member.
template <typename T, typename Value, typename Owner>
static Ref<T> With(Value Owner::*member, const std::type_identity_t<Value>& value)
{
    // The value's type comes from the member alone, so an argument may convert to it. Owner is
    // separate from T because a pointer to an inherited member names the base class.
    const auto operation = New<T>();
    *operation.*member = value;
    return operation;
}

// ---- At once -------------------------------------------------------------------------------------------------------

void GameProgressManager::LevelUpCard(const CardInstanceId& card)
{
    Apply(New<LevelUpCardOperation>(card));
}

void GameProgressManager::UpdateTowerDeck(CardInstanceIds deck)
{
    Apply(New<UpdateTowerDeckOperation>(std::move(deck)));
}

void GameProgressManager::ForceTowerDeck(List<CardDefinition> deck)
{
    // Takes card definitions, where UpdateTowerDeck takes the ids of card instances.
    Apply(New<ForceTowerDeckOperation>(std::move(deck)));
}

void GameProgressManager::UpdateMonsterDeck(CardInstanceIds deck)
{
    Apply(New<UpdateMonsterDeckOperation>(std::move(deck)));
}

void GameProgressManager::UpdateProfileName(const std::string& name)
{
    const auto operation = New<UpdateProfileNameOperation>();
    operation->Name = PlayerName(name);
    // The language sent along with the name is the system's.
    operation->LanguageCode = QorCore::Language::GetISOCode(QorCore::Language::GetSystemLanguage());
    Apply(operation);
}

void GameProgressManager::UpdateProfileAvatar(const AvatarConfigId& avatar)
{
    Apply(With<UpdateProfileAvatarOperation>(&UpdateProfileAvatarOperation::AvatarId, avatar));
}

void GameProgressManager::ReadMail(const std::string& mail)
{
    Apply(With<ReadMailOperation>(&ReadMailOperation::MailId, mail));
}

void GameProgressManager::ApplyMail(const std::string& mail)
{
    Apply(With<ApplyMailOperation>(&ApplyMailOperation::MailId, mail));
}

void GameProgressManager::DeleteMail(const std::string& mail)
{
    Apply(With<DeleteMailOperation>(&DeleteMailOperation::MailId, mail));
}

void GameProgressManager::LendMails(const List<Ref<Mail>>& mails)
{
    // Lent mails go straight into the inbox of the progress, without an operation. SetAside has to
    // stay ahead of the first change.
    SetAside();
    for (const Ref<Mail>& mail : mails)
        GameProgress()->InboxState->AddMail(mail);
}

void GameProgressManager::BlockPlayer(const BsonObjectId& player)
{
    Apply(With<BlockPlayerOperation>(&BlockPlayerOperation::PlayerId, player));
    // Fired after Apply, so that listeners which read the progress find the change there.
    OnBlockedPlayersChanged.Fire();
}

void GameProgressManager::UnblockPlayer(const BsonObjectId& player)
{
    Apply(With<UnblockPlayerOperation>(&UnblockPlayerOperation::PlayerId, player));
    OnBlockedPlayersChanged.Fire();
}

void GameProgressManager::RefreshQuests()
{
    Apply(New<RefreshQuestsOperation>());
}

void GameProgressManager::CollectPendingMilestoneReward()
{
    Apply(New<CollectPendingMilestoneRewardOperation>());
}

void GameProgressManager::CollectMonsterLoot(Callback<CollectMonsterLootOperation> onCollected)
{
    const auto operation = New<CollectMonsterLootOperation>();
    // The counters don't include the rewards before the callback.
    const auto heldBack = std::make_shared<std::shared_ptr<const Bag>>();
    // The callback has to exist before Apply, but the rewards are read from the operation only
    // after it. Both sides therefore share an outer pointer, which is empty at first and receives
    // the held bag below. Resetting the inner pointer lets go of this bag before onCollected runs,
    // so that the caller already finds the counters released.
    Apply(operation, [operation, heldBack, onCollected = std::move(onCollected)](const auto&) {
        heldBack->reset();
        if (onCollected)
            onCollected(operation);
    });
    *heldBack = _visibleProgress->HoldBack(operation->Rewards);
}

void GameProgressManager::AcceptTermsOfService(int version)
{
    Apply(New<AcceptTermsOfServiceOperation>(version));
}

void GameProgressManager::UpdateGdprConsentStatus(bool agreed, int version)
{
    Apply(New<UpdateGdprConsentOperation>(agreed, version));
}

void GameProgressManager::UpdateSaleOfPersonalInformation(bool declined)
{
    Apply(New<DeclineSaleOfPersonalInformationOperation>(declined));
    OnDataSharingSettingsChanged.Fire();
}

void GameProgressManager::StartAutomaticTesting()
{
    Apply(New<StartAutomaticTestingOperation>());
}

void GameProgressManager::ConfigUpdated(int configId)
{
    Apply(New<ConfigUpdatedOperation>(configId));
}

void GameProgressManager::AddPendingPurchaseProductPayload(const PurchasePayload& payload)
{
    Apply(With<AddPendingPurchasePayloadOperation>(&AddPendingPurchasePayloadOperation::Payload, payload));
}

/// With the store's price for products that cost real money. After an update the store may still list others.
template <typename T>
static Ref<T> ForProduct(
    const ProductDefinitionId& id, const GameProgress& progress, const InAppPurchasesManager& inAppPurchasesManager)
{
    // The operation is returned even if the product is unknown or the store has no offer; it then
    // carries only the id.
    const auto operation = New<T>();
    operation->ProductId = id;
    const auto* const product = progress.GetConfig()->Shop->Products.TryGetValue(id);
    const InAppPurchase* const offer = inAppPurchasesManager.GetInAppPurchase(id);
    // Both lookups may yield null, so they are tested before use. The configuration decides
    // whether real money is involved: a product that the store lists but the configuration doesn't
    // sell for real money gets no price.
    if (offer && product && (*product)->IsRealMoneyProduct()) {
        operation->CurrencyCode = offer->CurrencyCode;
        operation->LocalPrice = offer->PriceText();
    }
    return operation;
}

void GameProgressManager::PurchaseProduct(const ProductDefinitionId& product)
{
    Apply(ForProduct<PurchaseProductOperation>(product, CurrentProgress(), *_inAppPurchasesManager));
}

void GameProgressManager::StartTutorialIfNeeded(TutorialId tutorial)
{
    // Does nothing if the tutorial can't start now, so callers needn't check beforehand.
    if (CurrentProgress().TutorialsState->CanStartTutorial(tutorial))
        Apply(New<StartTutorialOperation>(tutorial));
}

void GameProgressManager::AbortCurrentTutorialIfNeeded()
{
    const TutorialsState& tutorials = *CurrentProgress().TutorialsState;
    // Both have to hold: a tutorial in progress that needn't be aborted goes on.
    if (tutorials.AnyTutorialInProgress() && tutorials.ShouldAbortTutorial())
        Apply(New<AbortTutorialOperation>());
}

void GameProgressManager::AdvanceOrCompleteCurrentTutorial()
{
    if (!CurrentProgress().TutorialsState->AnyTutorialInProgress()) {
        return QorLog::Error(
            "Tried to advance the current tutorial but there is no tutorial in progress. This should not happen!");
    }
    // The tracker moves through the steps on this device first. Only when it has no next step does
    // the operation advance the tutorial in the progress. The call itself takes the step, so it
    // may run only once for each advance.
    if (!_tutorialTracker->TryGoToNextTutorialStep())
        Apply(New<AdvanceOrCompleteCurrentTutorialOperation>());
}

void GameProgressManager::LeaveTutorialBattle()
{
    using enum TutorialCheckpointId;
    // Goes past the tracker's steps and advances the progress directly, but only from one of these
    // three battles. At other checkpoints the call has no effect.
    const TutorialCheckpointId checkpoint = CurrentProgress().TutorialsState->CurrentCheckpoint;
    if (checkpoint == OnboardingWelcomeBattle || checkpoint == OnboardingSecondBattle || checkpoint == QuestsBattle)
        Apply(New<AdvanceOrCompleteCurrentTutorialOperation>());
}

void GameProgressManager::LeaveWonTutorialBattles()
{
    using enum TutorialCheckpointId;
    // Catches up when a battle was won but its checkpoint is still set. At the welcome battle with
    // a level index of 1, the first round advances; the second battle needs an index of 2 and
    // stays. With an index of 2, both can be left in one call, provided that the second follows
    // directly on the first.
    for (const auto& [battle, levelsWon] : {std::pair(OnboardingWelcomeBattle, 1), {OnboardingSecondBattle, 2}}) {
        // Read anew in each round, since the operation of the round before may have changed the
        // checkpoint.
        const GameLogic::GameProgress& progress = CurrentProgress();
        if (progress.TutorialsState->CurrentCheckpoint == battle
            && progress.MainLevelsState->CurrentLevelIndex() >= levelsWon)
            Apply(New<AdvanceOrCompleteCurrentTutorialOperation>());
    }
    if (CurrentProgress().TutorialsState->CurrentCheckpoint != QuestsBattle)
        return;
    const QuestSlotConfigId& slot = CurrentProgress().GetConfig()->Tutorials->QuestsTutorialConfig.QuestSlot;
    const Ref<const QuestState> quest = CurrentProgress().QuestsState->GetQuestStateBySlotId(slot);
    // The slot may hold no quest. Index 0 is the quest's first level, the one that has to be won
    // here.
    if (quest && quest->LevelCompleted(0))
        LeaveTutorialBattle();
}

// ---- With input from the server ------------------------------------------------------------------------------------

template <typename T>
void GameProgressManager::GetServerInputAndApply(const Ref<T>& operation, std::function<void(const Ref<T>&)> onApplied)
{
    // Passes the operation on without its type, and keeps a typed reference in the lambda. So the
    // caller's callback gets the same object in its own type, and may also be empty.
    GetServerInputAndApply(Ref<Operation>(operation), [operation, onApplied = std::move(onApplied)] {
        if (onApplied)
            onApplied(operation);
    });
}

void GameProgressManager::StartBattle(
    const Ref<StartBattleOperation>& operation, Callback<StartBattleOperation> onStarted)
{
    // Set here for every kind of battle, so the methods below needn't do it.
    operation->ProgressVersion = NextProgressVersion();
    // The type has to be spelled out, because it can't be deduced from a lambda where a
    // std::function is expected.
    GetServerInputAndApply<StartBattleOperation>(
        operation, [this, onStarted = std::move(onStarted)](const auto& started) {
            // Set only once the operation was applied, and before onStarted, which may already
            // rely on it.
            ConfigurationManager->IsBattlePlayed = true;
            if (onStarted)
                onStarted(started);
        });
}

void GameProgressManager::StartTutorialBattle(Callback<StartBattleOperation> onStarted)
{
    StartBattle(New<StartTutorialLevelBattleOperation>(), std::move(onStarted));
}

void GameProgressManager::StartMainLevelBattle(Callback<StartBattleOperation> onStarted)
{
    StartBattle(New<StartMainLevelBattleOperation>(), std::move(onStarted));
}

void GameProgressManager::StartQuestLevelBattle(
    const QuestSlotConfigId& slot, int levelIndex, Callback<StartBattleOperation> onStarted)
{
    StartBattle(New<StartQuestLevelBattleOperation>(slot, levelIndex), std::move(onStarted));
}

void GameProgressManager::StartPvpBattle(bool isTutorial, Callback<StartBattleOperation> onStarted)
{
    StartBattle(New<StartPvpBattleOperation>(isTutorial), std::move(onStarted));
}

void GameProgressManager::StartHordeBattle(Callback<StartBattleOperation> onStarted)
{
    // The alliance's handler builds this operation and needs the version itself, although
    // StartBattle sets it as well.
    StartBattle(
        _allianceManager->HordeHandler().CreateStartHordeBattleOperation(NextProgressVersion()), std::move(onStarted));
}

void GameProgressManager::RetryBattleWithJokerBonus(
    const Ref<BattleData>& lostBattle, Callback<StartBattleOperation> onStarted)
{
    using T = RetryBattleWithJokerBonusOperation;
    // A retry is a battle start like the others, with the lost battle's data as its input.
    StartBattle(With<T>(&T::BattleData, lostBattle), std::move(onStarted));
}

void GameProgressManager::FinishBattle(const Ref<BattleResult>& result, Callback<FinishBattleOperation> onFinished)
{
    // Read now, since finishing the battle changes both.
    const Ref<BattleData> battle = GameProgress()->BattlingState->BattleData;
    const int trophiesBefore = CurrentProgress().Trophies;
    const auto operation = New<FinishBattleOperation>();
    operation->PlayerActions = battle->PlayerActions;
    operation->BattleResult = result;
    // Copies the references to the battle and the result, which keeps both alive until the answer
    // arrives, when the progress may no longer hold this battle.
    GetServerInputAndApply<FinishBattleOperation>(operation, [=, this](const Ref<FinishBattleOperation>& finished) {
        if (const auto pvp = result.As<PvpBattleResult>()) {
            // If the player had 300 trophies and the battle adds 30, the history still gets 300 as
            // the count before it.
            _pvpHistoryManager->AddOwnResult(PvpResult::OfOwnBattle(*pvp, *battle, finished->Time, trophiesBefore));
        } else if (const auto horde = battle.As<HordeBattleData>()) {
            // A PvP battle is recognised by its result, a horde battle by its data. Other battles
            // need no extra record.
            _allianceManager->HordeHandler().UpdatePlayerHordeDamage(*horde, *result);
        }
        if (onFinished)
            onFinished(finished);
    });
}

void GameProgressManager::FuseCards(
    List<Ref<const CardInstance>> cards, FusionType type, Callback<FuseCardsOperation> onFused)
{
    // An empty onFused is fine, since the typed overload tests it before the call.
    GetServerInputAndApply<FuseCardsOperation>(New<FuseCardsOperation>(std::move(cards), type), std::move(onFused));
}

void GameProgressManager::PurchaseProductWithRandom(const ProductDefinitionId& product)
{
    const auto operation
        = ForProduct<PurchaseProductWithRandomOperation>(product, CurrentProgress(), *_inAppPurchasesManager);
    // Taken from the progress's own time, not from the device's clock.
    operation->PurchaseTime = CurrentProgress().Time;
    // Without a type given, the lambda selects the overload whose callback takes no argument.
    // Nothing is left to do after the purchase here.
    GetServerInputAndApply(operation, [] {});
}

void GameProgressManager::RequestOpponent(bool reroll, Callback<OpponentDataResponse> onAnswer)
{
    using T = RequestOpponentOperation;
    // The caller sees only the server's answer, which is taken out of the applied operation, and
    // not the operation itself.
    GetServerInputAndApply<T>(With<T>(&T::Reroll, reroll), [onAnswer = std::move(onAnswer)](const auto& applied) {
        if (onAnswer)
            onAnswer(applied->ServerInput);
    });
}

} // namespace Client
