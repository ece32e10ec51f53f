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

enum class WeaponType {
    ArrowLike,
    TomatoLike,
    BottleLike,
    LightningLike,
    BoulderLike,
    BeamLike,
    SawbladeLike,
    RockPillarLike,
    HailstormLike,
    Bee,
    Teleport,
    BoomerangLike,
    DirectionalArrowLike,
    RockLike,
    CactusLike,
    AreaOfEffect,
};
ENUM_NAMES(WeaponType, ArrowLike, TomatoLike, BottleLike, LightningLike, BoulderLike, BeamLike, SawbladeLike,
    RockPillarLike, HailstormLike, Bee, Teleport, BoomerangLike, DirectionalArrowLike, RockLike, CactusLike,
    AreaOfEffect)

/// Whose weapon it is: that of a tower, or without one that of a spell.
struct WeaponOwner {
    const WeaponSpawningTowerDefinition* Tower;
    const LogicConfiguration& LogicConfig;
    Fix SpellDamageMultiplier = Fix::One;
};

/// What a tower or a spell puts onto the battlefield. Each kind has a file of its own.
class WeaponConfiguration {
public:
    WeaponConfigId Id;
    FixMergeRankStat Size;
    GameLogic::DamageType DamageType {};
    /// Flying monsters are out of its reach.
    bool GroundOnly = false;

    virtual ~WeaponConfiguration() = default;
    virtual WeaponType GetWeaponType() const = 0;
    /// How long the weapon flies to where its target will be by then; none for one that doesn't.
    virtual std::optional<int> GetTicksToTargetPosition() const { return std::nullopt; }
    /// Fails for a kind that can't do without a target.
    void CheckWithoutTarget() const;

    std::unique_ptr<WeaponDefinition> CreateDefinition(const WeaponOwner& owner) const;

    virtual void Validate(const LogicConfiguration&) const { }
    virtual void ValidateWithWeaponSpawningTower(
        const LogicConfiguration&, const WeaponSpawningTowerConfiguration&) const
    {
    }

    static const JsonInfo& GetJsonInfo();

protected:
    /// A tower must be loading for a while between two of its weapons.
    void RequireSlowerTower(const LogicConfiguration& logicConfig, const WeaponSpawningTowerConfiguration& towerConfig,
        const std::string& what, const IntMergeRankStat& ticks) const;
};

/// Gives the class of a kind the type that it stands for.
template <WeaponType Type, typename Base = WeaponConfiguration> class WeaponConfigurationOf : public Base {
public:
    WeaponType GetWeaponType() const final { return Type; }
};

/// A weapon that is on its way for a while, to where its target will be by then.
class AbstractCheckTargetInRangeWeaponConfiguration : public WeaponConfiguration {
public:
    int TicksToTargetPosition = 0;

    std::optional<int> GetTicksToTargetPosition() const override { return TicksToTargetPosition; }

    static const JsonInfo& GetJsonInfo();
};

template <WeaponType Type>
using CheckTargetInRangeWeaponConfigurationOf
    = WeaponConfigurationOf<Type, AbstractCheckTargetInRangeWeaponConfiguration>;

/// What most kinds say of their hits.
class WeaponHitConfiguration {
public:
    IntMergeRankStat Damage;
    /// From 0 to 1.
    FixMergeRankStat CriticalHitChance;
    /// Takes the place of the damage.
    IntMergeRankStat CriticalHitDamage;
    /// None: the hits leave nothing behind.
    GameLogic::StatusEffectConfigId StatusEffectId;
    Fix PushSpeed;
};

/// What kinds say that hit the same monster again and again.
class WeaponRepeatedHitConfiguration : public WeaponHitConfiguration {
public:
    /// Ticks between two hits on the same monster.
    int DamageIntervalTicks = 0;
};

} // namespace GameLogic
