#pragma once

#include "GameLogic/Battle/BattlefieldConfiguration.h"
#include "GameLogic/Battle/Simulation/ICollisionTracker.h"
#include "GameLogic/Battle/Simulation/IEntitySimulation.h"
#include "GameLogic/Battle/Simulation/PlayerAction.h"

namespace GameLogic {

class TowerEntity;
class WeaponSpawningTowerDefinition;

/// A place for a tower. It is an obstacle for the monsters and never moves.
class TowerSlotEntity final : public ICollidable {
public:
    const int TowerSlotIndex;
    /// Null while the slot is empty.
    TowerEntity* Tower = nullptr;

    TowerSlotEntity(Support::Suid suid, IEntitySimulation& entitySimulation, FixVector2 position, int towerSlotIndex)
        : ICollidable(suid, EntityType::Tower, position),
          TowerSlotIndex(towerSlotIndex),
          _entitySimulation(entitySimulation)
    {
        entitySimulation.CollisionTracker.CreateCollider(*this, TowerSlotConfiguration::TowerCollider);
    }

    /// Builds the tower, merges it with the same one, or replaces another one.
    PlayerActionResult PlaceTower(const Ref<WeaponSpawningTowerDefinition>& towerDefinition);

    void Tick() override { }
    void OnCollision(ICollidable&, FixVector2) override { }

private:
    IEntitySimulation& _entitySimulation;
};

} // namespace GameLogic
