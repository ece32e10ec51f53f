/*
 * Lives through a player's days on a GameProgress, with two visits a day that alternate between
 * battles and spending what they brought. Every operation goes through Apply, which also supplies
 * random input and hands the resulting events to Note for the current day's record. A battle
 * consists of a start operation, a simulation or a coin toss, and a finish operation with the
 * result. Live has to open a day before the first operation, since the counts go to the last entry
 * of the career's days.
 */
#include "LoyalPlayer.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/BattleOperations.h"
#include "GameLogic/Battle/BattleResult.h"
#include "GameLogic/Battle/BattlingState.h"
#include "GameLogic/Battle/Simulation/Battles.h"
#include "GameLogic/Battle/Simulation/Views.h"
#include "GameLogic/Fusion/FuseCardsOperation.h"
#include "GameLogic/Fusion/FusionState.h"
#include "GameLogic/Items/InventoryState.h"
#include "GameLogic/Levels/MainLevelOperations.h"
#include "GameLogic/Levels/MainLevelsState.h"
#include "GameLogic/Operations/RootOperations.h"
#include "GameLogic/Pvp/MonsterLootChestState.h"
#include "GameLogic/Pvp/OpponentData.h"
#include "GameLogic/Pvp/PvpConfiguration.h"
#include "GameLogic/Pvp/PvpOperations.h"
#include "GameLogic/Quests/QuestOperations.h"
#include "GameLogic/Quests/QuestsConfiguration.h"
#include "GameLogic/Quests/QuestsState.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "GameLogic/Shop/ShopOperations.h"
#include "GameLogic/Shop/ShopState.h"
#include "GameLogic/Tutorials/TutorialOperations.h"
#include "GameLogic/Tutorials/TutorialsState.h"
#include "GameServer/Social/InventedDeck.h"

namespace GameLogic {

using enum OperationResult;

constexpr int64_t FirstMorning = 753'321'600;
constexpr int64_t SecondsUntilEvening = 10 * 3600;
constexpr int64_t SecondsUntilMorning = 14 * 3600;
/// Spent on screens, lessons and cards.
constexpr double SecondsBetweenBattles = 45;

// Seeds 0 to 29 begin on thirty successive days, and seed 30 begins on the same day as seed 0.
LoyalPlayer::LoyalPlayer(Ref<LogicConfiguration> config, int seed, Skill skill)
    // Quests rotate, so players start on different days.
    : _progress(config, FirstMorning + seed % 30 * (SecondsUntilEvening + SecondsUntilMorning),
        DeterministicRandom::WithSeed(seed)),
      _random(DeterministicRandom::WithSeed(seed)),
      _skill(skill)
{
}

// Can be called once per player: the career is moved out at the end, while the progress and the
// played seconds would go on from where they were.
Career LoyalPlayer::Live(int days)
{
    for (int day = 0; day < days; ++day) {
        _career.Days.emplace_back();
        Visit();
        _progress.CatchUp(_progress.Time + SecondsUntilEvening);
        Visit();
        NoteEvening();
        _progress.CatchUp(_progress.Time + SecondsUntilMorning);
    }
    return std::move(_career);
}

void LoyalPlayer::Visit()
{
    Improve();
    FightOnTheRoad();
    if (_career.LevelsOfFirstVisit == 0)
        _career.LevelsOfFirstVisit = _progress.MainLevelsState->CurrentLevelIndex();
    FightForQuests();
    // Players without a full monster deck can't duel yet.
    while (
        _progress.PvpEnabledAndUnlocked() && Cards().MonsterDeckFull() && _progress.PvpEnergy().GetCurrentAmount() > 0)
        Duel(false);
    Improve();
}

void LoyalPlayer::Apply(Operation&& operation)
{
    // The cast gives null for operations that don't ask for a ServerRandom, and these pass
    // unchanged. The others get a seed here in place of the server's, and the added 1 keeps it
    // above zero.
    if (auto* const asking = dynamic_cast<IOperationWithServerInput<ServerRandom>*>(&operation))
        asking->ServerInput = New<ServerRandom>(1 + _random.NextInt(1'000'000'000));
    _progress.Apply(operation);
    for (const auto& event : _progress.PollPendingEvents())
        Note(*event);
}

void LoyalPlayer::Note(const GameProgressEvent& event)
{
    // Splits signed changes into two sums of positive amounts: +50 and then -30 give 50 earned and
    // 30 spent, not 20.
    const auto count = [&](const std::string& thing, int change) {
        Career::Flow& flow = Today().Flows[thing];
        (change > 0 ? flow.Earned : flow.Spent) += std::abs(change);
    };
    switch (event.Type()) {
    case GameProgressEventType::CurrencyBalanceChanged: {
        const auto& change = static_cast<const CurrencyBalanceChangedEvent&>(event);
        return count(ToText(change.Currency), change.Delta);
    }
    case GameProgressEventType::ItemCountChanged: {
        const auto& change = static_cast<const ItemCountChangedEvent&>(event);
        return count(change.ChangedItemState.Id.ToString(), change.Change);
    }
    case GameProgressEventType::TowerAdded:
        // One tower more than the deck holds means that a card is left over. NoteFirst keeps only
        // the earliest time, so later towers don't move it, and the case goes on to count the new
        // card as well.
        if (Cards().OwnedTowers().Count() > Config().Battle->TowerDeckSize)
            NoteFirst("spare-card");
        [[fallthrough]];
    case GameProgressEventType::MonsterAdded:
        ++Today().NewCards;
        return;
    case GameProgressEventType::CardLevelUpEvent:
        ++Today().LevelUps;
        NoteFirst("level-up");
        return;
    default:
        return;
    }
}

void LoyalPlayer::NoteEvening()
{
    Today().MainLevelsWon = _progress.MainLevelsState->CurrentLevelIndex();
    for (const auto& card : Cards().OwnedCards.Values())
        ++Today().Cards[card->Definition.GetRarity(Config())];
    Today().TowerDeck = Cards().GetTowerDeckAsCardDefinitions(false);
    Today().MonsterDeck = Cards().GetMonsterDeckAsCardDefinitions();
}

// ---- Lessons -------------------------------------------------------------------------------------------------------

void LoyalPlayer::FollowTutorials()
{
    const TutorialsState& tutorials = *_progress.TutorialsState;
    for (const TutorialId tutorial : Config().Tutorials->EnabledTutorials) {
        if (!tutorials.CanStartTutorial(tutorial))
            continue;
        Apply(StartTutorialOperation(tutorial));
        while (tutorials.IsTutorialInProgress(tutorial))
            TakeLesson();
    }
}

void LoyalPlayer::TakeLesson()
{
    const TutorialsConfiguration& lessons = *Config().Tutorials;
    const TutorialCheckpointId checkpoint = _progress.TutorialsState->CurrentCheckpoint;
    if (lessons.TutorialBattleConfigByCheckpoint.ContainsKey(checkpoint))
        Fight(StartTutorialLevelBattleOperation());
    if (checkpoint == TutorialCheckpointId::OnboardingChestCollection)
        Collect();
    if (checkpoint == TutorialCheckpointId::FirstLevelUp)
        LevelUpLowest(Cards().GetOwnedCardsById(lessons.LevelUpTutorialConfig.CardToLevelUp), {});
    // Returns without the advancing operation below, so the tutorial duel itself has to move the
    // tutorial on, or FollowTutorials would repeat this lesson without end. The decks are chosen
    // first because Duel builds on both of them.
    if (checkpoint == TutorialCheckpointId::PvpUnlocked) {
        ChooseDecks();
        return Duel(true);
    }
    Apply(AdvanceOrCompleteCurrentTutorialOperation());
}

// ---- Battles -------------------------------------------------------------------------------------------------------

void LoyalPlayer::FightOnTheRoad()
{
    while (_progress.BattlingState->CanStartMainLevelBattle(false) == Ok) {
        Fight(StartMainLevelBattleOperation());
        Improve();
    }
}

void LoyalPlayer::FightForQuests()
{
    while (_progress.QuestsUnlocked()) {
        Apply(RefreshQuestsOperation());
        // Only the level after the last one won is open, and early levels are easier.
        Ref<const QuestState> easiest;
        for (const auto& quest : std::as_const(_progress).QuestsState->GetActiveQuestStates()) {
            const int stage = quest->CurrentLevelIndex();
            // Of equal stages the first quest wins: with stages 3, 1 and 1 it is the second one.
            if (!quest->IsCompleted(*Config().Quests) && (!easiest || stage < easiest->CurrentLevelIndex())
                && _progress.BattlingState->CanStartQuestLevelBattle(quest->SlotId, stage, false) == Ok)
                easiest = quest;
        }
        if (!easiest)
            return;
        Fight(StartQuestLevelBattleOperation(easiest->SlotId, easiest->CurrentLevelIndex()));
        Improve();
    }
}

/// Only the first duels are fought: against similar players every other one is won.
void LoyalPlayer::Duel(bool isTutorial)
{
    constexpr int TrophiesAtStake = 25;
    constexpr int DuelsToFight = 20;
    const DeckData towers {.Cards = Cards().GetTowerDeckAsCardDefinitions(false)};
    const List<CardDefinition> monsters
        = GameServer::InventDeck(Cards().GetMonsterDeckAsCardDefinitions(), towers, Config(), _progress.Time, _random);
    const auto opponent = New<OpponentData>(BsonObjectId::Debug(), PlayerName("Wren"), _progress.PvpTier()->Id,
        AvatarConfigId(), _progress.Trophies, 0, monsters, TrophiesAtStake, TrophiesAtStake);
    opponent->RewardSeed = _random.NextInt();
    // Apply fills in only random seeds, so the answer that holds the opponent is put together
    // here. The request comes before the start operation, which isn't given an opponent itself.
    RequestOpponentOperation request;
    request.ServerInput = New<OpponentDataResponse>(opponent, OpponentStatus::Ok);
    Apply(std::move(request));
    Apply(StartPvpBattleOperation(isTutorial));

    // Tossed for every duel, even when a simulation replaces the result below, so the number of
    // draws here doesn't depend on which duels are fought.
    bool isVictory = _random.NextInt(2) == 0;
    if (!isTutorial && _career.DuelsFought < DuelsToFight) {
        IBattleSimulationView view;
        isVictory
            = GameLogic::Fight(_progress.GetConfig(), _progress.BattlingState->BattleData, view, _skill)->IsVictory();
        ++_career.DuelsFought;
        _career.DuelsWon += isVictory;
    }
    // Put together by hand, since there may be no simulation to ask: the trophies are +25 or -25.
    // Duels add nothing to the seconds played.
    FinishBattleOperation finish;
    finish.BattleResult = New<PvpBattleResult>(isVictory ? TrophiesAtStake : -TrophiesAtStake, opponent);
    finish.BattleResult->IsVictory = isVictory;
    Apply(std::move(finish));
}

void LoyalPlayer::Fight(StartBattleOperation&& start)
{
    Apply(std::move(start));
    const auto data = _progress.BattlingState->BattleData.As<LevelBattleData>();
    Career::Battle battle {data->LevelId, data->Deck.Cards, data->JokerData, data->DiscardHandEnabled};
    IBattleSimulationView view;
    const auto simulation = GameLogic::Fight(_progress.GetConfig(), data, view, _skill);
    battle.IsVictory = simulation->IsVictory();
    _career.Battles.push_back(std::move(battle));
    // A battle of 90 simulated seconds counts as 135. The time is added before the result is
    // applied, so a first event that the finish sets off is dated after the battle.
    _secondsPlayed += double(simulation->CurrentTick()) / BattleSimulation::TicksPerSecond + SecondsBetweenBattles;

    FinishBattleOperation finish;
    finish.BattleResult = simulation->GetResult();
    Apply(std::move(finish));
}

// ---- What the winnings are spent on --------------------------------------------------------------------------------

void LoyalPlayer::Improve()
{
    // The order lets later steps use what earlier ones bring: collected rewards can pay in the
    // shop, bought cards can be fused or levelled up, and the decks are chosen from what the
    // player has in the end.
    FollowTutorials();
    Collect();
    Shop();
    if (_progress.FusionUnlocked())
        FuseCards();
    if (_progress.UpgradingUnlocked())
        LevelUpCards();
    ChooseDecks();
}

void LoyalPlayer::Collect()
{
    while (_progress.MainLevelsState->HasPendingMilestoneRewards())
        Apply(CollectPendingMilestoneRewardOperation());
    const MonsterLootChestState& loot = *_progress.MonsterLootChestState;
    if (loot.CanCollect() && loot.IsFull())
        Apply(CollectMonsterLootOperation());
}

/// Spends tokens at once, and gems on fuse coins or, when there are some, on the best cards.
void LoyalPlayer::Shop()
{
    const auto buy = [&](const ProductDefinitionId& product) {
        if (_progress.ShopState->CanPurchaseProduct(product) != Ok)
            return false;
        PurchaseProductWithRandomOperation purchase;
        purchase.ProductId = product;
        Apply(std::move(purchase));
        return true;
    };
    for (const auto& [id, product] : Config().Shop->Products) {
        // Null for products that aren't card packs, which the loop then skips. Tokens are checked
        // again before each purchase, so buying ends when they run out or the shop refuses.
        const auto pack = product.As<CardPackProductDefinition>();
        while (pack && pack->ConsumesToken(_progress) && buy(id)) { }
    }
    // At most one purchase in each call. Fuse coins go first while there are none, and the pack
    // gets what remains, if that is enough.
    if (_progress.FusionUnlocked() && _progress.FuseCoins() == 0)
        buy(ProductDefinitionId("fuse_coins"));
    buy(ProductDefinitionId("rare_pack"));
}

void LoyalPlayer::FuseCards()
{
    for (CardList pair = ChoosePairToFuse(); !pair.IsEmpty(); pair = ChoosePairToFuse()) {
        Apply(FuseCardsOperation(pair, FusionType::Single));
        ++Today().Fusions;
        NoteFirst("fusion");
    }
}

/// Two of the rarest cards that are not needed, of one element if possible.
LoyalPlayer::CardList LoyalPlayer::ChoosePairToFuse() const
{
    CardList kept = CardsToKeep(Cards().OwnedTowers(), Config().Battle->TowerDeckSize);
    kept.AddRange(CardsToKeep(Cards().OwnedMonsters(), Config().Battle->MonsterDeckSize));
    const CardList spare = GLH::Where(Cards().OwnedCards.Values(), [&](const auto& card) {
        return !kept.Contains(card) && !Cards().IsCardInDeck(*card)
            && card->Definition.GetRarity(Config()) != RarityType::Legendary;
    });
    CardList best;
    int mostWorth = -1;
    for (int i = 0; i < spare.Count(); ++i) {
        for (int j = 0; j < i; ++j) {
            const CardDefinition& a = spare[i]->Definition;
            const CardDefinition& b = spare[j]->Definition;
            // The two bonuses add up to 3 at most, less than one step of rarity: a pair of rarity
            // 1 without any match gets 4 and beats a pair of rarity 0 that matches in both, with
            // 3.
            const int worth = 4 * int(a.GetRarity(Config()))
                + 2 * (a.GetDamageType(Config()) == b.GetDamageType(Config()))
                + (a.GetEntityType() == b.GetEntityType());
            if (a.GetRarity(Config()) != b.GetRarity(Config()) || worth <= mostWorth)
                continue;
            mostWorth = worth;
            best = {spare[i], spare[j]};
        }
    }
    // Only the best pair is checked. If it can't be fused, the empty list ends the loop in
    // FuseCards, without a try at a lesser pair.
    const bool canFuse = !best.IsEmpty() && _progress.FusionState->CanFuse(best, FusionType::Single) == Ok;
    return canFuse ? best : CardList();
}

/// The cards that the player wants to keep come first. Others get what these do not need for their next levels.
void LoyalPlayer::LevelUpCards()
{
    const int deckSize = Config().Battle->TowerDeckSize;
    const CardList kept = CardsToKeep(Cards().OwnedTowers(), deckSize);
    while (LevelUpLowest(kept, {})) { }

    Reserve reserve;
    for (const auto& card : kept) {
        // Takes the highest single cost and not the sum: kept cards that need 100 and 300 of the
        // same thing reserve 300. Cards without a cost add nothing.
        for (const auto& [thing, amount] : Cards().GetLevelUpCost(*card).value_or(Bag()).Contents)
            reserve[thing.ToString()] = std::max(reserve[thing.ToString()], amount);
    }
    CardList others = Best(Cards().OwnedTowers(), 2 * deckSize, 1);
    others.AddRange(Best(Cards().OwnedMonsters(), Config().Battle->MonsterDeckSize, 1));
    while (LevelUpLowest(others, reserve)) { }
}

bool LoyalPlayer::LevelUpLowest(const CardList& cards, const Reserve& reserve)
{
    Ref<const CardInstance> lowest;
    for (const auto& card : cards) {
        const std::optional<Bag> cost = Cards().GetLevelUpCost(*card);
        // On equal levels the card that comes first in the list stays.
        if (!cost || (lowest && lowest->Definition.Level <= card->Definition.Level))
            continue;
        Bag needed;
        for (const auto& [thing, amount] : cost->Contents) {
            const auto kept = reserve.find(thing.ToString());
            // The reserve raises only the amount that must be owned: with a cost of 50 and a
            // reserve of 300 the player needs 350, though the level costs 50. Reserved things that
            // this card doesn't cost aren't checked.
            needed.Add(thing, amount + (kept != reserve.end() ? kept->second : 0));
        }
        if (_progress.CanRemoveBag(needed) == Ok)
            lowest = card;
    }
    if (lowest)
        Apply(LevelUpCardOperation(lowest->Id));
    return bool(lowest);
}

void LoyalPlayer::ChooseDecks()
{
    const auto choose = [&](const CardsState::CardTable& cards, int size) {
        CardsState::Deck deck;
        for (const auto& card : Best(cards, size, 1))
            deck.Add(card->Id);
        return deck;
    };
    Apply(UpdateTowerDeckOperation(choose(Cards().OwnedTowers(), Config().Battle->TowerDeckSize)));
    const auto monsters = choose(Cards().OwnedMonsters(), Config().Battle->MonsterDeckSize);
    if (monsters.Count() == Config().Battle->MonsterDeckSize)
        Apply(UpdateMonsterDeckOperation(monsters));
}

LoyalPlayer::CardList LoyalPlayer::Best(const CardsState::CardTable& cards, int count, int worthOfRarity) const
{
    // With worthOfRarity 1, a card of level 3 and rarity 3 is worth 6 and comes before one of
    // level 5 and rarity 0.
    const auto worth = [&](const Ref<const CardInstance>& card) {
        return card->Definition.Level + worthOfRarity * int(card->Definition.GetRarity(Config()));
    };
    CardList best;
    for (const auto& card :
        GLH::ToOrderedList(cards.Values(), [&](const auto&a, const auto&b) { return worth(b) - worth(a); })) {
        const auto isSameKind
            = [&](const auto& other) { return other->Definition.ConfigId == card->Definition.ConfigId; };
        // The cards come in descending worth, so the first of each kind is its best copy and later
        // copies are dropped. The result is shorter than count when there are too few kinds.
        if (best.Count() < count && !GLH::Any(best, isSameKind))
            best.Add(card);
    }
    return best;
}

LoyalPlayer::CardList LoyalPlayer::CardsToKeep(const CardsState::CardTable& cards, int deckSize) const
{
    // Makes rarity decide before level: rarity 2 at level 1 is worth 201, rarity 1 at level 50
    // only 150.
    constexpr int MoreThanAnyLevel = 100;
    CardList kept = Best(cards, deckSize, 1);
    // A card can be in both selections and then appears twice. That changes nothing for the
    // callers, which search the list, compare levels or take a maximum.
    kept.AddRange(Best(cards, deckSize, MoreThanAnyLevel));
    return kept;
}

} // namespace GameLogic
