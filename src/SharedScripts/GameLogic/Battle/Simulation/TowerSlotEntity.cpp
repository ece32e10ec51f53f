/*
 * Decides what putting a tower on a slot means: the same definition id merges into the standing
 * tower, while another id removes that tower and creates a new one in its place.
 */
#include "GameLogic/Battle/Simulation/TowerSlotEntity.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/Simulation/TowerEntity.h"
#include "GameLogic/LogicConfiguration.h"

namespace GameLogic {

PlayerActionResult TowerSlotEntity::PlaceTower(const Ref<WeaponSpawningTowerDefinition>& towerDefinition)
{
    if (Tower && Tower->Definition->Id() == towerDefinition->Id()) {
        // With a maximum of 5, a tower at index 4 is refused and stays as it is.
        if (Tower->Definition->MergeRankIndex + 1 == _entitySimulation.LogicConfig->Battle->MaxTowerMergeRank)
            return PlayerActionResult::MaxMergeRankReached;
        Tower->Merge(towerDefinition->MergeRankIndex + 1);
        return PlayerActionResult::Success;
    }
    if (Tower)
        Tower->Remove();
    Tower = &_entitySimulation.CreateTowerEntity(towerDefinition, TowerSlotIndex);
    return PlayerActionResult::Success;
}

} // namespace GameLogic
