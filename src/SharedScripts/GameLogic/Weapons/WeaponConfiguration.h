#pragma once

#include "GameLogic/Battle/MergeRankStat.h"
#include "GameLogic/Enums.h"
#include "GameLogic/Ids.h"

#include <memory>

namespace GameLogic {

class LogicConfiguration;
class WeaponDefinition;
class WeaponSpawningTowerConfiguration;
class WeaponSpawningTowerDefinition;

DEFINE_ENUM(WeaponType, ArrowLike, TomatoLike, BottleLike, LightningLike, BoulderLike, BeamLike, SawbladeLike,
    RockPillarLike, HailstormLike, Bee, Teleport, BoomerangLike, DirectionalArrowLike, RockLike, CactusLike,
    AreaOfEffect);

/// The owner of a weapon: a tower, or a spell when there is none.
struct WeaponOwner {
    const WeaponSpawningTowerDefinition* Tower;
    const LogicConfiguration& LogicConfig;
    Fix SpellDamageMultiplier = Fix::One;
};

/// A weapon of a tower or a spell. Each kind has a file of its own.
class WeaponConfiguration {
public:
    WeaponConfigId Id;
    FixMergeRankStat Size;
    GameLogic::DamageType DamageType {};
    /// It can't reach flying monsters.
    bool GroundOnly = false;

    virtual ~WeaponConfiguration() = default;
    virtual WeaponType GetWeaponType() const = 0;
    /// The ticks of its flight to the expected position of its target; none for kinds that do not fly there.
    virtual std::optional<int> GetTicksToTargetPosition() const { return std::nullopt; }
    /// Throws for a kind that needs a target.
    void CheckWithoutTarget() const;

    std::unique_ptr<WeaponDefinition> CreateDefinition(const WeaponOwner& owner) const;

    virtual void Validate(const LogicConfiguration&) const { }
    virtual void ValidateWithWeaponSpawningTower(
        const LogicConfiguration&, const WeaponSpawningTowerConfiguration&) const
    {
    }

    static JsonInfo GetJsonInfo();

protected:
    /// Throws unless the tower loads for some time between two weapons.
    void RequireSlowerTower(const LogicConfiguration& logicConfig, const WeaponSpawningTowerConfiguration& towerConfig,
        const std::string& what, const IntMergeRankStat& ticks) const;
};

/// Base of the configuration of one kind of weapon: it names the kind.
template <WeaponType Type, typename Base = WeaponConfiguration> class WeaponConfigurationOf : public Base {
public:
    WeaponType GetWeaponType() const final { return Type; }
};

/// A weapon that flies for some time to the expected position of its target.
class AbstractCheckTargetInRangeWeaponConfiguration : public WeaponConfiguration {
public:
    int TicksToTargetPosition = 0;

    std::optional<int> GetTicksToTargetPosition() const override { return TicksToTargetPosition; }

    static JsonInfo GetJsonInfo();
};

template <WeaponType Type>
using CheckTargetInRangeWeaponConfigurationOf
    = WeaponConfigurationOf<Type, AbstractCheckTargetInRangeWeaponConfiguration>;

/// The settings of hits that most kinds have.
class WeaponHitConfiguration {
public:
    IntMergeRankStat Damage;
    /// From 0 to 1.
    FixMergeRankStat CriticalHitChance;
    /// Replaces the damage in a critical hit.
    IntMergeRankStat CriticalHitDamage;
    /// None when the hits have no status effect.
    GameLogic::StatusEffectConfigId StatusEffectId;
    Fix PushSpeed;
};

/// The settings of kinds that hit the same monster repeatedly.
class WeaponRepeatedHitConfiguration : public WeaponHitConfiguration {
public:
    /// Ticks between two hits on the same monster.
    int DamageIntervalTicks = 0;
};

} // namespace GameLogic
