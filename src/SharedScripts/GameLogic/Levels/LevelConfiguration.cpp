/*
 * Prepares a level's waves and answers questions about its monsters. Init hands the level's amount
 * multiplier to each wave, which then stores its monster count; MonstersCount adds these up. The
 * preview methods don't use the stored counts but build monster definitions from the groups at
 * each call, so callers should keep the result rather than ask repeatedly.
 */
#include "GameLogic/Levels/LevelConfiguration.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Levels/MonsterWaveConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Monsters/MonsterDefinition.h"
#include "GameLogic/Rewards/RewardConfiguration.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

void LevelConfiguration::Init(const LogicConfiguration& logicConfiguration)
{
    // Only the amount multiplier is passed on, since waves derive counts and energy shares but no
    // health. The last argument selects the monsters' PvE details.
    for (const auto& wave : Waves)
        wave->Init(logicConfiguration, MonsterAmountMultiplier, false);
}

int LevelConfiguration::MonstersCount() const
{
    // Relies on Init; until then the waves report 0 monsters.
    return MonsterWaveConfiguration::GetWavesMonstersCount(Waves);
}

List<Ref<MonsterDefinition>> LevelConfiguration::GetMonsterDefinitions(const LogicConfiguration& config) const
{
    List<Ref<MonsterDefinition>> definitions;
    for (const auto& wave : Waves) {
        // The multipliers of level, wave and group multiply: 2, 1.5 and 2 make 6.
        const Fix health = MonsterHealthMultiplier * wave->MonsterHealthMultiplier;
        const Fix amount = MonsterAmountMultiplier * wave->MonsterAmountMultiplier;
        for (const auto& groups : wave->GroupsByPath) {
            for (const MonsterGroupConfiguration& group : groups) {
                // Adds one definition per group, in the order of waves, paths and groups, so a
                // monster used by two groups appears twice. The group's formation may be null.
                definitions.Add(config.Battle->GetMonsterConfiguration(group.MonsterId)
                                    ->ToPveDefinition(amount * group.MonsterAmountMultiplier,
                                        health * group.MonsterHealthMultiplier, config, group.Formation));
            }
        }
    }
    return definitions;
}

MonsterCategory LevelConfiguration::GetHighestMonsterCategory(const LogicConfiguration& config) const
{
    // Also the result for a level without monsters.
    MonsterCategory highest = MonsterCategory::Minor;
    for (const auto& monster : GetMonsterDefinitions(config)) {
        // Compares priorities instead of enum values, so the order of the enum doesn't matter.
        if (GetMonsterCategoryPriority(monster->Category) > GetMonsterCategoryPriority(highest))
            highest = monster->Category;
    }
    return highest;
}

JsonInfo LevelConfiguration::GetJsonInfo()
{
    using Level = LevelConfiguration;
    return Describe<Level>("LevelConfiguration")
        .Member("id", &Level::Id)
        .Member("battlefieldId", &Level::BattlefieldId)
        .Member("waves", &Level::Waves)
        .Member("type", &Level::Type)
        .Member("theme", &Level::Theme)
        .Member("monsterHealthMultiplier", &Level::MonsterHealthMultiplier)
        .Member("monsterAmountMultiplier", &Level::MonsterAmountMultiplier)
        .Member("energyCost", &Level::EnergyCost, Optional)
        .Member("dangerAreaId", &Level::DangerAreaId, Optional);
}

JsonInfo FixedRewardLevelConfiguration::GetJsonInfo()
{
    // The rewards may be missing; MainLevelsState then grants an empty bag.
    return Describe<FixedRewardLevelConfiguration, LevelConfiguration>("FixedRewardLevelConfiguration")
        .Member("fixedRewards", &FixedRewardLevelConfiguration::FixedRewards, Optional);
}

JsonInfo MixedRewardLevelConfiguration::GetJsonInfo()
{
    return Describe<MixedRewardLevelConfiguration, LevelConfiguration>("MixedRewardLevelConfiguration")
        .Member("rewards", &MixedRewardLevelConfiguration::Rewards, Optional);
}

} // namespace GameLogic
