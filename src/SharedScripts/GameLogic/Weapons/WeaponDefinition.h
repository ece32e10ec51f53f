#pragma once

#include "GameLogic/Weapons/WeaponConfiguration.h"
#include "Support/FixVector2.h"
#include "Support/Suid.h"

namespace GameLogic {

class BattlefieldConfiguration;
class MonsterEntity;
class WeaponEntity;
class WeaponSpawningTowerDefinition;
struct WeaponSpawn;

/// How long a tower is shooting.
DEFINE_ENUM(ShootingDurationType, TowerShootingTicks, WhileActiveWeaponExists);

/// A weapon resolved for one tower on the battlefield or for one spell. Values that depend on the card level are set at
/// its creation, those that depend on the merge rank also at each merge. Its tower or battle keeps the configuration
/// alive.
class WeaponDefinition {
public:
    /// None for the weapon of a spell.
    const WeaponSpawningTowerDefinition* const ParentTower;
    const WeaponConfiguration& Config;
    /// Multiplies every hit; 1 for the weapon of a tower.
    const Fix SpellDamageMultiplier;
    Fix Size;
    /// Ticks between two hits on the same monster; none for a weapon that hits once.
    std::optional<int> DamageIntervalTicks;

    WeaponDefinition(const WeaponDefinition&) = delete;
    virtual ~WeaponDefinition() = default;

    const WeaponConfigId& Id() const { return Config.Id; }
    WeaponType Type() const { return Config.GetWeaponType(); }
    GameLogic::DamageType DamageType() const { return Config.DamageType; }
    bool GroundOnly() const { return Config.GroundOnly; }
    virtual bool ShowCrosshairOnTarget() const { return false; }

    /// The damage of the main hit.
    virtual int BaseDamage() const = 0;
    /// The damage with which the weapon marks its target.
    virtual int GetMarkingDamage(const MonsterEntity&) const { return 0; }

    // Values of the tower; 0 without one.

    Fix ParentRange() const;
    int ParentShootingTicks() const;

    /// How long the weapon keeps the tower busy; none when the tower goes on at once.
    virtual std::optional<int> GetBusyTicks() const { return std::nullopt; }
    GameLogic::ShootingDurationType ShootingDurationType() const;
    /// Splits the tower's fire rate.
    void CalculateLoadingAndShootingTicks(int fireRateTicks, int& loadingTicks, int& shootingTicks) const;

    // Checks of a tower before it launches the weapon.

    /// Whether the weapon would reach the target after that many ticks.
    virtual bool CanSpawn(FixVector2 towerPosition, const MonsterEntity& target, int delayTicks) const;
    /// Whether there is room for one more weapon.
    virtual bool CanSpawnSibling(FixVector2 /*towerPosition*/, const BattlefieldConfiguration&) { return true; }
    /// Called when a weapon has left the field.
    virtual void OnDespawn(Suid) { }

    /// Creates the weapon on the battlefield. Its Init gets the target.
    virtual std::unique_ptr<WeaponEntity> CreateWeapon(const WeaponSpawn& spawn) = 0;

    /// Computes everything that depends on the merge rank. Must be called after the creation.
    void Init();
    virtual void Merge() { Init(); }

    // The duration and strength of the status effects at the level and rank of the tower.

    int GetStatusEffectDamageOverTimeStatLevelIncrease(const IntMergeRankStat& damage) const;
    int GetStatusEffectDurationStatLevelIncrease(const IntMergeRankStat& durationTicks) const;
    Fix GetStatusEffectSlowEffectStatLevelIncrease(const FixMergeRankStat& percentageEffect) const;
    Fix GetStatusEffectPushStatLevelIncrease(const FixMergeRankStat& pushSpeed) const;

protected:
    WeaponDefinition(const WeaponConfiguration& config, const WeaponOwner& owner);

    virtual void RefreshValues() = 0;

    // A stat at the tower's merge rank and card level. The level multiplies damage and adds to everything else.

    int GetIntMergeRankStatValue(const IntMergeRankStat& stat, StatType statType) const;
    Fix GetFixMergeRankStatValue(const FixMergeRankStat& stat, StatType statType) const;

    /// The increase by the card level; 0 without a tower.
    Fix GetFixStatLevelIncrease(StatType statType) const;
    int GetIntStatLevelIncrease(StatType statType) const { return Fix::FloorToInt(GetFixStatLevelIncrease(statType)); }

private:
    int MergeRankIndex() const;
    /// 1 without a tower.
    Fix GetDamageLevelMultiplier() const;
};

} // namespace GameLogic
