#include "GameLogic/Towers/TowerPropertyConfiguration.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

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
