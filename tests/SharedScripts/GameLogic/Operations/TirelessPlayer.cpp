/*
 * Makes an endless stream of random operations that fit the current state of a player's progress.
 * NextOperation picks a maker at random, and the maker reads the progress and returns either an
 * operation or null when its kind is not possible right now. No maker applies anything: the caller
 * has to apply each operation before asking for the next, or the choices rest on an old state.
 * Input that would come from the server, such as seeds, opponents and mails, is made up here too.
 * FinishBattle and RetryBattle are linked by _lastBattle, and _nextMailId keeps the mail ids
 * apart.
 */
#include "TirelessPlayer.h"

#include "GameLogic/Alliance/AllianceConfiguration.h"
#include "GameLogic/Alliance/HordeResultPendingOperation.h"
#include "GameLogic/Alliance/HordeState.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/BattleOperations.h"
#include "GameLogic/Battle/BattleResult.h"
#include "GameLogic/Battle/BattlingState.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/Fusion/FuseCardsOperation.h"
#include "GameLogic/Fusion/FusionState.h"
#include "GameLogic/Inbox/InboxOperations.h"
#include "GameLogic/Inbox/InboxState.h"
#include "GameLogic/Items/InventoryConfiguration.h"
#include "GameLogic/Levels/MainLevelOperations.h"
#include "GameLogic/Levels/MainLevelsState.h"
#include "GameLogic/Operations/RootOperations.h"
#include "GameLogic/Profile/ProfileConfiguration.h"
#include "GameLogic/Profile/ProfileOperations.h"
#include "GameLogic/Profile/ProfileState.h"
#include "GameLogic/Pvp/MonsterLootChestState.h"
#include "GameLogic/Pvp/OpponentData.h"
#include "GameLogic/Pvp/PvpConfiguration.h"
#include "GameLogic/Pvp/PvpOperations.h"
#include "GameLogic/Pvp/PvpResult.h"
#include "GameLogic/Quests/QuestOperations.h"
#include "GameLogic/Quests/QuestsState.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "GameLogic/Shop/ShopOperations.h"
#include "GameLogic/Shop/ShopState.h"
#include "GameLogic/Tutorials/TutorialOperations.h"
#include "GameLogic/Tutorials/TutorialsState.h"

namespace GameLogic {

using enum OperationResult;

Ref<Operation> TirelessPlayer::NextOperation()
{
    // Each maker has the same chance to be picked, but those that often return null contribute
    // fewer operations. A new maker takes part only once it is listed here.
    static constexpr Maker Makers[] = {
        &TirelessPlayer::Donate,
        &TirelessPlayer::BuyProduct,
        &TirelessPlayer::UpdateProfile,
        &TirelessPlayer::BlockSomebody,
        &TirelessPlayer::ApplyPendingOperations,
        &TirelessPlayer::HandleMail,
        &TirelessPlayer::AnswerTerms,
        &TirelessPlayer::StartLevelBattle,
        &TirelessPlayer::StartPvpBattle,
        &TirelessPlayer::StartHordeBattle,
        &TirelessPlayer::RetryBattle,
        &TirelessPlayer::FinishBattle,
        &TirelessPlayer::FuseCards,
        &TirelessPlayer::ChangeDeck,
        &TirelessPlayer::ForceTowerDeck,
        &TirelessPlayer::RequestOpponent,
        &TirelessPlayer::LevelUpCard,
        &TirelessPlayer::FollowTutorials,
        &TirelessPlayer::Collect,
        &TirelessPlayer::RefreshQuests,
    };
    // The loop ends because Donate, ForceTowerDeck and ApplyPendingOperations return an operation
    // in any state.
    for (;;) {
        const Maker make = Makers[Choose(std::size(Makers))];
        const Ref<Operation> operation = (this->*make)();
        if (!operation)
            continue;
        ProvideServerRandom(*operation);
        return operation;
    }
}

void TirelessPlayer::ProvideServerRandom(Operation& operation)
{
    // The cast gives null for operations that want no seed or a different kind of input, such as
    // the opponent that RequestOpponent fills in itself. The seed lies between 1 and 1,000,000,
    // since operations refuse a seed of zero.
    if (const auto request = dynamic_cast<IOperationWithServerInput<ServerRandom>*>(&operation))
        request->ServerInput = New<ServerRandom>(1 + Choose(1'000'000));
}

// ---- Things and cards ----------------------------------------------------------------------------------------------

const LogicConfiguration& TirelessPlayer::Config() const
{
    return *_progress.GetConfig();
}

// Gives an item, a card, an energy or a currency with equal chance. The time is passed on because
// the ownable towers depend on it.
EntityConfigId TirelessPlayer::ChooseThing()
{
    switch (Choose(4)) {
    case 0:
        return ItemConfigId(ChooseKey(Config().Inventory->Emblems));
    case 1:
        return CardConfigId(ChooseKey(*Config().Battle->GetOwnableTowers(_progress.Time)));
    case 2:
        // Counts from 1 to 4 to leave out the value zero.
        return EnergyType(1 + Choose(4));
    default:
        return ChooseFrom(List<CurrencyType> {CurrencyType::Gems, CurrencyType::Gold, CurrencyType::FuseCoin,
            CurrencyType::JokerBonusToken, CurrencyType::BasicCommonCardToken, CurrencyType::BasicUncommonCardToken});
    }
}

Bag TirelessPlayer::MakeGift()
{
    Bag gift(CurrencyType::Gold, 200);
    // Runs one to three times, as Choose(3) is at most 2 and zero still counts. Cards come singly,
    // other things in amounts from 1 to 9.
    for (int i = Choose(3); i >= 0; --i) {
        const EntityConfigId thing = ChooseThing();
        gift.Add(thing, thing.Holds<CardConfigId>() ? 1 : 1 + Choose(9));
    }
    return gift;
}

// Picks cards at random and keeps at most one of each kind, even if the player owns several. The
// result may be shorter than asked: with three kinds owned, a deck of five cannot be filled.
// Callers have to check it.
CardsState::Deck TirelessPlayer::ChooseDeck(const CardsState::CardTable& cards, int size)
{
    CardsState::Deck deck;
    IndexedSet<CardConfigId> kinds;
    // The limit of 20 tries ends the search when there are too few kinds, and the test for an
    // empty table keeps ChooseValue from having nothing to choose from.
    for (int i = 0; i < 20 && deck.Count() < size && !cards.IsEmpty(); ++i) {
        const auto& card = ChooseValue(cards);
        if (kinds.Add(card->Definition.ConfigId))
            deck.Add(card->Id);
    }
    return deck;
}

// The gift, the quest and the main level are decided independently, so a donation may hold all of
// them or nothing.
Ref<Operation> TirelessPlayer::Donate()
{
    const auto donation = New<DonateOperation>();
    if (Toss())
        donation->Bag = MakeGift();
    const auto quests = _progress.QuestsState->GetActiveQuestStates();
    if (!quests.IsEmpty() && Toss()) {
        const auto& quest = ChooseFrom(quests);
        // Asks again with the current time, and leaves the slot unset if the quest is not active.
        if (quest->IsActive(_progress.Time))
            donation->QuestSlotConfigId = quest->SlotId;
    }
    // Completing a level beyond the last one throws, so this is asked first. Otherwise one
    // donation in eight completes a level.
    donation->CompleteMainLevel = !_progress.MainLevelsState->AllLevelsCompleted() && Choose(8) == 0;
    return donation;
}

Ref<Operation> TirelessPlayer::ChangeDeck()
{
    const CardsState& cards = *_progress.CardsState;
    const BattleConfiguration& battle = *Config().Battle;
    if (Toss()) {
        // A tower deck may be partly filled, with one card up to the full size, and
        // CanUpdateTowerDeck has the last word. A monster deck, below, is offered only when it is
        // full.
        const auto deck = ChooseDeck(cards.OwnedTowers(), 1 + Choose(battle.TowerDeckSize));
        return cards.CanUpdateTowerDeck(deck) == Ok ? New<UpdateTowerDeckOperation>(deck) : nullptr;
    }
    const auto deck = ChooseDeck(cards.OwnedMonsters(), battle.MonsterDeckSize);
    return deck.Count() == battle.MonsterDeckSize ? New<UpdateMonsterDeckOperation>(deck) : nullptr;
}

// Draws from all configured towers, owned or not, and may take the same one twice. It asks for no
// permission and so never returns null.
Ref<Operation> TirelessPlayer::ForceTowerDeck()
{
    List<CardDefinition> deck;
    for (int i = 0; i < Config().Battle->TowerDeckSize; ++i)
        deck.Add(CardDefinition {ChooseKey(Config().Battle->Towers), 1 + Choose(2)});
    return New<ForceTowerDeckOperation>(deck);
}

Ref<Operation> TirelessPlayer::LevelUpCard()
{
    const CardInstanceId card = ChooseKey(_progress.CardsState->OwnedCards);
    // Both the feature and the single card have to allow it. The card is chosen before, so a
    // locked feature simply wastes the turn.
    if (!_progress.UpgradingUnlocked() || _progress.CardsState->CanLevelUpCard(card) != Ok)
        return nullptr;
    return New<LevelUpCardOperation>(card);
}

Ref<Operation> TirelessPlayer::FuseCards()
{
    const FusionType type = Toss() ? FusionType::Single : FusionType::Batch;
    const int count = Config().FusionConfiguration->GetRequiredCardCount(type);
    CardsState::CardList cards;
    // The same card may be chosen more than once and the cards need not match. CanFuse sorts such
    // choices out, which is why this maker often gives nothing.
    for (int i = 0; i < count; ++i)
        cards.Add(ChooseValue(_progress.CardsState->OwnedCards));
    if (!_progress.FusionUnlocked() || _progress.FusionState->CanFuse(cards, type) != Ok)
        return nullptr;
    return New<FuseCardsOperation>(cards, type);
}

// ---- Shop, profile, inbox ------------------------------------------------------------------------------------------

Ref<Operation> TirelessPlayer::BuyProduct()
{
    const Ref<ProductDefinition>& product = ChooseValue(Config().Shop->Products);
    // Price, limits or conditions are not looked at here, the shop state decides.
    if (_progress.ShopState->CanPurchaseProduct(product->Id) != Ok)
        return nullptr;
    // Card packs need the variant of the purchase that comes with a random generator.
    const Ref<PurchaseProductOperation> purchase = product->GetProductType() == ProductType::CardPack
        ? New<PurchaseProductWithRandomOperation>()
        : New<PurchaseProductOperation>();
    purchase->ProductId = product->Id;
    return purchase;
}

Ref<Operation> TirelessPlayer::UpdateProfile()
{
    if (Toss()) {
        const auto avatar = New<UpdateProfileAvatarOperation>();
        avatar->AvatarId = ChooseKey(Config().Profile->Avatars);
        return avatar;
    }
    // An avatar can be changed at any time, a name only while the profile permits it.
    if (!_progress.ProfileState->CanRename())
        return nullptr;
    const auto name = New<UpdateProfileNameOperation>();
    name->Name = PlayerName("Rolf " + std::to_string(Choose(100)));
    return name;
}

Ref<Operation> TirelessPlayer::BlockSomebody()
{
    // Just eight ids are in use, so the same player soon comes up again and gets unblocked.
    const BsonObjectId player(std::to_string(Choose(8)));
    if (_progress.ProfileState->CanUnblockPlayer(player)) {
        const auto unblock = New<UnblockPlayerOperation>();
        unblock->PlayerId = player;
        return unblock;
    }
    // Blocked but not to be unblocked yet: neither operation is possible for this player.
    if (_progress.ProfileState->IsPlayerBlocked(player))
        return nullptr;
    const auto block = New<BlockPlayerOperation>();
    block->PlayerId = player;
    return block;
}

// Moves one mail a single step along its way: an unread mail is read, a read one is applied, an
// applied one is deleted. A mail therefore has to be picked several times before it is gone.
Ref<Operation> TirelessPlayer::HandleMail()
{
    const auto mails = _progress.InboxState->GetMails();
    if (mails.IsEmpty())
        return nullptr;
    const auto& mail = ChooseFrom(mails);
    Ref<MailOperation> operation;
    if (!mail->Read)
        operation = New<ReadMailOperation>();
    else if (!mail->Applied())
        operation = New<ApplyMailOperation>();
    else
        operation = New<DeleteMailOperation>();
    operation->MailId = mail->Id;
    return operation;
}

Ref<Operation> TirelessPlayer::AnswerTerms()
{
    switch (Choose(5)) {
    case 0:
        return New<AcceptTermsOfServiceOperation>(Choose(4));
    case 1: {
        const bool isGiven = Toss();
        return New<UpdateGdprConsentOperation>(isGiven, Choose(4));
    }
    case 2:
        return New<DeclineSaleOfPersonalInformationOperation>(Toss());
    case 3:
        return New<ConfigUpdatedOperation>(Choose(100));
    default:
        // Comes up in one of ten cases of the last fifth, so in about one of fifty calls.
        return Choose(10) == 0 ? New<StartAutomaticTestingOperation>() : nullptr;
    }
}

// ---- What the server tells -----------------------------------------------------------------------------------------

Ref<Operation> TirelessPlayer::ApplyPendingOperations()
{
    List<Ref<PendingOperation>> operations;
    // Makes one to three operations, as zero still counts.
    for (int i = Choose(3); i >= 0; --i) {
        operations.Add(MakePendingOperation());
        // Set here for all kinds, replacing the id given to the constructors in
        // MakePendingOperation.
        operations.Last()->Id = std::to_string(Choose(1'000'000));
    }
    return New<ApplyPendingOperationsOperation>(operations);
}

Ref<PendingOperation> TirelessPlayer::MakePendingOperation()
{
    // The numbers 0 to 5 are turned into types directly. A value without a case of its own becomes
    // a popup, so a new type needs both a case and a larger range.
    switch (PendingOperationType(Choose(6))) {
    case PendingOperationType::IncomingMail: {
        const auto operation = New<IncomingMailPendingOperation>();
        operation->NewMail = MakeMail();
        return operation;
    }
    case PendingOperationType::ApplyAsyncPvpResult: {
        const auto operation = New<ApplyAsyncPvpResultOperation>();
        operation->Trophies = Choose(100);
        operation->Result = New<PvpResult>();
        operation->Result->Opponent = MakeOpponent();
        // Keeps the change consistent with the trophies, at -50 to 49.
        operation->Result->TrophyDelta = operation->Trophies - 50;
        return operation;
    }
    case PendingOperationType::ApplyCost:
        // The cost is never more than the player has: with 5 gold and a choice of 8 it is 5 / 3 =
        // 1. Division cuts off the rest, so it is at most 3 and can be zero.
        return New<ApplyCostPendingOperation>("", Bag(CurrencyType::Gold, std::min(_progress.Gold(), Choose(10)) / 3));
    case PendingOperationType::HordeResult: {
        const auto operation = New<HordeResultPendingOperation>();
        operation->HordeInstanceId = HordeInstanceId(1);
        operation->HordeConfigId = ChooseKey(Config().Alliances->Hordes);
        operation->RewardTier = 1 + Choose(2);
        // Starts at 1, so the seed is never zero.
        operation->RandomSeed = 1 + Choose(1000);
        return operation;
    }
    case PendingOperationType::RestoreEnergies:
        return New<RestoreEnergiesPendingOperation>();
    default:
        return New<ShowPopupPendingOperation>("", "welcome", List<std::string> {"a"});
    }
}

Ref<Mail> TirelessPlayer::MakeMail()
{
    Ref<Mail> mail = New<TextMail>();
    // Half of the mails carry a gift. The mail is replaced before the common fields are set, so
    // that both kinds get them.
    if (Toss()) {
        const auto gift = New<DonationMail>();
        gift->Donations = MakeGift();
        mail = gift;
    }
    // Counts up across all mails, which keeps the ids unique for this player.
    mail->Id = std::to_string(_nextMailId++);
    // Dates the mail back by less than the expiration time, so it varies in age but has not
    // outlived that time on arrival.
    mail->ServerTime = _progress.Time - Choose(Config().MailExpirationTime);
    mail->Title = "Hello";
    return mail;
}

Ref<OpponentData> TirelessPlayer::MakeOpponent()
{
    List<CardDefinition> deck;
    // The opponent always brings a full deck, though a monster may occur in it more than once.
    for (int i = 0; i < Config().Battle->MonsterDeckSize; ++i)
        deck.Add(CardDefinition {ChooseKey(Config().Battle->Monsters), 1 + Choose(3)});
    const BsonObjectId id(std::to_string(Choose(1000)));
    const auto tier = ChooseKey(Config().Pvp->Tiers);
    const auto opponent
        = New<OpponentData>(id, PlayerName("Alva"), tier, AvatarConfigId("avatar_mage"), Choose(100), 1, deck, 10, -10);
    opponent->RewardSeed = Choose(1000);
    return opponent;
}

// ---- Battles -------------------------------------------------------------------------------------------------------

Ref<Operation> TirelessPlayer::StartLevelBattle()
{
    const BattlingState& battling = *_progress.BattlingState;
    if (Toss())
        return battling.CanStartMainLevelBattle(false) == Ok ? New<StartMainLevelBattleOperation>() : nullptr;

    const auto quests = _progress.QuestsState->GetActiveQuestStates();
    if (quests.IsEmpty() || !_progress.QuestsUnlocked())
        return nullptr;
    const auto& quest = ChooseFrom(quests);
    // For a completed quest only index 0 is tried. Otherwise it is any level up to and including
    // the current one: with a current index of 2 that is 0, 1 or 2. Whether an earlier level may
    // be played again is left to the check below.
    const int levelIndex = Choose(quest->IsCompleted(*Config().Quests) ? 1 : quest->CurrentLevelIndex() + 1);
    if (battling.CanStartQuestLevelBattle(quest->SlotId, levelIndex, false) != Ok)
        return nullptr;
    return New<StartQuestLevelBattleOperation>(quest->SlotId, levelIndex);
}

Ref<Operation> TirelessPlayer::RequestOpponent()
{
    if (!_progress.PvpEnabledAndUnlocked() || !_progress.CardsState->MonsterDeckFull())
        return nullptr;
    const auto operation = New<RequestOpponentOperation>();
    // Asks for a reroll whenever one is allowed and for a plain request otherwise.
    operation->Reroll = _progress.BattlingState->CanRerollOpponent() == Ok;
    // Plays the server's part: one answer in four brings no opponent, only a status, so that this
    // outcome is applied as well.
    operation->ServerInput = Choose(4) == 0 ? New<OpponentDataResponse>(nullptr, OpponentStatus::OpponentOnline)
                                            : New<OpponentDataResponse>(MakeOpponent(), OpponentStatus::Ok);
    return operation;
}

Ref<Operation> TirelessPlayer::StartPvpBattle()
{
    // The same flag has to go into the check and into the operation, or the check would speak for
    // a different battle.
    const bool isTutorial = _progress.TutorialsState->CurrentCheckpoint == TutorialCheckpointId::PvpUnlocked;
    if (!_progress.PvpEnabledAndUnlocked() || _progress.BattlingState->CanStartPvpBattle(isTutorial) != Ok)
        return nullptr;
    return New<StartPvpBattleOperation>(isTutorial);
}

Ref<Operation> TirelessPlayer::StartHordeBattle()
{
    if (_progress.BattlingState->CanStartHordeBattle() != Ok)
        return nullptr;
    const auto operation = New<StartHordeBattleOperation>();
    operation->Horde = New<HordeState>();
    // The operation and its horde have to name the same instance, so both get the id in one step.
    operation->Horde->InstanceId = operation->HordeInstanceId = HordeInstanceId(1 + Choose(100));
    operation->Horde->ConfigId = ChooseKey(Config().Alliances->Hordes);
    operation->Horde->MaxHealth = 1000;
    return operation;
}

Ref<Operation> TirelessPlayer::RetryBattle()
{
    // There is nothing to retry until FinishBattle has run once. The state then decides whether
    // the remembered battle still qualifies.
    if (!_lastBattle || _progress.BattlingState->CanRetryBattleWithJokerBonus(*_lastBattle) != Ok)
        return nullptr;
    const auto operation = New<RetryBattleWithJokerBonusOperation>();
    operation->BattleData = _lastBattle;
    return operation;
}

Ref<Operation> TirelessPlayer::FinishBattle()
{
    const Ref<BattleData>& battle = _progress.BattlingState->BattleData;
    if (!battle)
        return nullptr;
    // Kept for RetryBattle, which needs the battle after it has been finished.
    _lastBattle = battle;
    const auto operation = New<FinishBattleOperation>();
    // The kind of the result has to match the kind of the battle. For Pvp the number lies between
    // -20 and 39.
    if (battle->GetBattleType() == BattleType::Pvp)
        operation->BattleResult = New<PvpBattleResult>(Choose(60) - 20, nullptr);
    else
        operation->BattleResult = New<LevelBattleResult>(LevelConfigId("any"));
    // Three of four battles are won. This is drawn apart from the number above, so a victory may
    // come with a negative one.
    operation->BattleResult->IsVictory = Choose(4) > 0;
    return operation;
}

// ---- Tutorials, rewards, quests ------------------------------------------------------------------------------------

Ref<Operation> TirelessPlayer::FollowTutorials()
{
    const TutorialsState& tutorials = *_progress.TutorialsState;
    if (!tutorials.AnyTutorialInProgress()) {
        // Tries one id from 1 to 8 and gives up for this turn if that tutorial cannot start.
        const auto id = TutorialId(1 + Choose(8));
        return tutorials.CanStartTutorial(id) ? New<StartTutorialOperation>(id) : nullptr;
    }
    const auto& battles = Config().Tutorials->TutorialBattleConfigByCheckpoint;
    // At a checkpoint with a battle the player starts it half of the time. Otherwise it goes on to
    // the checks below, so the tutorial may also be aborted or advanced there.
    if (battles.ContainsKey(tutorials.CurrentCheckpoint) && Toss())
        return New<StartTutorialLevelBattleOperation>();
    // Comes before advancing, so a tutorial that should end is not carried on.
    if (tutorials.ShouldAbortTutorial())
        return New<AbortTutorialOperation>();
    return tutorials.CanAdvanceCurrentTutorial() ? New<AdvanceOrCompleteCurrentTutorialOperation>() : nullptr;
}

Ref<Operation> TirelessPlayer::Collect()
{
    if (Toss())
        return _progress.MonsterLootChestState->CanCollect() ? New<CollectMonsterLootOperation>() : nullptr;
    // The operation throws when no milestone is pending, so this has to be asked first.
    if (!_progress.MainLevelsState->HasPendingMilestoneRewards())
        return nullptr;
    return New<CollectPendingMilestoneRewardOperation>();
}

Ref<Operation> TirelessPlayer::RefreshQuests()
{
    return _progress.QuestsUnlocked() ? New<RefreshQuestsOperation>() : nullptr;
}

} // namespace GameLogic
