/*
 * Computes the weapon amounts and shot timing of a tower for its card level and merge rank. Init
 * derives them from the configured stats and lets the weapon split the fire cycle into loading and
 * shooting. Merge updates the tower and then its weapon. The damage estimate and the weapon
 * amounts for display build on the same stats.
 */
#include "GameLogic/Towers/WeaponSpawningTowerDefinition.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Weapons/WeaponDefinition.h"

namespace GameLogic {

// The base class is built first and takes over logicConfig, so the weapon is created from the
// member LogicConfig instead of the moved parameter. The weapon receives this tower before its
// amounts and ticks are set, so its creation must not read them.
WeaponSpawningTowerDefinition::WeaponSpawningTowerDefinition(const WeaponSpawningTowerConfiguration& towerConfig,
    int level, Ref<LogicConfiguration> logicConfig, int mergeRankIndex)
    : TowerDefinition(towerConfig, level, std::move(logicConfig), mergeRankIndex),
      Config(towerConfig),
      SpawningWeaponDefinition(towerConfig.WeaponConfiguration->CreateDefinition({this, *LogicConfig}))
{
}

// Defined here because the header only declares WeaponDefinition, and the unique_ptr needs the
// complete type to delete it.
WeaponSpawningTowerDefinition::~WeaponSpawningTowerDefinition() = default;

void WeaponSpawningTowerDefinition::Init()
{
    const int moreWeapons = GetIntStatLevelIncrease(StatType::WeaponAmount);
    // 0 stays no limit.
    const auto weapons = [&](const IntMergeRankStat& stat) {
        const int amount = stat.Compute(MergeRankIndex);
        return amount > 0 ? amount + moreWeapons : amount;
    };
    // The increase is added to a number of ticks, so only a negative one makes the tower faster.
    // It is rounded down first: 1.5 adds 1.
    const auto ticks = [&](const IntMergeRankStat& stat, StatType statType) {
        return stat.Compute(MergeRankIndex) + GetIntStatLevelIncrease(statType);
    };
    MaxActiveWeapons = weapons(Config.MaxActiveWeapons);
    MaxLifetimeWeapons = weapons(Config.MaxLifetimeWeapons);
    WeaponsPerShot = weapons(Config.WeaponsPerShot);
    FireRateTicks = ticks(Config.FireRateTicks, StatType::FireRate);
    // Fills LoadingTicks and ShootingTicks, so FireRateTicks has to be computed before.
    SpawningWeaponDefinition->CalculateLoadingAndShootingTicks(FireRateTicks, LoadingTicks, ShootingTicks);
    CooldownTicks = ticks(Config.CooldownTicks, StatType::CooldownTicks);
    WeaponsPerBatchBeforeCooldown
        = ticks(Config.WeaponsPerBatchBeforeCooldown, StatType::WeaponsPerBatchBeforeCooldown);
    TowerDefinition::Init();
}

void WeaponSpawningTowerDefinition::Merge(int additionalRank)
{
    // The tower is merged first, so its loading time still depends on the old rank of the weapon.
    TowerDefinition::Merge(additionalRank);
    SpawningWeaponDefinition->Merge();
}

int WeaponSpawningTowerDefinition::BaseDamage() const
{
    return SpawningWeaponDefinition->BaseDamage();
}

int WeaponSpawningTowerDefinition::BaseSpeed() const
{
    // A weapon without its own damage interval hits once per loading time, which is 0 until Init
    // has run.
    return SpawningWeaponDefinition->DamageIntervalTicks.value_or(LoadingTicks);
}

Fix WeaponSpawningTowerDefinition::DamagePerTickEstimate() const
{
    // Dividing by a Fix keeps the fraction: 5 damage in 20 ticks gives 0.25. BaseSpeed must not be
    // 0.
    return BaseDamage() / Fix::FromInt(BaseSpeed());
}

int WeaponSpawningTowerDefinition::WeaponAmountAtRank(int rank) const
{
    // The first positive stat counts, since 0 means no limit. With 0 active, 0 lifetime and 2 per
    // shot, an increase of 1 gives 3.
    int amount = Config.MaxActiveWeapons.Compute(rank);
    if (amount <= 0)
        amount = Config.MaxLifetimeWeapons.Compute(rank);
    if (amount <= 0)
        amount = Config.WeaponsPerShot.Compute(rank);
    return amount + GetIntStatLevelIncrease(StatType::WeaponAmount);
}

int WeaponSpawningTowerDefinition::WeaponAmountAtMaxRank() const
{
    return WeaponAmountAtRank(LogicConfig->Battle->MaxTowerMergeRank);
}

} // namespace GameLogic
