/*
 * Builds the hits of weapons that do damage themselves. Status effect and push speed are set once
 * in the constructor, while the refresh makes the damage data and a round collider from the
 * current stats. Derived definitions extend the refresh and use the other helpers to make weaker
 * or special hits.
 */
#include "GameLogic/Weapons/HittingWeaponDefinition.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/Simulation/MonsterEntity.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/StatusEffects/StatusEffectConfiguration.h"
#include "Support/GLH.h"

namespace GameLogic {

HittingWeaponDefinition::HittingWeaponDefinition(const WeaponConfiguration& config, const WeaponHitConfiguration& hits,
    const WeaponOwner& owner, GameLogic::PushType pushType)
    : WeaponDefinition(config, owner),
      StatusEffect(GLH::ResolveOptional(hits.StatusEffectId, owner.LogicConfig.Battle->StatusEffects).Get()),
      PushSpeed(hits.PushSpeed + GetFixStatLevelIncrease(StatType::Push)),
      _hits(hits),
      _pushType(pushType)
{
}

void HittingWeaponDefinition::RefreshValues()
{
    DamageData = MakeHit(_hits.Damage, _hits.CriticalHitChance, _hits.CriticalHitDamage);
    // The size is a diameter, so a size of 3 gives a radius of 1.5.
    Collider = CircleColliderConfiguration(true, Size / 2);
}

int HittingWeaponDefinition::GetMarkingDamage(const MonsterEntity& target) const
{
    // Needed only for the call. The modifiers are dropped and just the amount is returned.
    HitModifiers modifiers;
    return target.CalculateDamage(HitSourceType::Direct, DamageData, false, modifiers);
}

HitData HittingWeaponDefinition::MakeHit(const IntMergeRankStat& damage, const FixMergeRankStat& criticalHitChance,
    const IntMergeRankStat& criticalHitDamage) const
{
    // The stats are read at the time of the call, so a hit made earlier does not follow later
    // changes. It points back to this definition, which has to stay alive while that pointer is
    // used.
    return {.BaseAmount = GetIntMergeRankStatValue(damage, StatType::Damage),
        .DamageType = DamageType(),
        .HitIntervalTicks = DamageIntervalTicks.value_or(0),
        .StatusEffect = StatusEffect,
        .PushType = _pushType,
        .PushSpeed = PushSpeed,
        .SourceWeapon = this,
        .CriticalHitAmount = GetIntMergeRankStatValue(criticalHitDamage, StatType::CriticalHitDamage),
        .CriticalHitChance = GetFixMergeRankStatValue(criticalHitChance, StatType::CriticalHitChance)};
}

std::optional<HitData> HittingWeaponDefinition::MakeMinimumHit(Fix damageReduction) const
{
    if (damageReduction <= Fix::Zero)
        return std::nullopt;
    // A copy of the current damage data, which must be up to date. Critical hit chance, status
    // effect and push stay the same.
    HitData hit = DamageData;
    // With 50 damage and a reduction of 0.3 this gives 35.
    hit.BaseAmount = Fix::RoundToInt(hit.BaseAmount * (1 - damageReduction));
    hit.CriticalHitAmount = Fix::RoundToInt(hit.CriticalHitAmount * (1 - damageReduction));
    return hit;
}

HitData HittingWeaponDefinition::MakeStatusEffectHit() const
{
    // Damage, critical hit and push are not set and keep the defaults of the hit data.
    return {.DamageType = DamageType(),
        .HitIntervalTicks = DamageIntervalTicks.value_or(0),
        .StatusEffect = StatusEffect,
        .SourceWeapon = this};
}

std::optional<CircleColliderConfiguration> HittingWeaponDefinition::MakeSplashCollider(Fix radius)
{
    // A radius of zero or less means that there is no splash.
    return radius > Fix::Zero ? std::optional(CircleColliderConfiguration(true, radius)) : std::nullopt;
}

} // namespace GameLogic
