/*
 * Resolves a tower card at a level and merge rank into usable values. The constructor gathers what
 * the properties set in a template, Init derives the final range from it, and Merge raises the
 * rank and runs Init again. The template never receives level increases, which is what makes Init
 * repeatable.
 */
#include "GameLogic/Towers/TowerDefinition.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Cards/CardLevelUpConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "GameLogic/Towers/TowerPropertyConfiguration.h"
#include "Support/GLH.h"

namespace GameLogic {

TowerDefinition::TowerDefinition(
    const TowerConfiguration& towerConfig, int level, Ref<LogicConfiguration> logicConfig, int mergeRankIndex)
    : LogicConfig(std::move(logicConfig)), Config(towerConfig), Level(level), MergeRankIndex(mergeRankIndex)
{
    const BattleConfiguration& battle = *LogicConfig->Battle;
    // Defaults go in first so that the tower's own properties overwrite them. Without them a tower
    // lacking a targeting property would keep a null pointer, which TargetingConfiguration()
    // dereferences.
    for (const TowerPropertyType type : {TowerPropertyType::Range, TowerPropertyType::Targeting})
        TowerPropertyConfiguration::GetDefaultPropertyConfig(type, battle)->ApplyToTemplate(_template, battle);
    for (const TowerPropertyConfigId& id : towerConfig.Properties) {
        Properties.Add(GLH::Resolve(id, battle.TowerProperties));
        Properties.Last()->ApplyToTemplate(_template, battle);
    }
}

bool TowerDefinition::IsMaxLevel() const
{
    return Level >= LogicConfig->Progression->CardLevelUp->GetMaxLevel(Config.Rarity);
}

Fix TowerDefinition::GetFixStatLevelIncrease(StatType statType) const
{
    return LogicConfig->Progression->CardLevelUp->GetFixStatLevelIncrease(Config.LevelStatIncreases, statType, Level);
}

HitData TowerDefinition::GetTowerSkillDamageData() const
{
    const TowerSkillConfiguration& skill = *LogicConfig->Battle->TowerSkillConfiguration;
    // The index counts from 0. Index 2 is rank 3, so the multiplier is taken 27 times, while the
    // push speed gets two additions.
    const int rank = MergeRankIndex + 1;
    return {.BaseAmount = Fix::CeilToInt(skill.TowerBlastDamageMultiplier * (rank * rank * rank)),
        .HitIntervalTicks = 1,
        .PushType = PushType::Away,
        .PushSpeed = skill.TowerBlastPushSpeedBase + skill.TowerBlastPushSpeedAdditionPerRank * MergeRankIndex};
}

void TowerDefinition::Init()
{
    Range = _template.Range + GetFixStatLevelIncrease(StatType::Range);
    // Rebuilt with the range, or the trigger would keep the old radius.
    RangeTriggerCollider = CircleColliderConfiguration(true, Range);
}

void TowerDefinition::Merge(int additionalRank)
{
    // With a maximum rank of 5 the index stops at 4. The Init call below is virtual and also
    // reaches a subclass's values.
    MergeRankIndex = std::min(MergeRankIndex + additionalRank, LogicConfig->Battle->MaxTowerMergeRank - 1);
    Init();
}

} // namespace GameLogic
