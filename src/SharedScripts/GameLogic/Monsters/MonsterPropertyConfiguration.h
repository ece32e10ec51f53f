#pragma once

#include "GameLogic/Enums.h"
#include "GameLogic/Levels/MonsterWaveConfiguration.h"

namespace GameLogic {

DEFINE_ENUM(MonsterPropertyType, SpeedMultiplier, PushbackMultiplier, DirectDamageMultiplier, StatusEffectImmunity,
    Flying, Smart, Mass, DamageTypeMultiplier, Ghost, Splitting, Spawning, Teleport, Healer, Resurrection, Bomber);

class IEntitySimulation;
class MonsterEntity;
class MonsterTemplate;

/// A special trait of a monster.
class MonsterPropertyConfiguration {
public:
    MonsterPropertyConfigId Id;

    virtual ~MonsterPropertyConfiguration() = default;
    virtual MonsterPropertyType GetMonsterPropertyType() const = 0;

    /// Changes the monster from the beginning. Some properties only act during the battle.
    virtual void ApplyToTemplate(MonsterTemplate&) const { }
    /// Starts to act on a new monster in a battle.
    virtual void ApplyToEntity(MonsterEntity&, IEntitySimulation&) const { }

    static JsonInfo GetJsonInfo();
};

/// Base of a property class, with its type.
template <MonsterPropertyType Type> class MonsterPropertyConfigurationOf : public MonsterPropertyConfiguration {
public:
    MonsterPropertyType GetMonsterPropertyType() const final { return Type; }
};

// Properties that change the monster from the beginning.

class SpeedMultiplierMonsterPropertyConfiguration final
    : public MonsterPropertyConfigurationOf<MonsterPropertyType::SpeedMultiplier> {
public:
    Fix SpeedMultiplier;

    void ApplyToTemplate(MonsterTemplate& monster) const override;

    static JsonInfo GetJsonInfo();
};

class PushbackMultiplierMonsterPropertyConfiguration final
    : public MonsterPropertyConfigurationOf<MonsterPropertyType::PushbackMultiplier> {
public:
    /// Replaces the value of the category.
    Fix PushbackMultiplier;

    void ApplyToTemplate(MonsterTemplate& monster) const override;

    static JsonInfo GetJsonInfo();
};

class DirectDamageMultiplierMonsterPropertyConfiguration final
    : public MonsterPropertyConfigurationOf<MonsterPropertyType::DirectDamageMultiplier> {
public:
    Fix DirectDamageMultiplier;

    void ApplyToTemplate(MonsterTemplate& monster) const override;

    static JsonInfo GetJsonInfo();
};

class StatusEffectImmunityMonsterPropertyConfiguration final
    : public MonsterPropertyConfigurationOf<MonsterPropertyType::StatusEffectImmunity> {
public:
    /// The damage type whose status effects have no effect.
    DamageType StatusEffectTypeResistance {};

    void ApplyToTemplate(MonsterTemplate& monster) const override;

    static JsonInfo GetJsonInfo();
};

class FlyingMonsterPropertyConfiguration final : public MonsterPropertyConfigurationOf<MonsterPropertyType::Flying> {
public:
    void ApplyToTemplate(MonsterTemplate& monster) const override;

    static JsonInfo GetJsonInfo();
};

class SmartMonsterPropertyConfiguration final : public MonsterPropertyConfigurationOf<MonsterPropertyType::Smart> {
public:
    void ApplyToTemplate(MonsterTemplate& monster) const override;

    static JsonInfo GetJsonInfo();
};

class MassMonsterPropertyConfiguration final : public MonsterPropertyConfigurationOf<MonsterPropertyType::Mass> {
public:
    // Both replace the values of the category.
    Fix Mass;
    Fix Drag;

    void ApplyToTemplate(MonsterTemplate& monster) const override;

    static JsonInfo GetJsonInfo();
};

class DamageTypeMultiplierPropertyConfiguration final
    : public MonsterPropertyConfigurationOf<MonsterPropertyType::DamageTypeMultiplier> {
public:
    GameLogic::DamageType DamageType {};
    Fix DamageMultiplier;
    Fix PushbackMultiplier;

    void ApplyToTemplate(MonsterTemplate& monster) const override;

    static JsonInfo GetJsonInfo();
};

// Properties that act during the battle.

/// Can't be targeted during some time, again and again.
class GhostMonsterPropertyConfiguration final : public MonsterPropertyConfigurationOf<MonsterPropertyType::Ghost> {
public:
    int ImmunityPeriodTicks = 0;
    int VulnerabilityPeriodTicks = 0;
    /// Has no effect: every ghost starts vulnerable.
    bool StartImmune = false;

    void ApplyToEntity(MonsterEntity& entity, IEntitySimulation& entitySimulation) const override;

    static JsonInfo GetJsonInfo();
};

/// Leaves smaller monsters behind when it dies.
class SplittingMonsterPropertyConfiguration final
    : public MonsterPropertyConfigurationOf<MonsterPropertyType::Splitting> {
public:
    MonsterConfigId SpawningMonster;
    int Amount = 0;
    Ref<MonsterGroupFormation> Formation;

    void ApplyToEntity(MonsterEntity& entity, IEntitySimulation& entitySimulation) const override;

    static JsonInfo GetJsonInfo();
};

/// Monsters that a spawning monster spawns at intervals or once its health is low enough.
class SpawningPhaseConfiguration {
public:
    int TimeTicks = 0;
    /// 0 for any health.
    Fix HealthPercentage;
    /// Ticks between two spawnings; 0 spawns once, at once.
    int IntervalTicks = 0;
    List<MonsterGroupConfiguration> Groups;

    static JsonInfo GetJsonInfo();
};

/// Stops from time to time to spawn other monsters.
class SpawningMonsterPropertyConfiguration final
    : public MonsterPropertyConfigurationOf<MonsterPropertyType::Spawning> {
public:
    List<SpawningPhaseConfiguration> Phases;
    int MinSpawnDurationTicks = 0;

    void ApplyToEntity(MonsterEntity& entity, IEntitySimulation& entitySimulation) const override;

    static JsonInfo GetJsonInfo();
};

/// Jumps forward on its path when it appears.
class TeleportMonsterPropertyConfiguration final
    : public MonsterPropertyConfigurationOf<MonsterPropertyType::Teleport> {
public:
    Fix MinDistance;
    Fix MaxDistance;

    bool HasRandomRange() const { return MinDistance != MaxDistance; }
    void ApplyToEntity(MonsterEntity& entity, IEntitySimulation& entitySimulation) const override;

    static JsonInfo GetJsonInfo();
};

/// Heals the monsters around it in intervals.
class HealerMonsterPropertyConfiguration final : public MonsterPropertyConfigurationOf<MonsterPropertyType::Healer> {
public:
    int IntervalTicks = 0;
    Fix Range;
    int HealingAmount = 0;

    void ApplyToEntity(MonsterEntity& entity, IEntitySimulation& entitySimulation) const override;

    static JsonInfo GetJsonInfo();
};

/// May be resurrected after its death.
class ResurrectionMonsterPropertyConfiguration final
    : public MonsterPropertyConfigurationOf<MonsterPropertyType::Resurrection> {
public:
    /// The part of its maximum health that it has afterwards.
    Fix HealthMultiplier;
    Fix Chance;
    int MaxAmount = 0;
    int DurationTicks = 0;

    void ApplyToEntity(MonsterEntity& entity, IEntitySimulation& entitySimulation) const override;

    static JsonInfo GetJsonInfo();
};

/// Explodes after some time.
class BomberMonsterPropertyConfiguration final : public MonsterPropertyConfigurationOf<MonsterPropertyType::Bomber> {
public:
    int LifetimeTicks = 0;

    void ApplyToEntity(MonsterEntity& entity, IEntitySimulation& entitySimulation) const override;

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
