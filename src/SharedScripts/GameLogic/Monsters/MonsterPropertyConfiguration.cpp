/*
 * Applies the properties that change a monster's starting values and describes the JSON form of
 * all properties. ApplyToTemplate is called while a MonsterDefinition is built, after the card and
 * category have set their values. Some properties multiply a value and so add up with others,
 * while some replace it and so depend on their order. Properties that act during a battle have
 * only their JSON form here.
 */
#include "GameLogic/Monsters/MonsterPropertyConfiguration.h"

#include "GameLogic/Monsters/MonsterDefinition.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

void SpeedMultiplierMonsterPropertyConfiguration::ApplyToTemplate(MonsterTemplate& monster) const
{
    // Works on the speed that already includes level and multiplier. Two properties of 0.5 leave a
    // quarter of it.
    monster.MovementSpeed *= SpeedMultiplier;
}

void PushbackMultiplierMonsterPropertyConfiguration::ApplyToTemplate(MonsterTemplate& monster) const
{
    // Replaces the category's value instead of scaling it, so with several such properties only
    // the last one counts.
    monster.PushbackMultiplier = PushbackMultiplier;
}

void DirectDamageMultiplierMonsterPropertyConfiguration::ApplyToTemplate(MonsterTemplate& monster) const
{
    // The value starts at one, so a single property sets it and further ones scale it: 0.5 and 0.8
    // give 0.4. After a zero it stays zero.
    monster.DirectDamageMultiplier *= DirectDamageMultiplier;
}

void StatusEffectImmunityMonsterPropertyConfiguration::ApplyToTemplate(MonsterTemplate& monster) const
{
    // Adds to the list without looking for duplicates, so two properties with the same type leave
    // it in there twice.
    monster.StatusEffectResistances.Add(StatusEffectTypeResistance);
}

void FlyingMonsterPropertyConfiguration::ApplyToTemplate(MonsterTemplate& monster) const
{
    monster.IsFlying = true;
}

void SmartMonsterPropertyConfiguration::ApplyToTemplate(MonsterTemplate& monster) const
{
    monster.PathingType = PathingType::Smart;
}

void MassMonsterPropertyConfiguration::ApplyToTemplate(MonsterTemplate& monster) const
{
    // Mass and drag both replace the values of the category, so a property meant to change one
    // must repeat the category's value for the other.
    monster.Mass = Mass;
    monster.CollisionDrag = Drag;
}

void DamageTypeMultiplierPropertyConfiguration::ApplyToTemplate(MonsterTemplate& monster) const
{
    // Changes only the entry of this damage type; the others keep their multipliers. The pushback
    // multiplier here applies to hits of that type and is separate from the monster's general
    // PushbackMultiplier.
    monster.DamageTypeMultipliers[DamageType].Multiply({DamageMultiplier, PushbackMultiplier});
}

JsonInfo MonsterPropertyConfiguration::GetJsonInfo()
{
    // The tag "monsterPropertyType" selects the class to create, so a new property must be added
    // to this list. The id is what a monster's details name in their list of properties.
    return Describe<MonsterPropertyConfiguration>("MonsterPropertyConfiguration")
        .TypeTag<&MonsterPropertyConfiguration::GetMonsterPropertyType, SpeedMultiplierMonsterPropertyConfiguration,
            PushbackMultiplierMonsterPropertyConfiguration, DirectDamageMultiplierMonsterPropertyConfiguration,
            StatusEffectImmunityMonsterPropertyConfiguration, FlyingMonsterPropertyConfiguration,
            SmartMonsterPropertyConfiguration, MassMonsterPropertyConfiguration,
            DamageTypeMultiplierPropertyConfiguration, GhostMonsterPropertyConfiguration,
            SplittingMonsterPropertyConfiguration, SpawningMonsterPropertyConfiguration,
            TeleportMonsterPropertyConfiguration, HealerMonsterPropertyConfiguration,
            ResurrectionMonsterPropertyConfiguration, BomberMonsterPropertyConfiguration>("monsterPropertyType")
        .Member("id", &MonsterPropertyConfiguration::Id);
}

JsonInfo SpeedMultiplierMonsterPropertyConfiguration::GetJsonInfo()
{
    using Property = SpeedMultiplierMonsterPropertyConfiguration;
    // Naming the base class as the second type links this description to the common one, which
    // holds the id. The other properties below do the same.
    return Describe<Property, MonsterPropertyConfiguration>("SpeedMultiplierMonsterPropertyConfiguration")
        .Member("speedMultiplier", &Property::SpeedMultiplier);
}

JsonInfo PushbackMultiplierMonsterPropertyConfiguration::GetJsonInfo()
{
    using Property = PushbackMultiplierMonsterPropertyConfiguration;
    return Describe<Property, MonsterPropertyConfiguration>("PushbackMultiplierMonsterPropertyConfiguration")
        .Member("pushbackMultiplier", &Property::PushbackMultiplier);
}

JsonInfo DirectDamageMultiplierMonsterPropertyConfiguration::GetJsonInfo()
{
    using Property = DirectDamageMultiplierMonsterPropertyConfiguration;
    return Describe<Property, MonsterPropertyConfiguration>("DirectDamageMultiplierMonsterPropertyConfiguration")
        .Member("directDamageMultiplier", &Property::DirectDamageMultiplier);
}

JsonInfo StatusEffectImmunityMonsterPropertyConfiguration::GetJsonInfo()
{
    using Property = StatusEffectImmunityMonsterPropertyConfiguration;
    return Describe<Property, MonsterPropertyConfiguration>("StatusEffectImmunityMonsterPropertyConfiguration")
        .Member("statusEffectTypeResistance", &Property::StatusEffectTypeResistance);
}

JsonInfo FlyingMonsterPropertyConfiguration::GetJsonInfo()
{
    // There is nothing to set: having the property is what makes the monster fly.
    return Describe<FlyingMonsterPropertyConfiguration, MonsterPropertyConfiguration>(
        "FlyingMonsterPropertyConfiguration");
}

JsonInfo SmartMonsterPropertyConfiguration::GetJsonInfo()
{
    return Describe<SmartMonsterPropertyConfiguration, MonsterPropertyConfiguration>(
        "SmartMonsterPropertyConfiguration");
}

JsonInfo MassMonsterPropertyConfiguration::GetJsonInfo()
{
    using Property = MassMonsterPropertyConfiguration;
    // "drag" ends up in the monster's CollisionDrag.
    return Describe<Property, MonsterPropertyConfiguration>("MassMonsterPropertyConfiguration")
        .Member("mass", &Property::Mass)
        .Member("drag", &Property::Drag);
}

JsonInfo DamageTypeMultiplierPropertyConfiguration::GetJsonInfo()
{
    using Property = DamageTypeMultiplierPropertyConfiguration;
    return Describe<Property, MonsterPropertyConfiguration>("DamageTypeMultiplierPropertyConfiguration")
        .Member("damageType", &Property::DamageType)
        .Member("damageMultiplier", &Property::DamageMultiplier)
        .Member("pushbackMultiplier", &Property::PushbackMultiplier);
}

JsonInfo GhostMonsterPropertyConfiguration::GetJsonInfo()
{
    using Property = GhostMonsterPropertyConfiguration;
    // The two periods become the lengths of the ghost's tickers, which take turns.
    return Describe<Property, MonsterPropertyConfiguration>("GhostMonsterPropertyConfiguration")
        .Member("immunityPeriodTicks", &Property::ImmunityPeriodTicks)
        .Member("vulnerabilityPeriodTicks", &Property::VulnerabilityPeriodTicks)
        .Member("startImmune", &Property::StartImmune, Optional);
}

JsonInfo SplittingMonsterPropertyConfiguration::GetJsonInfo()
{
    using Property = SplittingMonsterPropertyConfiguration;
    // The amount is the exact number of minions for each split, and no multiplier changes it. The
    // monster's id is looked up when the property is applied to an entity, not when it is read.
    return Describe<Property, MonsterPropertyConfiguration>("SplittingMonsterPropertyConfiguration")
        .Member("spawningMonster", &Property::SpawningMonster)
        .Member("amount", &Property::Amount)
        .Member("formation", &Property::Formation, Optional);
}

JsonInfo SpawningPhaseConfiguration::GetJsonInfo()
{
    using Phase = SpawningPhaseConfiguration;
    // A phase is a part of the spawning property and not a property itself, so it has no base
    // class, id or type tag. Its time and health percentage may each be left out, but not its
    // interval and groups.
    return Describe<Phase>("SpawningPhaseConfiguration")
        .Member("timeTicks", &Phase::TimeTicks, Optional)
        .Member("healthPercentage", &Phase::HealthPercentage, Optional)
        .Member("intervalTicks", &Phase::IntervalTicks)
        .Member("groups", &Phase::Groups);
}

JsonInfo SpawningMonsterPropertyConfiguration::GetJsonInfo()
{
    using Property = SpawningMonsterPropertyConfiguration;
    return Describe<Property, MonsterPropertyConfiguration>("SpawningMonsterPropertyConfiguration")
        .Member("phases", &Property::Phases)
        .Member("minSpawnDurationTicks", &Property::MinSpawnDurationTicks, Optional);
}

JsonInfo TeleportMonsterPropertyConfiguration::GetJsonInfo()
{
    using Property = TeleportMonsterPropertyConfiguration;
    // Both distances must be given, though a teleport without a random range uses only the
    // minimum.
    return Describe<Property, MonsterPropertyConfiguration>("TeleportMonsterPropertyConfiguration")
        .Member("minDistance", &Property::MinDistance)
        .Member("maxDistance", &Property::MaxDistance);
}

JsonInfo HealerMonsterPropertyConfiguration::GetJsonInfo()
{
    using Property = HealerMonsterPropertyConfiguration;
    // The healing amount is written as a positive number; the healer turns its sign to make a hit
    // of it. A negative one would therefore cause damage.
    return Describe<Property, MonsterPropertyConfiguration>("HealerMonsterPropertyConfiguration")
        .Member("intervalTicks", &Property::IntervalTicks)
        .Member("range", &Property::Range)
        .Member("healingAmount", &Property::HealingAmount);
}

JsonInfo ResurrectionMonsterPropertyConfiguration::GetJsonInfo()
{
    using Property = ResurrectionMonsterPropertyConfiguration;
    // A "maxAmount" of 0 rules out any resurrection, whatever the chance. "durationTicks" is the
    // wait between death and return.
    return Describe<Property, MonsterPropertyConfiguration>("ResurrectionMonsterPropertyConfiguration")
        .Member("healthMultiplier", &Property::HealthMultiplier)
        .Member("chance", &Property::Chance)
        .Member("maxAmount", &Property::MaxAmount)
        .Member("durationTicks", &Property::DurationTicks);
}

JsonInfo BomberMonsterPropertyConfiguration::GetJsonInfo()
{
    using Property = BomberMonsterPropertyConfiguration;
    // The lifetime counts the ticks of the property, starting when it is applied to the monster.
    return Describe<Property, MonsterPropertyConfiguration>("BomberMonsterPropertyConfiguration")
        .Member("lifetimeTicks", &Property::LifetimeTicks);
}

} // namespace GameLogic
