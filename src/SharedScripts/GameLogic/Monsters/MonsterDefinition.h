#pragma once

#include "GameLogic/Battle/DamageTypeTable.h"
#include "GameLogic/Battle/HitMultipliers.h"
#include "GameLogic/Cards/CardInstance.h"
#include "GameLogic/Monsters/MonsterConfiguration.h"

namespace GameLogic {

class MonsterPropertyConfiguration;

/// How well a monster finds back to its path after a push.
DEFINE_ENUM(PathingType, Dumb, Normal, Smart);

/// The values that properties can change from the beginning.
class MonsterTemplate {
public:
    /// Damage types whose status effects have no effect on the monster.
    List<DamageType> StatusEffectResistances;
    /// By the damage type of the hit.
    DamageTypeTable<HitMultipliers> DamageTypeMultipliers;
    Fix MovementSpeed;
    Fix PushbackMultiplier;
    GameLogic::PathingType PathingType {};
    Fix DirectDamageMultiplier = Fix::One;
    bool IsFlying = false;
    Fix CollisionDrag;
    Fix Mass;
};

/// A monster card at a level, resolved for a battle or a screen. It holds copies of the values: battles read them in
/// every tick, and screens may outlive the configuration.
class MonsterDefinition final : public MonsterTemplate {
public:
    MonsterConfigId Id;
    MonsterType Type {};
    RarityType Rarity {};
    GameLogic::DamageType DamageType {};
    MonsterCategory Category {};
    bool IsPvp = false;

    int Level = 0;
    /// Of the group.
    int Amount = 0;
    int Health = 0;
    Fix Size;
    Ref<MonsterGroupFormation> Formation;
    /// In the order in which they were applied.
    List<Ref<MonsterPropertyConfiguration>> Properties;

    /// The multipliers that the definition was made with. Monsters that it spawns get the same.
    Fix HealthMultiplier;
    Fix SpeedMultiplier;
    Fix SizeMultiplier;

    // Values of the category.

    Fix EnergyShares;
    int HealthEnergyFractions = 0;
    int CastleDamage = 0;
    int StunLockPreventionDurationTicks = 0;

    MonsterDefinition(const MonsterConfiguration& monsterConfig, int level, int amount, Fix healthMultiplier,
        Fix speedMultiplier, Fix sizeMultiplier, bool isPvp, const LogicConfiguration& logicConfig,
        const Ref<MonsterGroupFormation>& formation);

    const HitMultipliers& GetDamageMultipliers(GameLogic::DamageType damageType) const
    {
        return DamageTypeMultipliers[damageType];
    }
    bool IsMaxLevel(const LogicConfiguration& logicConfig) const;

    CardDefinition ToCardDefinition() const { return {Id, Level}; }

    /// The definition of a monster that this one spawns, with the same level and multipliers.
    Ref<MonsterDefinition> DefineMinion(const MonsterConfigId& id, int amount, Fix healthMultiplier,
        const Ref<MonsterGroupFormation>& formation, const LogicConfiguration& logicConfig) const;

    /// A copy with a larger amount and its own formation, for lists that count equal monsters together.
    Ref<MonsterDefinition> WithAddedAmount(int addedAmount) const;

private:
    Ref<MonsterGroupFormation> _ownFormation;
};

} // namespace GameLogic
