#include "GameLogic/StatusEffects/StatusEffectConfiguration.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& StatusEffectAttributeConfiguration::GetJsonInfo()
{
    using Attribute = StatusEffectAttributeConfiguration;
    using enum StatusEffectAttributeType;
    static const JsonInfo info
        = Describe<Attribute>("StatusEffectAttributeConfiguration")
              .TypeTag<&Attribute::GetStatusEffectAttributeType>("statusEffectAttributeType",
                  {{Slow, SlowStatusEffectAttributeConfiguration::GetJsonInfo},
                      {DamageOverTime, DamageOverTimeStatusEffectAttributeConfiguration::GetJsonInfo},
                      {Wind, WindStatusEffectAttributeConfiguration::GetJsonInfo}})
              .Member("persistent", &Attribute::Persistent, Optional)
              .Member("durationTicks", &Attribute::DurationTicks, Optional);
    return info;
}

const JsonInfo& SlowStatusEffectAttributeConfiguration::GetJsonInfo()
{
    using Slow = SlowStatusEffectAttributeConfiguration;
    static const JsonInfo info
        = Describe<Slow, StatusEffectAttributeConfiguration>("SlowStatusEffectAttributeConfiguration")
              .Member("percentageEffect", &Slow::PercentageEffect);
    return info;
}

const JsonInfo& DamageOverTimeStatusEffectAttributeConfiguration::GetJsonInfo()
{
    using DamageOverTime = DamageOverTimeStatusEffectAttributeConfiguration;
    static const JsonInfo info
        = Describe<DamageOverTime, StatusEffectAttributeConfiguration>(
            "DamageOverTimeStatusEffectAttributeConfiguration")
              .Member("damage", &DamageOverTime::Damage)
              .Member("inheritedDamagePercentage", &DamageOverTime::InheritedDamagePercentage, Optional)
              .Member("damageType", &DamageOverTime::DamageType, Optional)
              .Member("damageIntervalTicks", &DamageOverTime::DamageIntervalTicks, Optional);
    return info;
}

const JsonInfo& WindStatusEffectAttributeConfiguration::GetJsonInfo()
{
    using Wind = WindStatusEffectAttributeConfiguration;
    static const JsonInfo info
        = Describe<Wind, StatusEffectAttributeConfiguration>("WindStatusEffectAttributeConfiguration")
              .Member("pushDirection", &Wind::PushDirection)
              .Member("damageIntervalTicks", &Wind::DamageIntervalTicks, Optional)
              .Member("pushSpeed", &Wind::PushSpeed);
    return info;
}

const JsonInfo& StatusEffectConfiguration::GetJsonInfo()
{
    static const JsonInfo info = Describe<StatusEffectConfiguration>("StatusEffectConfiguration")
                                     .Member("id", &StatusEffectConfiguration::Id)
                                     .Member("attributes", &StatusEffectConfiguration::Attributes);
    return info;
}

} // namespace GameLogic
