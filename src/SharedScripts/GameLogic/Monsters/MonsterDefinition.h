#pragma once

#include "GameLogic/Battle/DamageTypeTable.h"
#include "GameLogic/Battle/HitMultipliers.h"
#include "GameLogic/Cards/CardInstance.h"
#include "GameLogic/Monsters/MonsterConfiguration.h"

namespace GameLogic {

class MonsterPropertyConfiguration;

/// How cleverly a monster finds back to its path after a push.
enum class PathingType { Dumb, Normal, Smart };
ENUM_NAMES(PathingType, Dumb, Normal, Smart)

/// What the properties of a monster can change from the beginning.
class MonsterTemplate {
public:
    /// The status effects of hits of these types don't take.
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

/// A monster card at a level, resolved for a battle or a screen. It holds its numbers itself: battles read them in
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

    /// What the definition was made with. Whoever it calls into the battle is multiplied alike.
    Fix HealthMultiplier;
    Fix SpeedMultiplier;
    Fix SizeMultiplier;

    // What the category says.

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

    /// A monster that this one calls into the battle. It has the same level and multipliers.
    Ref<MonsterDefinition> DefineMinion(const MonsterConfigId& id, int amount, Fix healthMultiplier,
        const Ref<MonsterGroupFormation>& formation, const LogicConfiguration& logicConfig) const;

    /// The same monster in its own formation, for lists that count equal monsters together.
    Ref<MonsterDefinition> WithAddedAmount(int addedAmount) const;

private:
    Ref<MonsterGroupFormation> _ownFormation;
};

} // namespace GameLogic
