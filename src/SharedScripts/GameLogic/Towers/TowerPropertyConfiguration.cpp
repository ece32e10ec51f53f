#include "GameLogic/Towers/TowerPropertyConfiguration.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/TargetingConfiguration.h"
#include "GameLogic/Towers/TowerDefinition.h"
#include "Support/GLH.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const Ref<TowerPropertyConfiguration>& TowerPropertyConfiguration::GetDefaultPropertyConfig(
    TowerPropertyType propertyType, const BattleConfiguration& battleConfig)
{
    static const TowerPropertyConfigId DefaultRangePropertyId("range_average");
    static const TowerPropertyConfigId DefaultTargetingPropertyId("targeting_default");
    return GLH::Resolve(propertyType == TowerPropertyType::Range ? DefaultRangePropertyId : DefaultTargetingPropertyId,
        battleConfig.TowerProperties);
}

void RangeTowerPropertyConfiguration::ApplyToTemplate(TowerTemplate& tower, const BattleConfiguration&) const
{
    tower.Range = Range;
}

void TargetingTowerPropertyConfiguration::ApplyToTemplate(
    TowerTemplate& tower, const BattleConfiguration& battleConfig) const
{
    tower.TargetingConfiguration = GLH::Resolve(TargetingConfigId, battleConfig.TargetingConfigurations).Get();
}

const JsonInfo& TowerPropertyConfiguration::GetJsonInfo()
{
    using Property = TowerPropertyConfiguration;
    static const JsonInfo info
        = Describe<Property>("TowerPropertyConfiguration")
              .TypeTag<&Property::GetTowerPropertyType>("towerPropertyType",
                  {{TowerPropertyType::Range, RangeTowerPropertyConfiguration::GetJsonInfo},
                      {TowerPropertyType::Targeting, TargetingTowerPropertyConfiguration::GetJsonInfo}})
              .Member("id", &Property::Id)
              .Member("isHidden", &Property::IsHidden, Optional);
    return info;
}

const JsonInfo& RangeTowerPropertyConfiguration::GetJsonInfo()
{
    using Property = RangeTowerPropertyConfiguration;
    static const JsonInfo info = Describe<Property, TowerPropertyConfiguration>("RangeTowerPropertyConfiguration")
                                     .Member("range", &Property::Range);
    return info;
}

const JsonInfo& TargetingTowerPropertyConfiguration::GetJsonInfo()
{
    using Property = TargetingTowerPropertyConfiguration;
    static const JsonInfo info = Describe<Property, TowerPropertyConfiguration>("TargetingTowerPropertyConfiguration")
                                     .Member("targetingConfigId", &Property::TargetingConfigId);
    return info;
}

const JsonInfo& TowerSkillConfiguration::GetJsonInfo()
{
    using Skill = TowerSkillConfiguration;
    static const JsonInfo info
        = Describe<Skill>("TowerSkillConfiguration")
              .Member("towerBlastDamageMultiplier", &Skill::TowerBlastDamageMultiplier)
              .Member("towerBlastPushSpeedBase", &Skill::TowerBlastPushSpeedBase)
              .Member("towerBlastPushSpeedAdditionPerRank", &Skill::TowerBlastPushSpeedAdditionPerRank);
    return info;
}

} // namespace GameLogic
