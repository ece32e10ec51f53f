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

/// How long a tower shoots.
enum class ShootingDurationType { TowerShootingTicks, WhileActiveWeaponExists };
ENUM_NAMES(ShootingDurationType, TowerShootingTicks, WhileActiveWeaponExists)

/// A weapon resolved for one tower on the battlefield or for one spell. What depends on the card level is set when it
/// is made, what depends on the merge rank whenever the tower is merged. Its tower or battle keeps the configuration
/// alive.
class WeaponDefinition {
public:
    /// None for the weapon of a spell.
    const WeaponSpawningTowerDefinition* const ParentTower;
    const WeaponConfiguration& Config;
    /// Multiplies every hit; 1 for the weapon of a tower.
    const Fix SpellDamageMultiplier;
    Fix Size;
    /// Between two hits on the same monster, or none for a weapon that hits once.
    std::optional<int> DamageIntervalTicks;

    WeaponDefinition(const WeaponDefinition&) = delete;
    virtual ~WeaponDefinition() = default;

    const WeaponConfigId& Id() const { return Config.Id; }
    WeaponType Type() const { return Config.GetWeaponType(); }
    GameLogic::DamageType DamageType() const { return Config.DamageType; }
    bool GroundOnly() const { return Config.GroundOnly; }
    virtual bool ShowCrosshairOnTarget() const { return false; }

    /// Of the main hit.
    virtual int BaseDamage() const = 0;
    /// The damage that the weapon announces to its target.
    virtual int GetMarkingDamage(const MonsterEntity&) const { return 0; }

    // The tower; 0 without one.

    Fix ParentRange() const;
    int ParentShootingTicks() const;

    /// For how long the tower is busy with the weapon; none when it shoots and goes on.
    virtual std::optional<int> GetBusyTicks() const { return std::nullopt; }
    GameLogic::ShootingDurationType ShootingDurationType() const;
    /// Parts the tower's fire rate.
    void CalculateLoadingAndShootingTicks(int fireRateTicks, int& loadingTicks, int& shootingTicks) const;

    // What a tower asks before it spawns the weapon.

    /// Whether the weapon would reach the target after a delay.
    virtual bool CanSpawn(FixVector2 towerPosition, const MonsterEntity& target, int delayTicks) const;
    /// Whether there is room for one more besides those on the field.
    virtual bool CanSpawnSibling(FixVector2 /*towerPosition*/, const BattlefieldConfiguration&) { return true; }
    /// A weapon has left the field.
    virtual void OnDespawn(Suid) { }

    /// The weapon on the battlefield. It still has to be given its target.
    virtual std::unique_ptr<WeaponEntity> CreateWeapon(const WeaponSpawn& spawn) = 0;

    /// Derives what depends on the merge rank. Whoever makes a definition calls it before using it.
    void Init();
    virtual void Merge() { Init(); }

    // What the level and rank of the tower make of the status effects that the weapon leaves.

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

    /// What the card level adds; 0 without a tower.
    Fix GetFixStatLevelIncrease(StatType statType) const;
    int GetIntStatLevelIncrease(StatType statType) const { return Fix::FloorToInt(GetFixStatLevelIncrease(statType)); }

private:
    int MergeRankIndex() const;
    /// 1 without a tower.
    Fix GetDamageLevelMultiplier() const;
};

} // namespace GameLogic
