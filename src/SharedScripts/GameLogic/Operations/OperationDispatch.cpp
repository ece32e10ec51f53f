/*
 * Applies an operation to the progress through a table that is indexed by operation type.
 * OperationDispatch::Apply first decides which random source the operation may use, then
 * Handlers::Apply looks up the function, which casts the operation to its class and calls the
 * handler. Many handlers pass it on to a state object of the progress; a few small ones change the
 * progress directly. A failure is reported by an exception or, from a handler with a result, by an
 * OperationResult.
 */
#include "GameLogic/Operations/OperationDispatch.h"

#include "GameLogic/Battle/BattleOperations.h"
#include "GameLogic/Battle/BattlingState.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/Fusion/FuseCardsOperation.h"
#include "GameLogic/Fusion/FusionState.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/GdprConsentState.h"
#include "GameLogic/Inbox/InboxOperations.h"
#include "GameLogic/Inbox/InboxState.h"
#include "GameLogic/Levels/MainLevelOperations.h"
#include "GameLogic/Levels/MainLevelsState.h"
#include "GameLogic/Operations/PendingOperation.h"
#include "GameLogic/Operations/RootOperations.h"
#include "GameLogic/Profile/ProfileOperations.h"
#include "GameLogic/Profile/ProfileState.h"
#include "GameLogic/Pvp/MonsterLootChestState.h"
#include "GameLogic/Pvp/PvpOperations.h"
#include "GameLogic/Quests/QuestOperations.h"
#include "GameLogic/Quests/QuestsState.h"
#include "GameLogic/Shop/ShopOperations.h"
#include "GameLogic/Shop/ShopState.h"
#include "GameLogic/Tutorials/TutorialOperations.h"
#include "GameLogic/Tutorials/TutorialsState.h"
#include "Support/InvalidRandom.h"

#include <array>

namespace GameLogic {

namespace {

// Given to operations that may not draw from the progress's own random source. They share this one
// object.
InvalidRandom InvalidUnsafeRandom;

/// The handlers of all operations. The class of a handler's parameter gives its type.
class Handlers {
public:
    // Creates a T just to ask for its type, so T needs a default constructor. The argument gives
    // only its class: the stored function creates the handler anew, which works for lambdas
    // without captures. A second handler for the same type would replace the first.
    template <std::derived_from<Operation> T, typename Handler> Handlers& On(Handler)
    {
        _byType[size_t(T().GetOperationType())] = [](GameProgress& progress, Operation& operation) {
            // Valid because the slot was chosen by the same GetOperationType; two classes with one
            // type would break this cast.
            T& concrete = static_cast<T&>(operation);
            // A handler without a result counts as Ok unless it throws. In the list below, just
            // the one of FinishBattleOperation has a return statement.
            if constexpr (std::is_void_v<std::invoke_result_t<Handler, GameProgress&, T&>>) {
                Handler()(progress, concrete);
                return OperationResult::Ok;
            } else {
                return Handler()(progress, concrete);
            }
        };
        return *this;
    }

    OperationResult Apply(GameProgress& progress, Operation& operation) const
    {
        const size_t type = size_t(operation.GetOperationType());
        // The type may lie beyond the table or have an empty slot. Both are refused before the
        // progress changes.
        if (type >= _byType.size() || !_byType[type])
            throw GameLogicException("Unsupported operation type " + ToText(operation.GetOperationType()));
        return _byType[type](progress, operation);
    }

private:
    using Function = OperationResult (*)(GameProgress& progress, Operation& operation);

    // UnblockPlayer must have the highest value of the types with a handler, since On writes to
    // its slot without a range check. Slots without a handler stay null.
    std::array<Function, size_t(OperationType::UnblockPlayer) + 1> _byType {};
};

// The parts are independent and each may be absent. The quest part draws from the progress's
// random source directly and not through UnsafeRandom, so client and server must be at the same
// point of it.
void Donate(GameProgress& progress, const DonateOperation& donation)
{
    if (donation.Bag)
        progress.AddBag(*donation.Bag);
    if (donation.CompleteMainLevel)
        progress.CompleteMainLevel();
    if (donation.QuestSlotConfigId)
        progress.QuestsState->CompleteCurrentQuestLevel(
            donation.QuestSlotConfigId, *progress.GetConfig(), *progress.Random);
}

void ApplyPendingOperations(GameProgress& progress, const ApplyPendingOperationsOperation& pending)
{
    for (const Ref<PendingOperation>& operation : pending.Operations) {
        // Pending operations are applied by their own Apply, so the source is set here as well. If
        // one throws, the loop ends and this function doesn't undo the earlier ones.
        operation->UnsafeRandom = &InvalidUnsafeRandom;
        operation->Apply(progress);
    }
}

void AcceptTermsOfService(GameProgress& progress, const AcceptTermsOfServiceOperation& terms)
{
    progress.AcceptedTermsLastVersion = terms.Version;
    // The time of the progress and not of a clock, so that client and server can store the same
    // value and get the same hash.
    progress.AcceptedTermsLastDate = progress.Time;
}

void DeclineSaleOfPersonalInformation(
    GameProgress& progress, const DeclineSaleOfPersonalInformationOperation& operation)
{
    progress.NoSaleOfPersonalInfo = operation.DeclineSaleOfPersonalInformation;
    // Renewed with each choice, also when the player withdraws an earlier refusal.
    progress.NoSaleOfPersonalInfoTime = progress.Time;
}

const Handlers& AllHandlers()
{
    using Progress = GameProgress;
    // Built on the first call and then shared; the language makes this initialisation thread-safe.
    // StartAutomaticTestingOperation replaces the random source with one of seed 0, so that later
    // draws can be repeated.
    static const Handlers handlers
        = Handlers()
              .On<DonateOperation>([](Progress& p, auto& o) { Donate(p, o); })
              .On<ConfigUpdatedOperation>([](Progress& p, auto& o) { p.ConfigId = o.ConfigId; })
              .On<ApplyPendingOperationsOperation>([](Progress& p, auto& o) { ApplyPendingOperations(p, o); })
              .On<StartAutomaticTestingOperation>(
                  [](Progress& p, auto&) { p.Random = New<DeterministicRandom>(DeterministicRandom::WithSeed(0)); })

              .On<AcceptTermsOfServiceOperation>([](Progress& p, auto& o) { AcceptTermsOfService(p, o); })
              .On<UpdateGdprConsentOperation>([](Progress& p, auto& o) { p.GdprConsentState->UpdateConsent(o); })
              .On<DeclineSaleOfPersonalInformationOperation>(
                  [](Progress& p, auto& o) { DeclineSaleOfPersonalInformation(p, o); })

              .On<PurchaseProductOperation>([](Progress& p, auto& o) { p.ShopState->PurchaseProduct(o); })
              .On<PurchaseProductWithRandomOperation>(
                  [](Progress& p, auto& o) { p.ShopState->PurchaseProductWithRandom(o); })

              .On<UpdateProfileNameOperation>([](Progress& p, auto& o) { p.ProfileState->UpdateName(o); })
              .On<UpdateProfileAvatarOperation>([](Progress& p, auto& o) { p.ProfileState->UpdateAvatar(o); })
              .On<BlockPlayerOperation>([](Progress& p, auto& o) { p.ProfileState->BlockPlayer(o); })
              .On<UnblockPlayerOperation>([](Progress& p, auto& o) { p.ProfileState->UnblockPlayer(o); })

              .On<ReadMailOperation>([](Progress& p, auto& o) { p.InboxState->ReadMail(o); })
              .On<ApplyMailOperation>([](Progress& p, auto& o) { p.InboxState->ApplyMail(o); })
              .On<DeleteMailOperation>([](Progress& p, auto& o) { p.InboxState->DeleteMail(o); })

              .On<StartTutorialLevelBattleOperation>(
                  [](Progress& p, auto& o) { p.BattlingState->StartTutorialLevelBattle(o); })
              .On<StartMainLevelBattleOperation>([](Progress& p, auto& o) { p.BattlingState->StartMainLevelBattle(o); })
              .On<StartQuestLevelBattleOperation>(
                  [](Progress& p, auto& o) { p.BattlingState->StartQuestLevelBattle(o); })
              .On<StartPvpBattleOperation>([](Progress& p, auto& o) { p.BattlingState->StartPvpBattle(o); })
              .On<StartHordeBattleOperation>([](Progress& p, auto& o) { p.BattlingState->StartHordeBattle(o); })
              .On<RetryBattleWithJokerBonusOperation>(
                  [](Progress& p, auto& o) { p.BattlingState->RetryBattleWithJokerBonus(o); })
              .On<FinishBattleOperation>([](Progress& p, auto& o) { return p.BattlingState->FinishBattle(o); })
              .On<RequestOpponentOperation>([](Progress& p, auto& o) { p.BattlingState->RequestOpponent(o); })

              .On<UpdateTowerDeckOperation>([](Progress& p, auto& o) { p.CardsState->UpdateTowerDeck(o.Deck); })
              .On<UpdateMonsterDeckOperation>([](Progress& p, auto& o) { p.CardsState->UpdateMonsterDeck(o.Deck); })
              .On<ForceTowerDeckOperation>([](Progress& p, auto& o) { p.CardsState->ForceTowerDeck(o.Deck); })
              .On<LevelUpCardOperation>([](Progress& p, auto& o) { p.CardsState->LevelUpCard(o.CardId); })
              .On<FuseCardsOperation>([](Progress& p, auto& o) { p.FusionState->Fuse(o); })

              .On<StartTutorialOperation>([](Progress& p, auto& o) { p.TutorialsState->StartTutorial(o); })
              .On<AbortTutorialOperation>([](Progress& p, auto&) { p.TutorialsState->AbortTutorial(); })
              .On<AdvanceOrCompleteCurrentTutorialOperation>(
                  [](Progress& p, auto&) { p.TutorialsState->AdvanceOrCompleteCurrentTutorial(); })

              .On<CollectPendingMilestoneRewardOperation>(
                  [](Progress& p, auto&) { p.MainLevelsState->CollectPendingMilestoneReward(); })
              .On<CollectMonsterLootOperation>([](Progress& p, auto& o) { p.MonsterLootChestState->Collect(o); })
              .On<RefreshQuestsOperation>([](Progress& p, auto&) { p.QuestsState->RefreshQuests(); });
    return handlers;
}

} // namespace

OperationResult OperationDispatch::Apply(GameProgress& progress, Operation& operation)
{
    const bool mayDraw = Operation::CanUseUnsafeRandom(operation.GetOperationType());
    // Set anew on each call, as the pointer isn't part of the JSON. The cast is needed because
    // pointers to two different classes of random sources have no common type by themselves.
    operation.UnsafeRandom = mayDraw ? static_cast<IRandom*>(&*progress.Random) : &InvalidUnsafeRandom;
    return AllHandlers().Apply(progress, operation);
}

} // namespace GameLogic
