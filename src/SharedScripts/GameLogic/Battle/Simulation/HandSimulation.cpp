/*
 * Draws the player's hands from the deck and sometimes puts a joker in one slot. Draw first
 * settles the joker through HasJoker and DrawJoker, then fills the other slots with forced or
 * random cards. JokerIndex carries over to the next draw, where it prevents jokers in two hands in
 * a row unless they are fixed. All random values come from the shared generator, so adding,
 * dropping or reordering a draw changes everything that follows in the battle.
 */
#include "GameLogic/Battle/Simulation/HandSimulation.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/JokerConfiguration.h"
#include "GameLogic/Cards/CardLevelUpConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "GameLogic/Towers/TowerConfiguration.h"
#include "Support/Picker.h"

#include <numeric>

namespace GameLogic {

// The hand is never larger than the deck, so Draw can't run out of cards.
HandSimulation::HandSimulation(
    DeterministicRandom& random, const LogicConfiguration& config, Ref<GameLogic::BattleData> battleData)
    : HandSize(std::min(config.Battle->HandSize, battleData->Deck.Cards.Count())),
      _random(random),
      _logicConfig(config),
      _battleData(std::move(battleData))
{
    JokerData& jokers = _battleData->JokerData;
    if (!jokers.JokersEnabled)
        return;
    _jokers = FindJokers(*_battleData, _logicConfig);
    // This writes to the shared battle data, so a new simulation on the same data starts from this
    // chance again.
    jokers.JokerDrawChance = jokers.DrawChanceStartingValue;
}

const JokerConfiguration& HandSimulation::JokerConfig() const
{
    return *_logicConfig.Battle->Jokers;
}

List<TowerConfigId> HandSimulation::FindJokers(const GameLogic::BattleData& battle, const LogicConfiguration& rules)
{
    const JokerConfiguration& jokers = *rules.Battle->Jokers;
    // Jokers have exactly one rarity: the highest in the deck, or the minimum if the deck stays
    // below it.
    const RarityType rarity = std::max(battle.Deck.GetHighestRarityInDeck(rules), jokers.MinimumJokerRarity);
    const IndexedSet<TowerConfigId> deck = battle.Deck.GetTowerIds();
    List<TowerConfigId> found;
    const auto ownableTowers = rules.Battle->GetOwnableTowers(battle.Time);
    for (const auto& [id, tower] : *ownableTowers) {
        if (tower->Rarity == rarity && !deck.Contains(id) && !jokers.BlackListedTowers.Contains(id))
            found.Add(id);
    }
    return found;
}

void HandSimulation::Draw(int handNumber)
{
    // The order of the draws: the chance of a joker, its tower, level and position, then the other cards.
    std::optional<CardDefinition> joker;
    if (HasJoker(handNumber))
        joker = DrawJoker();
    // The old index may be cleared only now, because HasJoker reads it to learn about the previous
    // hand. This also covers a joker that was due but had no tower to choose from.
    if (!joker)
        JokerIndex = -1;

    const DeckData& deck = _battleData->Deck;
    // Hands count from 1, forced cards from 0.
    const ForcedCardsData* const forced = deck.TryGetForcedCards(handNumber - 1);
    List<int> remaining(size_t(deck.Cards.Count()));
    std::iota(remaining.begin(), remaining.end(), 0);
    Cards.Clear();
    for (int slot = 0; slot < HandSize; ++slot) {
        if (slot == JokerIndex) {
            Cards.Add(*joker);
            continue;
        }
        // The first remaining card replaces a forced card that is already in the hand.
        const int position
            = forced ? std::max(0, remaining.IndexOf(forced->CardIndexes[slot])) : _random.NextInt(remaining.Count());
        Cards.Add(deck.Cards[remaining[position]]);
        // Each card of the deck can be drawn only once per hand.
        remaining.RemoveAt(position);
    }
}

bool HandSimulation::HasJoker(int handNumber)
{
    JokerData& jokers = _battleData->JokerData;
    if (!jokers.JokersEnabled)
        return false;
    // Fixed jokers use no random value and leave the chance as it is.
    if (jokers.HasFixedJokers())
        return jokers.HandContainsFixedJoker(handNumber);
    const bool hadPreviousHandJoker = JokerIndex >= 0;
    if (hadPreviousHandJoker)
        return false;
    const bool hasJoker = _random.NextBool(jokers.JokerDrawChance);
    // A miss raises the chance for the next hand, and a joker resets it. From 0.1 with an increase
    // of 0.2, misses lead to 0.3 and 0.5, at most to 1.
    jokers.JokerDrawChance = hasJoker
        ? JokerConfig().BaseDrawChance
        : Fix::Min(jokers.JokerDrawChance + JokerConfig().DrawChanceIncreasePerTurn, Fix::One);
    return hasJoker;
}

std::optional<CardDefinition> HandSimulation::DrawJoker()
{
    if (_jokers.IsEmpty())
        return std::nullopt;

    // The first joker stays for the whole battle, but later hands make the same draws.
    const TowerConfigId tower = Picker::PickRandom(_jokers, _random);
    const RarityType rarity = _logicConfig.Battle->GetTowerConfiguration(tower)->Rarity;
    const int upgrades = _random.NextIntInclusive(0, JokerConfig().MaxRandomJokerUpgrades);
    // An average level of 7 with 2 upgrades gives 9, but only 8 if that is the maximum for the
    // rarity.
    const int level = std::min(std::max(_battleData->Deck.GetAverageCardLevelInDeck(), 1) + upgrades,
        _logicConfig.Progression->CardLevelUp->GetMaxLevel(rarity));
    JokerIndex = _random.NextInt(HandSize);
    if (!_previousJoker)
        _previousJoker = CardDefinition(tower, level);
    return _previousJoker;
}

} // namespace GameLogic
