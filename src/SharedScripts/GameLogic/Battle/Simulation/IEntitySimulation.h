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

enum class BattleEnergySource { Tick, MonsterDeath, MonsterDamage };
ENUM_NAMES(BattleEnergySource, Tick, MonsterDeath, MonsterDamage)

/// A battle as its entities see it: what they share and what they ask for.
class IEntitySimulation {
public:
    const Ref<LogicConfiguration> LogicConfig;
    const Ref<BattlefieldConfiguration> BattlefieldConfig;
    /// All chance of the battle. The order of the draws is part of the result.
    DeterministicRandom Random;
    ICollisionTracker& CollisionTracker;
    /// For whoever looks for monsters and forgets them at once.
    HittablesTracker FoundHittables;
    /// Whoever has something for the debug data asks this first, since texts cost time.
    bool LoggingEnabled = false;

    virtual ~IEntitySimulation() = default;

    virtual TowerEntity& CreateTowerEntity(
        const Ref<WeaponSpawningTowerDefinition>& towerDefinition, int towerSlotIndex)
        = 0;
    /// The source is the tower, spell or weapon that it comes from; the target may be none.
    virtual WeaponEntity& CreateWeaponEntity(
        WeaponDefinition& weaponDefinition, Suid sourceSuid, FixVector2 position, MonsterEntity* target)
        = 0;
    /// Creates monsters where the parent is. Nothing for an amount of 0 or less.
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
