/*
 * Describes a quest for JSON, draws the rewards of its levels and finds the boss that stands for
 * it.
 */
#include "GameLogic/Quests/QuestConfiguration.h"

#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/Monsters/MonsterDefinition.h"
#include "GameLogic/Rewards/RewardConfiguration.h"
#include "GameLogic/Shop/ProductPlacement.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

Bag QuestConfiguration::GetLevelRewards(
    int levelIndex, const LogicConfiguration& config, IRandom& random, const GameProgress& gameProgress) const
{
    // The draw uses the caller's generator, so repeated calls need not give the same rewards.
    return GetLevel(levelIndex)->Rewards->Draw(random, config, gameProgress);
}

Ref<MonsterDefinition> QuestConfiguration::GetFinalBoss(const LogicConfiguration& logicConfig) const
{
    const List<Ref<MonsterDefinition>> monsters = GetLevel(LevelCount() - 1)->GetMonsterDefinitions(logicConfig);
    // Searches backwards because the last boss counts: among boss, normal, boss, normal it is the
    // one at index 2. The quest needs a level, and that level a monster, for the fallback to
    // exist.
    for (int i = monsters.Count() - 1; i >= 0; --i) {
        if (monsters[i]->Category == MonsterCategory::Boss)
            return monsters[i];
    }
    return monsters.First();
}

JsonInfo QuestConfiguration::GetJsonInfo()
{
    using Quest = QuestConfiguration;
    return Describe<Quest>("QuestConfiguration")
        .Member("id", &Quest::Id)
        .Member("damageType", &Quest::DamageType)
        .Member("associatedProduct", &Quest::AssociatedProduct, Optional)
        .Member("levels", &Quest::Levels, MappedBy("id"));
}

} // namespace GameLogic
