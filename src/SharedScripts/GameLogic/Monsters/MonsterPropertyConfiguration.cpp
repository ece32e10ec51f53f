#include "GameLogic/Monsters/MonsterPropertyConfiguration.h"

#include "GameLogic/Monsters/MonsterDefinition.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

void SpeedMultiplierMonsterPropertyConfiguration::ApplyToTemplate(MonsterTemplate& monster) const
{
    monster.MovementSpeed *= SpeedMultiplier;
}

void PushbackMultiplierMonsterPropertyConfiguration::ApplyToTemplate(MonsterTemplate& monster) const
{
    monster.PushbackMultiplier = PushbackMultiplier;
}

void DirectDamageMultiplierMonsterPropertyConfiguration::ApplyToTemplate(MonsterTemplate& monster) const
{
    monster.DirectDamageMultiplier *= DirectDamageMultiplier;
}

void StatusEffectImmunityMonsterPropertyConfiguration::ApplyToTemplate(MonsterTemplate& monster) const
{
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
    monster.Mass = Mass;
    monster.CollisionDrag = Drag;
}

void DamageTypeMultiplierPropertyConfiguration::ApplyToTemplate(MonsterTemplate& monster) const
{
    monster.DamageTypeMultipliers[DamageType].Multiply({DamageMultiplier, PushbackMultiplier});
}

const JsonInfo& MonsterPropertyConfiguration::GetJsonInfo()
{
    using enum MonsterPropertyType;
    static const JsonInfo info
        = Describe<MonsterPropertyConfiguration>("MonsterPropertyConfiguration")
              .TypeTag<&MonsterPropertyConfiguration::GetMonsterPropertyType>("monsterPropertyType",
                  {{SpeedMultiplier, SpeedMultiplierMonsterPropertyConfiguration::GetJsonInfo},
                      {PushbackMultiplier, PushbackMultiplierMonsterPropertyConfiguration::GetJsonInfo},
                      {DirectDamageMultiplier, DirectDamageMultiplierMonsterPropertyConfiguration::GetJsonInfo},
                      {StatusEffectImmunity, StatusEffectImmunityMonsterPropertyConfiguration::GetJsonInfo},
                      {Flying, FlyingMonsterPropertyConfiguration::GetJsonInfo},
                      {Smart, SmartMonsterPropertyConfiguration::GetJsonInfo},
                      {Mass, MassMonsterPropertyConfiguration::GetJsonInfo},
                      {DamageTypeMultiplier, DamageTypeMultiplierPropertyConfiguration::GetJsonInfo},
                      {Ghost, GhostMonsterPropertyConfiguration::GetJsonInfo},
                      {Splitting, SplittingMonsterPropertyConfiguration::GetJsonInfo},
                      {Spawning, SpawningMonsterPropertyConfiguration::GetJsonInfo},
                      {Teleport, TeleportMonsterPropertyConfiguration::GetJsonInfo},
                      {Healer, HealerMonsterPropertyConfiguration::GetJsonInfo},
                      {Resurrection, ResurrectionMonsterPropertyConfiguration::GetJsonInfo},
                      {Bomber, BomberMonsterPropertyConfiguration::GetJsonInfo}})
              .Member("id", &MonsterPropertyConfiguration::Id);
    return info;
}

const JsonInfo& SpeedMultiplierMonsterPropertyConfiguration::GetJsonInfo()
{
    using Property = SpeedMultiplierMonsterPropertyConfiguration;
    static const JsonInfo info
        = Describe<Property, MonsterPropertyConfiguration>("SpeedMultiplierMonsterPropertyConfiguration")
              .Member("speedMultiplier", &Property::SpeedMultiplier);
    return info;
}

const JsonInfo& PushbackMultiplierMonsterPropertyConfiguration::GetJsonInfo()
{
    using Property = PushbackMultiplierMonsterPropertyConfiguration;
    static const JsonInfo info
        = Describe<Property, MonsterPropertyConfiguration>("PushbackMultiplierMonsterPropertyConfiguration")
              .Member("pushbackMultiplier", &Property::PushbackMultiplier);
    return info;
}

const JsonInfo& DirectDamageMultiplierMonsterPropertyConfiguration::GetJsonInfo()
{
    using Property = DirectDamageMultiplierMonsterPropertyConfiguration;
    static const JsonInfo info
        = Describe<Property, MonsterPropertyConfiguration>("DirectDamageMultiplierMonsterPropertyConfiguration")
              .Member("directDamageMultiplier", &Property::DirectDamageMultiplier);
    return info;
}

const JsonInfo& StatusEffectImmunityMonsterPropertyConfiguration::GetJsonInfo()
{
    using Property = StatusEffectImmunityMonsterPropertyConfiguration;
    static const JsonInfo info
        = Describe<Property, MonsterPropertyConfiguration>("StatusEffectImmunityMonsterPropertyConfiguration")
              .Member("statusEffectTypeResistance", &Property::StatusEffectTypeResistance);
    return info;
}

const JsonInfo& FlyingMonsterPropertyConfiguration::GetJsonInfo()
{
    static const JsonInfo info = Describe<FlyingMonsterPropertyConfiguration, MonsterPropertyConfiguration>(
        "FlyingMonsterPropertyConfiguration");
    return info;
}

const JsonInfo& SmartMonsterPropertyConfiguration::GetJsonInfo()
{
    static const JsonInfo info = Describe<SmartMonsterPropertyConfiguration, MonsterPropertyConfiguration>(
        "SmartMonsterPropertyConfiguration");
    return info;
}

const JsonInfo& MassMonsterPropertyConfiguration::GetJsonInfo()
{
    using Property = MassMonsterPropertyConfiguration;
    static const JsonInfo info = Describe<Property, MonsterPropertyConfiguration>("MassMonsterPropertyConfiguration")
                                     .Member("mass", &Property::Mass)
                                     .Member("drag", &Property::Drag);
    return info;
}

const JsonInfo& DamageTypeMultiplierPropertyConfiguration::GetJsonInfo()
{
    using Property = DamageTypeMultiplierPropertyConfiguration;
    static const JsonInfo info
        = Describe<Property, MonsterPropertyConfiguration>("DamageTypeMultiplierPropertyConfiguration")
              .Member("damageType", &Property::DamageType)
              .Member("damageMultiplier", &Property::DamageMultiplier)
              .Member("pushbackMultiplier", &Property::PushbackMultiplier);
    return info;
}

const JsonInfo& GhostMonsterPropertyConfiguration::GetJsonInfo()
{
    using Property = GhostMonsterPropertyConfiguration;
    static const JsonInfo info = Describe<Property, MonsterPropertyConfiguration>("GhostMonsterPropertyConfiguration")
                                     .Member("immunityPeriodTicks", &Property::ImmunityPeriodTicks)
                                     .Member("vulnerabilityPeriodTicks", &Property::VulnerabilityPeriodTicks)
                                     .Member("startImmune", &Property::StartImmune, Optional);
    return info;
}

const JsonInfo& SplittingMonsterPropertyConfiguration::GetJsonInfo()
{
    using Property = SplittingMonsterPropertyConfiguration;
    static const JsonInfo info
        = Describe<Property, MonsterPropertyConfiguration>("SplittingMonsterPropertyConfiguration")
              .Member("spawningMonster", &Property::SpawningMonster)
              .Member("amount", &Property::Amount)
              .Member("formation", &Property::Formation, Optional);
    return info;
}

const JsonInfo& SpawningPhaseConfiguration::GetJsonInfo()
{
    using Phase = SpawningPhaseConfiguration;
    static const JsonInfo info = Describe<Phase>("SpawningPhaseConfiguration")
                                     .Member("timeTicks", &Phase::TimeTicks, Optional)
                                     .Member("healthPercentage", &Phase::HealthPercentage, Optional)
                                     .Member("intervalTicks", &Phase::IntervalTicks)
                                     .Member("groups", &Phase::Groups);
    return info;
}

const JsonInfo& SpawningMonsterPropertyConfiguration::GetJsonInfo()
{
    using Property = SpawningMonsterPropertyConfiguration;
    static const JsonInfo info
        = Describe<Property, MonsterPropertyConfiguration>("SpawningMonsterPropertyConfiguration")
              .Member("phases", &Property::Phases)
              .Member("minSpawnDurationTicks", &Property::MinSpawnDurationTicks, Optional);
    return info;
}

const JsonInfo& TeleportMonsterPropertyConfiguration::GetJsonInfo()
{
    using Property = TeleportMonsterPropertyConfiguration;
    static const JsonInfo info
        = Describe<Property, MonsterPropertyConfiguration>("TeleportMonsterPropertyConfiguration")
              .Member("minDistance", &Property::MinDistance)
              .Member("maxDistance", &Property::MaxDistance);
    return info;
}

const JsonInfo& HealerMonsterPropertyConfiguration::GetJsonInfo()
{
    using Property = HealerMonsterPropertyConfiguration;
    static const JsonInfo info = Describe<Property, MonsterPropertyConfiguration>("HealerMonsterPropertyConfiguration")
                                     .Member("intervalTicks", &Property::IntervalTicks)
                                     .Member("range", &Property::Range)
                                     .Member("healingAmount", &Property::HealingAmount);
    return info;
}

const JsonInfo& ResurrectionMonsterPropertyConfiguration::GetJsonInfo()
{
    using Property = ResurrectionMonsterPropertyConfiguration;
    static const JsonInfo info
        = Describe<Property, MonsterPropertyConfiguration>("ResurrectionMonsterPropertyConfiguration")
              .Member("healthMultiplier", &Property::HealthMultiplier)
              .Member("chance", &Property::Chance)
              .Member("maxAmount", &Property::MaxAmount)
              .Member("durationTicks", &Property::DurationTicks);
    return info;
}

const JsonInfo& BomberMonsterPropertyConfiguration::GetJsonInfo()
{
    using Property = BomberMonsterPropertyConfiguration;
    static const JsonInfo info = Describe<Property, MonsterPropertyConfiguration>("BomberMonsterPropertyConfiguration")
                                     .Member("lifetimeTicks", &Property::LifetimeTicks);
    return info;
}

} // namespace GameLogic
