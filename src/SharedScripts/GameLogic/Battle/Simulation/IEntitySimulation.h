#pragma once

#include "GameLogic/Battle/Simulation/HittablesTracker.h"
#include "Support/DeterministicRandom.h"
#include "Support/Ref.h"

namespace GameLogic {

class BattlefieldConfiguration;
class LogicConfiguration;
class MonsterDefinition;
class MonsterEntity;
class TowerEntity;
class WeaponDefinition;
class WeaponEntity;
class WeaponSpawningTowerDefinition;

DEFINE_ENUM(BattleEnergySource, Tick, MonsterDeath, MonsterDamage);

/// The part of a battle that its entities use.
class IEntitySimulation {
public:
    const Ref<LogicConfiguration> LogicConfig;
    const Ref<BattlefieldConfiguration> BattlefieldConfig;
    /// The generator of the battle. The order of the draws is part of the result.
    DeterministicRandom Random;
    ICollisionTracker& CollisionTracker;
    /// A shared list for searches whose result is not kept.
    HittablesTracker FoundHittables;
    /// Test this before building texts for LogDebugData.
    bool LoggingEnabled = false;

    virtual ~IEntitySimulation() = default;

    virtual TowerEntity& CreateTowerEntity(
        const Ref<WeaponSpawningTowerDefinition>& towerDefinition, int towerSlotIndex)
        = 0;
    /// The source is the tower, spell or weapon that launches it; the target may be null.
    virtual WeaponEntity& CreateWeaponEntity(
        WeaponDefinition& weaponDefinition, Suid sourceSuid, FixVector2 position, MonsterEntity* target)
        = 0;
    /// Creates monsters at the position of the parent; none for an amount of 0 or less.
    virtual void CreateMinionMonsterEntities(
        MonsterEntity& parent, const Ref<MonsterDefinition>& monsterDefinition, int amount)
        = 0;

    virtual void RewardEnergy(Fix energy, BattleEnergySource source, FixVector2 position) = 0;
    virtual void RegisterMonsterDeath(MonsterEntity& monster) = 0;
    virtual void LogDebugData(const std::string& identifier, const std::string& value) = 0;

protected:
    IEntitySimulation(Ref<LogicConfiguration> logicConfig, Ref<BattlefieldConfiguration> battlefieldConfig,
        DeterministicRandom random, ICollisionTracker& collisionTracker)
        : LogicConfig(std::move(logicConfig)),
          BattlefieldConfig(std::move(battlefieldConfig)),
          Random(std::move(random)),
          CollisionTracker(collisionTracker)
    {
    }
};

} // namespace GameLogic
