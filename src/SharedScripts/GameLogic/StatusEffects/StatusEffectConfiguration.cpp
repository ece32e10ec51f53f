/*
 * Turns the configured parts of a status effect into the instances that run on a monster.
 * StatusEffectRegistry calls CreateInstance for an attribute when a hit applies it. The base
 * version fills in the source and the time span, and each override calls it first and then adds
 * the strength of its own type. Values are computed at that moment from the weapon, or from the
 * base stats without one, and stored in the instance. The JSON descriptions at the end follow the
 * same class hierarchy.
 */
#include "GameLogic/StatusEffects/StatusEffectConfiguration.h"

#include "GameLogic/Weapons/WeaponDefinition.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

// An attribute without a duration gives 0, so unless it is persistent it ends on the tick on which
// it starts.
int StatusEffectAttributeConfiguration::GetDurationTicks(const WeaponDefinition* weaponDefinition) const
{
    if (!DurationTicks)
        return 0;
    return weaponDefinition ? weaponDefinition->GetStatusEffectDurationStatLevelIncrease(*DurationTicks)
                            : DurationTicks->BaseValue();
}

// The instance stores plain pointers to the source and the status effect, so both must outlive it.
// The source's id is stored as well, because RemoveInstances finds the instances of a source by
// it.
StatusEffectAttributeInstance StatusEffectAttributeConfiguration::CreateInstance(IHitSource& source,
    const StatusEffectConfiguration& parentStatusEffect, const WeaponDefinition* parentWeapon, int firstTick) const
{
    StatusEffectAttributeInstance instance;
    instance.ParentStatusEffect = &parentStatusEffect;
    instance.Source = &source;
    instance.SourceSuid = source.GetHitSourceSuid();
    instance.FirstTick = firstTick;
    // A duration of 30 from tick 100 ends at tick 130. For a persistent attribute the duration is
    // not read.
    instance.LastTick = Persistent ? 0 : firstTick + GetDurationTicks(parentWeapon);
    return instance;
}

Fix SlowStatusEffectAttributeConfiguration::GetPercentageEffect(const WeaponDefinition* weaponDefinition) const
{
    return weaponDefinition ? weaponDefinition->GetStatusEffectSlowEffectStatLevelIncrease(PercentageEffect)
                            : PercentageEffect.BaseValue();
}

// Leaves HitInterval at 0, which makes HitsIn return false on every tick: a slow acts only through
// its percentage.
StatusEffectAttributeInstance SlowStatusEffectAttributeConfiguration::CreateInstance(IHitSource& source,
    const StatusEffectConfiguration& parentStatusEffect, const WeaponDefinition* parentWeapon, int firstTick) const
{
    StatusEffectAttributeInstance instance
        = StatusEffectAttributeConfiguration::CreateInstance(source, parentStatusEffect, parentWeapon, firstTick);
    instance.PercentageEffect = GetPercentageEffect(parentWeapon);
    return instance;
}

// Used without a weapon: the merge rank stat gives its base value, and the inherited part comes
// from the source. Base damage 5 with 0.25 of a source's 30 gives 5 + 7 = 12, as the fraction is
// rounded down.
int DamageOverTimeStatusEffectAttributeConfiguration::GetDamage(const IHitSource& source) const
{
    return Damage.BaseValue() + Fix::FloorToInt(InheritedDamagePercentage * source.BaseDamage());
}

// Here the weapon raises the attribute's own damage, and the inherited part is taken from the
// weapon's damage instead of the source's.
int DamageOverTimeStatusEffectAttributeConfiguration::GetDamage(const WeaponDefinition& weaponDefinition) const
{
    return weaponDefinition.GetStatusEffectDamageOverTimeStatLevelIncrease(Damage)
        + Fix::FloorToInt(InheritedDamagePercentage * weaponDefinition.BaseDamage());
}

StatusEffectAttributeInstance DamageOverTimeStatusEffectAttributeConfiguration::CreateInstance(IHitSource& source,
    const StatusEffectConfiguration& parentStatusEffect, const WeaponDefinition* parentWeapon, int firstTick) const
{
    StatusEffectAttributeInstance instance
        = StatusEffectAttributeConfiguration::CreateInstance(source, parentStatusEffect, parentWeapon, firstTick);
    // At least 1, since 0 would mark an instance that never hits. A missing or zero interval
    // therefore means a hit on every tick, while the hit data below keeps the configured number.
    instance.HitInterval = std::max(1, DamageIntervalTicks);
    // The damage is fixed here for the whole life of the instance. The hit names no status effect,
    // so it does not apply this one again.
    instance.Hit = {.BaseAmount = parentWeapon ? GetDamage(*parentWeapon) : GetDamage(source),
        .DamageType = DamageType,
        .HitIntervalTicks = DamageIntervalTicks,
        .SourceWeapon = parentWeapon};
    return instance;
}

Fix WindStatusEffectAttributeConfiguration::GetPushSpeed(const WeaponDefinition* weaponDefinition) const
{
    return weaponDefinition ? weaponDefinition->GetStatusEffectPushStatLevelIncrease(PushSpeed) : PushSpeed.BaseValue();
}

StatusEffectAttributeInstance WindStatusEffectAttributeConfiguration::CreateInstance(IHitSource& source,
    const StatusEffectConfiguration& parentStatusEffect, const WeaponDefinition* parentWeapon, int firstTick) const
{
    StatusEffectAttributeInstance instance
        = StatusEffectAttributeConfiguration::CreateInstance(source, parentStatusEffect, parentWeapon, firstTick);
    // The same lower limit as for damage over time: wind needs hits, because they are what pushes
    // the monster.
    instance.HitInterval = std::max(1, DamageIntervalTicks);
    // No damage amount is set; the push comes from PushForce, which the instance returns in
    // GetPushVelocity.
    instance.Hit = {.HitIntervalTicks = DamageIntervalTicks, .SourceWeapon = parentWeapon};
    // The direction is not normalized, so its length counts too: (0, 2) at speed 3 gives (0, 6).
    instance.PushForce = PushDirection * GetPushSpeed(parentWeapon);
    return instance;
}

JsonInfo StatusEffectAttributeConfiguration::GetJsonInfo()
{
    using Attribute = StatusEffectAttributeConfiguration;
    // The tag stands for the concrete class. A new attribute type has to be added to this list as
    // well as to the enum and the groups of the registry.
    return Describe<Attribute>("StatusEffectAttributeConfiguration")
        .TypeTag<&Attribute::GetStatusEffectAttributeType, SlowStatusEffectAttributeConfiguration,
            DamageOverTimeStatusEffectAttributeConfiguration, WindStatusEffectAttributeConfiguration>(
            "statusEffectAttributeType")
        .Member("persistent", &Attribute::Persistent, Optional)
        .Member("durationTicks", &Attribute::DurationTicks, Optional);
}

JsonInfo SlowStatusEffectAttributeConfiguration::GetJsonInfo()
{
    using Slow = SlowStatusEffectAttributeConfiguration;
    return Describe<Slow, StatusEffectAttributeConfiguration>("SlowStatusEffectAttributeConfiguration")
        .Member("percentageEffect", &Slow::PercentageEffect);
}

JsonInfo DamageOverTimeStatusEffectAttributeConfiguration::GetJsonInfo()
{
    using DamageOverTime = DamageOverTimeStatusEffectAttributeConfiguration;
    // Without "damageIntervalTicks" the field stays 0, which CreateInstance turns into a hit on
    // every tick.
    return Describe<DamageOverTime, StatusEffectAttributeConfiguration>(
        "DamageOverTimeStatusEffectAttributeConfiguration")
        .Member("damage", &DamageOverTime::Damage)
        .Member("inheritedDamagePercentage", &DamageOverTime::InheritedDamagePercentage, Optional)
        .Member("damageType", &DamageOverTime::DamageType, Optional)
        .Member("damageIntervalTicks", &DamageOverTime::DamageIntervalTicks, Optional);
}

JsonInfo WindStatusEffectAttributeConfiguration::GetJsonInfo()
{
    using Wind = WindStatusEffectAttributeConfiguration;
    return Describe<Wind, StatusEffectAttributeConfiguration>("WindStatusEffectAttributeConfiguration")
        .Member("pushDirection", &Wind::PushDirection)
        .Member("damageIntervalTicks", &Wind::DamageIntervalTicks, Optional)
        .Member("pushSpeed", &Wind::PushSpeed);
}

JsonInfo StatusEffectConfiguration::GetJsonInfo()
{
    // The attributes are polymorphic and are told apart by their "statusEffectAttributeType" tag.
    return Describe<StatusEffectConfiguration>("StatusEffectConfiguration")
        .Member("id", &StatusEffectConfiguration::Id)
        .Member("attributes", &StatusEffectConfiguration::Attributes);
}

} // namespace GameLogic
