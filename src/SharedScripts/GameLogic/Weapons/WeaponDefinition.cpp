/*
 * Computes the values of a weapon from its configuration, the merge rank and card level of its
 * tower, or neutral values when a spell owns it. After construction, Init sets the size and lets
 * the derived kind refresh the rest; a merge runs it again. Rank and level are read from the tower
 * at each call, so the tower must have its new rank before Merge is called. The status effect
 * getters all go through the same two stat functions as the other values.
 */
#include "GameLogic/Weapons/WeaponDefinition.h"

#include "GameLogic/Battle/Simulation/MonsterEntity.h"
#include "GameLogic/Towers/WeaponSpawningTowerDefinition.h"
#include "GameLogic/Weapons/WeaponHelper.h"

namespace GameLogic {

// Keeps a reference to the configuration and a pointer to the tower, so both must outlive this
// object. LogicConfig is not kept; a derived kind that needs it has to take it from the owner
// itself.
WeaponDefinition::WeaponDefinition(const WeaponConfiguration& config, const WeaponOwner& owner)
    : ParentTower(owner.Tower), Config(config), SpellDamageMultiplier(owner.SpellDamageMultiplier)
{
}

void WeaponDefinition::Init()
{
    // Set before RefreshValues, so that derived kinds can already use the new size there.
    Size = GetFixMergeRankStatValue(Config.Size, StatType::Size);
    RefreshValues();
}

ShootingDurationType WeaponDefinition::ShootingDurationType() const
{
    using enum GameLogic::ShootingDurationType;
    // Tests whether there is a value, so busy ticks of 0 also select WhileActiveWeaponExists.
    return GetBusyTicks() ? WhileActiveWeaponExists : TowerShootingTicks;
}

void WeaponDefinition::CalculateLoadingAndShootingTicks(int fireRateTicks, int& loadingTicks, int& shootingTicks) const
{
    // Without busy ticks the odd tick goes to shooting: 25 ticks give 13 for shooting and 12 for
    // loading. With 10 busy ticks the same tower loads for 15. Both parts always add up to the
    // fire rate.
    const int half = Fix::FloorToInt(Fix::FromInt(fireRateTicks) / 2);
    shootingTicks = GetBusyTicks().value_or(fireRateTicks - half);
    loadingTicks = fireRateTicks - shootingTicks;
}

bool WeaponDefinition::CanSpawn(FixVector2 towerPosition, const MonsterEntity& target, int delayTicks) const
{
    const std::optional<int> ticksToTargetPosition = Config.GetTicksToTargetPosition();
    if (!ticksToTargetPosition)
        return true;
    // Looks ahead by the wait and the flight together: a delay of 5 and a flight of 20 ask for the
    // position in 25 ticks. A negative delay counts as 0. The collider radius extends the range,
    // so reaching the monster's edge is enough.
    const FixVector2 position = target.EstimatedFuturePosition(std::max(0, delayTicks) + *ticksToTargetPosition);
    return !WeaponHelper::MaxTravelDistanceExceeded(towerPosition, position, ParentRange() + target.ColliderRadius);
}

Fix WeaponDefinition::ParentRange() const
{
    return ParentTower ? ParentTower->Range : Fix::Zero;
}

int WeaponDefinition::ParentShootingTicks() const
{
    return ParentTower ? ParentTower->ShootingTicks : 0;
}

int WeaponDefinition::MergeRankIndex() const
{
    return ParentTower ? ParentTower->MergeRankIndex : 0;
}

Fix WeaponDefinition::GetFixStatLevelIncrease(StatType statType) const
{
    return ParentTower ? ParentTower->GetFixStatLevelIncrease(statType) : Fix::Zero;
}

Fix WeaponDefinition::GetDamageLevelMultiplier() const
{
    // For damage the tower's value is the whole factor, not an addition to 1. Hence 1 without a
    // tower, as 0 would wipe out the damage of spells.
    return ParentTower ? ParentTower->GetFixStatLevelIncrease(StatType::Damage) : Fix::One;
}

int WeaponDefinition::GetIntMergeRankStatValue(const IntMergeRankStat& stat, StatType statType) const
{
    const int value = stat.Compute(MergeRankIndex());
    // Rounds down after multiplying: 15 damage at a factor of 1.5 gives 22. For other stats the
    // increase itself is rounded down and then added, so 10 with an increase of 2.7 gives 12.
    if (statType == StatType::Damage)
        return Fix::FloorToInt(value * GetDamageLevelMultiplier());
    return value + GetIntStatLevelIncrease(statType);
}

Fix WeaponDefinition::GetFixMergeRankStatValue(const FixMergeRankStat& stat, StatType statType) const
{
    return stat.Compute(MergeRankIndex()) + GetFixStatLevelIncrease(statType);
}

int WeaponDefinition::GetStatusEffectDamageOverTimeStatLevelIncrease(const IntMergeRankStat& damage) const
{
    // Despite the name, this returns the full value and not just the increase, as do the three
    // getters below. DamageOverTime is not Damage, so the level adds to it instead of multiplying.
    return GetIntMergeRankStatValue(damage, StatType::DamageOverTime);
}

int WeaponDefinition::GetStatusEffectDurationStatLevelIncrease(const IntMergeRankStat& durationTicks) const
{
    return GetIntMergeRankStatValue(durationTicks, StatType::StatusDuration);
}

Fix WeaponDefinition::GetStatusEffectSlowEffectStatLevelIncrease(const FixMergeRankStat& percentageEffect) const
{
    return GetFixMergeRankStatValue(percentageEffect, StatType::SlowEffect);
}

Fix WeaponDefinition::GetStatusEffectPushStatLevelIncrease(const FixMergeRankStat& pushSpeed) const
{
    return GetFixMergeRankStatValue(pushSpeed, StatType::Push);
}

} // namespace GameLogic
