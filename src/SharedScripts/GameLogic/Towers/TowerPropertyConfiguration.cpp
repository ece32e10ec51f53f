/*
 * Lets each property record write its value into the template of a tower, and supplies the default
 * records. The constructor of TowerDefinition applies the defaults and then the tower's own
 * properties in list order, so for two properties of one type the later one wins. The JSON
 * descriptions of the properties and of the tower skill follow.
 */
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
    // Both records must exist in the configuration, because building a tower definition looks up
    // both defaults even when the tower has properties of its own.
    static const TowerPropertyConfigId DefaultRangePropertyId("range_average");
    static const TowerPropertyConfigId DefaultTargetingPropertyId("targeting_default");
    // Whatever is not Range gets the targeting default, so a third property type would need its
    // own branch.
    return GLH::Resolve(propertyType == TowerPropertyType::Range ? DefaultRangePropertyId : DefaultTargetingPropertyId,
        battleConfig.TowerProperties);
}

void RangeTowerPropertyConfiguration::ApplyToTemplate(TowerTemplate& tower, const BattleConfiguration&) const
{
    // Assigned, not added, so it replaces the default range.
    tower.Range = Range;
}

void TargetingTowerPropertyConfiguration::ApplyToTemplate(
    TowerTemplate& tower, const BattleConfiguration& battleConfig) const
{
    // The template holds a plain pointer that owns nothing. The record must outlive it, which the
    // definition ensures by holding a reference to the logic configuration.
    tower.TargetingConfiguration = GLH::Resolve(TargetingConfigId, battleConfig.TargetingConfigurations).Get();
}

// The tag "towerPropertyType" selects between the two concrete classes; a new property class has
// to be listed here.
JsonInfo TowerPropertyConfiguration::GetJsonInfo()
{
    using Property = TowerPropertyConfiguration;
    return Describe<Property>("TowerPropertyConfiguration")
        .TypeTag<&Property::GetTowerPropertyType, RangeTowerPropertyConfiguration, TargetingTowerPropertyConfiguration>(
            "towerPropertyType")
        .Member("id", &Property::Id)
        .Member("isHidden", &Property::IsHidden, Optional);
}

JsonInfo RangeTowerPropertyConfiguration::GetJsonInfo()
{
    using Property = RangeTowerPropertyConfiguration;
    return Describe<Property, TowerPropertyConfiguration>("RangeTowerPropertyConfiguration")
        .Member("range", &Property::Range);
}

JsonInfo TargetingTowerPropertyConfiguration::GetJsonInfo()
{
    using Property = TargetingTowerPropertyConfiguration;
    return Describe<Property, TowerPropertyConfiguration>("TargetingTowerPropertyConfiguration")
        .Member("targetingConfigId", &Property::TargetingConfigId);
}

JsonInfo TowerSkillConfiguration::GetJsonInfo()
{
    using Skill = TowerSkillConfiguration;
    return Describe<Skill>("TowerSkillConfiguration")
        .Member("towerBlastDamageMultiplier", &Skill::TowerBlastDamageMultiplier)
        .Member("towerBlastPushSpeedBase", &Skill::TowerBlastPushSpeedBase)
        .Member("towerBlastPushSpeedAdditionPerRank", &Skill::TowerBlastPushSpeedAdditionPerRank);
}

} // namespace GameLogic
