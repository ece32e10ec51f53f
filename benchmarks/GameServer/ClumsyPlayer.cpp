/*
 * Chooses moves without a plan: slots and cards are shuffled, and the first pair that fits is
 * taken. Merging comes before filling an empty slot, and discarding the hand before covering a
 * tower.
 */
#include "ClumsyPlayer.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/Simulation/TowerEntity.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Towers/WeaponSpawningTowerDefinition.h"

#include <algorithm>
#include <numeric>

namespace GameLogic {

Ref<PlayerAction> ClumsyPlayer::ChooseAction(const BattleSimulation& simulation, const BattleData& battleData)
{
    const List<TowerSlotEntity*>& slots = simulation.TowerSlots();
    std::vector<int> places(slots.size());
    std::iota(places.begin(), places.end(), 0);
    std::shuffle(places.begin(), places.end(), _random);
    List<CardDefinition> hand = simulation.CardsInHand();
    std::shuffle(hand.begin(), hand.end(), _random);

    // Returns the first fitting move in shuffled order, or null if no card fits a slot.
    const auto drop = [&](const auto& fits) -> Ref<PlayerAction> {
        for (const CardDefinition& card : hand) {
            for (const int place : places) {
                if (fits(card, slots[place]->Tower))
                    return New<PlaceTowerAction>(place, card);
            }
        }
        return nullptr;
    };
    const auto canMerge = [&](const CardDefinition& card, const TowerEntity* tower) {
        // The tower must be the same and below the highest rank: with a maximum of 5, index 3 can
        // still merge and index 4 cannot.
        return tower && tower->Definition->Id() == card.ConfigId.AsTowerConfigId()
            && tower->Definition->MergeRankIndex + 1 < _config->Battle->MaxTowerMergeRank;
    };
    const auto isRoom = [](const CardDefinition&, const TowerEntity* tower) { return !tower; };
    if (const Ref<PlayerAction> merge = drop(canMerge))
        return merge;
    if (const Ref<PlayerAction> placement = drop(isRoom))
        return placement;
    if (battleData.DiscardHandEnabled)
        return New<DiscardHandAction>();
    // Here every slot is taken and nothing merges, so a random card goes onto an occupied slot.
    // This needs at least one slot and one card.
    return New<PlaceTowerAction>(places[0], hand[0]);
}

} // namespace GameLogic
