#pragma once

#include "GameLogic/Enums.h"
#include "GameLogic/Levels/MonsterWaveConfiguration.h"

namespace GameLogic {

enum class MonsterPropertyType {
    SpeedMultiplier,
    PushbackMultiplier,
    DirectDamageMultiplier,
    StatusEffectImmunity,
    Flying,
    Smart,
    Mass,
    DamageTypeMultiplier,
    Ghost,
    Splitting,
    Spawning,
    Teleport,
    Healer,
    Resurrection,
    Bomber,
};
ENUM_NAMES(MonsterPropertyType, SpeedMultiplier, PushbackMultiplier, DirectDamageMultiplier, StatusEffectImmunity,
    Flying, Smart, Mass, DamageTypeMultiplier, Ghost, Splitting, Spawning, Teleport, Healer, Resurrection, Bomber)

class IEntitySimulation;
class MonsterEntity;
class MonsterTemplate;

/// A special trait of a monster.
class MonsterPropertyConfiguration {
public:
    MonsterPropertyConfigId Id;

    virtual ~MonsterPropertyConfiguration() = default;
    virtual MonsterPropertyType GetMonsterPropertyType() const = 0;

    /// Changes what the monster is like from the beginning. Some properties only act during the battle.
    virtual void ApplyToTemplate(MonsterTemplate&) const { }
    /// Begins to act on a monster that has just appeared.
    virtual void ApplyToEntity(MonsterEntity&, IEntitySimulation&) const { }

    static const JsonInfo& GetJsonInfo();
};

/// Gives a property class the type that it stands for.
template <MonsterPropertyType Type> class MonsterPropertyConfigurationOf : public MonsterPropertyConfiguration {
public:
    MonsterPropertyType GetMonsterPropertyType() const final { return Type; }
};

// Traits that hold for every monster of the card, from the beginning.

class SpeedMultiplierMonsterPropertyConfiguration final
    : public MonsterPropertyConfigurationOf<MonsterPropertyType::SpeedMultiplier> {
public:
    Fix SpeedMultiplier;

    void ApplyToTemplate(MonsterTemplate& monster) const override;

    static const JsonInfo& GetJsonInfo();
};

class PushbackMultiplierMonsterPropertyConfiguration final
    : public MonsterPropertyConfigurationOf<MonsterPropertyType::PushbackMultiplier> {
public:
    /// Replaces that of the category.
    Fix PushbackMultiplier;

    void ApplyToTemplate(MonsterTemplate& monster) const override;

    static const JsonInfo& GetJsonInfo();
};

class DirectDamageMultiplierMonsterPropertyConfiguration final
    : public MonsterPropertyConfigurationOf<MonsterPropertyType::DirectDamageMultiplier> {
public:
    Fix DirectDamageMultiplier;

    void ApplyToTemplate(MonsterTemplate& monster) const override;

    static const JsonInfo& GetJsonInfo();
};

class StatusEffectImmunityMonsterPropertyConfiguration final
    : public MonsterPropertyConfigurationOf<MonsterPropertyType::StatusEffectImmunity> {
public:
    /// The status effects of hits of this type don't take.
    DamageType StatusEffectTypeResistance {};

    void ApplyToTemplate(MonsterTemplate& monster) const override;

    static const JsonInfo& GetJsonInfo();
};

class FlyingMonsterPropertyConfiguration final : public MonsterPropertyConfigurationOf<MonsterPropertyType::Flying> {
public:
    void ApplyToTemplate(MonsterTemplate& monster) const override;

    static const JsonInfo& GetJsonInfo();
};

class SmartMonsterPropertyConfiguration final : public MonsterPropertyConfigurationOf<MonsterPropertyType::Smart> {
public:
    void ApplyToTemplate(MonsterTemplate& monster) const override;

    static const JsonInfo& GetJsonInfo();
};

class MassMonsterPropertyConfiguration final : public MonsterPropertyConfigurationOf<MonsterPropertyType::Mass> {
public:
    // Both replace those of the category.
    Fix Mass;
    Fix Drag;

    void ApplyToTemplate(MonsterTemplate& monster) const override;

    static const JsonInfo& GetJsonInfo();
};

class DamageTypeMultiplierPropertyConfiguration final
    : public MonsterPropertyConfigurationOf<MonsterPropertyType::DamageTypeMultiplier> {
public:
    GameLogic::DamageType DamageType {};
    Fix DamageMultiplier;
    Fix PushbackMultiplier;

    void ApplyToTemplate(MonsterTemplate& monster) const override;

    static const JsonInfo& GetJsonInfo();
};

// Traits that act during the battle.

/// Can't be targeted for a while, again and again.
class GhostMonsterPropertyConfiguration final : public MonsterPropertyConfigurationOf<MonsterPropertyType::Ghost> {
public:
    int ImmunityPeriodTicks = 0;
    int VulnerabilityPeriodTicks = 0;
    /// Changes nothing: every ghost begins vulnerable.
    bool StartImmune = false;

    void ApplyToEntity(MonsterEntity& entity, IEntitySimulation& entitySimulation) const override;

    static const JsonInfo& GetJsonInfo();
};

/// Leaves smaller monsters behind when it dies.
class SplittingMonsterPropertyConfiguration final
    : public MonsterPropertyConfigurationOf<MonsterPropertyType::Splitting> {
public:
    MonsterConfigId SpawningMonster;
    int Amount = 0;
    Ref<MonsterGroupFormation> Formation;

    void ApplyToEntity(MonsterEntity& entity, IEntitySimulation& entitySimulation) const override;

    static const JsonInfo& GetJsonInfo();
};

/// Monsters that a spawning monster calls at a time or when its health has fallen so far.
class SpawningPhaseConfiguration {
public:
    int TimeTicks = 0;
    /// 0: whatever the health.
    Fix HealthPercentage;
    /// Between two spawnings; 0 is once, at once.
    int IntervalTicks = 0;
    List<MonsterGroupConfiguration> Groups;

    static const JsonInfo& GetJsonInfo();
};

/// Stops now and then to call other monsters.
class SpawningMonsterPropertyConfiguration final
    : public MonsterPropertyConfigurationOf<MonsterPropertyType::Spawning> {
public:
    List<SpawningPhaseConfiguration> Phases;
    int MinSpawnDurationTicks = 0;

    void ApplyToEntity(MonsterEntity& entity, IEntitySimulation& entitySimulation) const override;

    static const JsonInfo& GetJsonInfo();
};

/// Jumps forward along its path when it appears.
class TeleportMonsterPropertyConfiguration final
    : public MonsterPropertyConfigurationOf<MonsterPropertyType::Teleport> {
public:
    Fix MinDistance;
    Fix MaxDistance;

    bool HasRandomRange() const { return MinDistance != MaxDistance; }
    void ApplyToEntity(MonsterEntity& entity, IEntitySimulation& entitySimulation) const override;

    static const JsonInfo& GetJsonInfo();
};

/// Heals the monsters around it.
class HealerMonsterPropertyConfiguration final : public MonsterPropertyConfigurationOf<MonsterPropertyType::Healer> {
public:
    int IntervalTicks = 0;
    Fix Range;
    int HealingAmount = 0;

    void ApplyToEntity(MonsterEntity& entity, IEntitySimulation& entitySimulation) const override;

    static const JsonInfo& GetJsonInfo();
};

/// May come back from death.
class ResurrectionMonsterPropertyConfiguration final
    : public MonsterPropertyConfigurationOf<MonsterPropertyType::Resurrection> {
public:
    /// The part of its health that it comes back with.
    Fix HealthMultiplier;
    Fix Chance;
    int MaxAmount = 0;
    int DurationTicks = 0;

    void ApplyToEntity(MonsterEntity& entity, IEntitySimulation& entitySimulation) const override;

    static const JsonInfo& GetJsonInfo();
};

/// Explodes after a while.
class BomberMonsterPropertyConfiguration final : public MonsterPropertyConfigurationOf<MonsterPropertyType::Bomber> {
public:
    int LifetimeTicks = 0;

    void ApplyToEntity(MonsterEntity& entity, IEntitySimulation& entitySimulation) const override;

    static const JsonInfo& GetJsonInfo();
};

} // namespace GameLogic
