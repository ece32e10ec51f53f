#pragma once

#include "GameLogic/Bag.h"
#include "Support/IndexedDictionary.h"

namespace Support {
class IRandom;
}

namespace GameLogic {

class GameProgress;
class LogicConfiguration;
class MixedRewardLevelConfiguration;
class MonsterDefinition;
class QuestProductPlacementConfiguration;

/// Levels of one damage type, with random rewards.
class QuestConfiguration {
public:
    QuestConfigId Id;
    GameLogic::DamageType DamageType {};
    /// The product that the shop offers during the quest, if any.
    Ref<QuestProductPlacementConfiguration> AssociatedProduct;
    IndexedDictionary<LevelConfigId, Ref<MixedRewardLevelConfiguration>> Levels;

    int LevelCount() const { return Levels.Count(); }
    const Ref<MixedRewardLevelConfiguration>& GetLevel(int levelIndex) const { return Levels.GetAt(levelIndex).Value; }
    Bag GetLevelRewards(
        int levelIndex, const LogicConfiguration& config, IRandom& random, const GameProgress& gameProgress) const;

    /// The last boss of the last level; its first monster when there is none.
    Ref<MonsterDefinition> GetFinalBoss(const LogicConfiguration& logicConfig) const;

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
