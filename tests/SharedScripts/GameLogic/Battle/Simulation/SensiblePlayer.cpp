/*
 * Picks the move with the greatest immediate gain. ChooseAction adds up how well the placed towers
 * guard each road, then rates every tower card in the hand on every slot and keeps the best.
 * GuardOf scales the reach of a tower by its merge rank. Know works out that reach once per tower
 * id and caches it without regard to the field, so a player object must stay with one battlefield.
 */
#include "SensiblePlayer.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/BattlefieldConfiguration.h"
#include "GameLogic/Battle/JokerConfiguration.h"
#include "GameLogic/Battle/Simulation/TowerEntity.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Towers/TowerConfiguration.h"
#include "GameLogic/Towers/WeaponSpawningTowerDefinition.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace GameLogic {

/// A tower without damage only supports others.
constexpr double WorthOfHarmlessTower = 0.5;

Ref<PlayerAction> SensiblePlayer::ChooseAction(const BattleSimulation& simulation, const BattleData& battleData)
{
    // How strongly each road is guarded, by all towers and by each one.
    const BattlefieldConfiguration& field = *simulation.BattlefieldConfig;
    const List<TowerSlotEntity*>& slots = simulation.TowerSlots();
    Guard all(field.WaypointsByPath.size());
    // Copied while all values are still 0, so an empty slot takes nothing away in the sum below.
    std::vector<Guard> bySlot(slots.size(), all);
    int highestRank = 0;
    for (int slot = 0; slot < slots.Count(); ++slot) {
        if (!slots[slot]->Tower)
            continue;
        const WeaponSpawningTowerDefinition& tower = *slots[slot]->Tower->Definition;
        highestRank = std::max(highestRank, tower.MergeRankIndex);
        bySlot[slot] = GuardOf(field, slot, tower.Id(), tower.MergeRankIndex);
        for (size_t path = 0; path < all.size(); ++path)
            all[path] += bySlot[slot][path];
    }

    Ref<PlayerAction> best;
    // Where discarding is allowed, a placement must bring a real gain. Otherwise even one that
    // weakens the defence is accepted.
    double mostWorth = battleData.DiscardHandEnabled ? 0 : -INFINITY;
    for (const CardDefinition& card : simulation.CardsInHand()) {
        const TowerConfigId& id = card.ConfigId.AsTowerConfigId();
        // A card that is not in the deck must be the joker. It comes in above the highest rank on
        // the field: with rank 2 there and 1 additional, it has rank 3.
        const bool isJoker = !battleData.Deck.Cards.Contains(card);
        const int ownRank = isJoker ? highestRank + _config->Battle->Jokers->AdditionalJokerRank : 0;
        // The id is empty for cards that are not towers, so they are passed over.
        for (int slot = 0; id && slot < slots.Count(); ++slot) {
            const TowerEntity* const there = slots[slot]->Tower;
            // Only the same tower merges; a different one is replaced and its guard is lost.
            const bool isMerge = there && there->Definition->Id() == id;
            const int rankThere = isMerge ? there->Definition->MergeRankIndex + 1 : 0;
            if (rankThere >= _config->Battle->MaxTowerMergeRank)
                continue;
            // A weakly guarded road gains more.
            double worth = 0;
            // The old tower is taken out before the new one is added. The root favours weak roads:
            // going from 1 to 2 gains 0.41, from 4 to 5 only 0.24.
            const Guard guard = GuardOf(field, slot, id, ownRank + rankThere);
            for (size_t path = 0; path < all.size(); ++path)
                worth += std::sqrt(all[path] - bySlot[slot][path] + guard[path]) - std::sqrt(all[path]);
            if (worth <= mostWorth)
                continue;
            mostWorth = worth;
            best = New<PlaceTowerAction>(slot, card);
        }
    }
    if (!best)
        best = New<DiscardHandAction>();
    return best;
}

// Ranks count from 0 and are capped at the maximum. Rank 0 gives a strength of 1, rank 1 about
// 2.3.
SensiblePlayer::Guard SensiblePlayer::GuardOf(
    const BattlefieldConfiguration& field, int slot, const TowerConfigId& id, int rank)
{
    const Tower& tower = Know(id, field);
    // A merged tower is worth a little more than the cards in it.
    const double strength
        = tower.Hurts ? std::pow(std::min(rank + 1, _config->Battle->MaxTowerMergeRank), 1.2) : WorthOfHarmlessTower;
    // A copy, so that the cached reach stays unscaled.
    Guard guard = tower.ReachBySlot[slot];
    for (double& part : guard)
        part *= strength;
    return guard;
}

const SensiblePlayer::Tower& SensiblePlayer::Know(const TowerConfigId& id, const BattlefieldConfiguration& field)
{
    // Creates an empty entry for a new id; the missing reach marks it as not yet worked out.
    Tower& tower = _towers[id.ToString()];
    if (!tower.ReachBySlot.empty())
        return tower;
    const auto definition = _config->Battle->GetTowerConfiguration(id)->ToDefinition(1, _config, 0);
    tower.Hurts = definition.As<WeaponSpawningTowerDefinition>()->BaseDamage() > 0;
    // Starting at 1 avoids a division by 0 for a tower that reaches nothing.
    double most = 1;
    for (const TowerSlotConfiguration& slot : field.TowerSlots) {
        Guard& reach = tower.ReachBySlot.emplace_back();
        for (const List<Waypoint>& path : field.WaypointsByPath) {
            reach.push_back(double(std::count_if(path.begin(), path.end(), [&](const Waypoint& waypoint) {
                return FixVector2::DistanceSquared(waypoint.Position, slot.Position) <= Fix::Square(definition->Range);
            })));
        }
        most = std::max(most, std::accumulate(reach.begin(), reach.end(), 0.0));
    }
    // If the best slot reaches 6 and 2 waypoints on two roads, its shares become 0.75 and 0.25.
    for (Guard& reach : tower.ReachBySlot) {
        for (double& part : reach)
            part /= most;
    }
    return tower;
}

} // namespace GameLogic
