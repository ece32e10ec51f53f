#pragma once

#include "GameLogic/Enums.h"
#include "Support/IndexedDictionary.h"

namespace GameLogic {

class MixedRewardLevelConfiguration;
class QuestProductPlacementConfiguration;

/// A row of levels of one damage type, each with drawn rewards.
class QuestConfiguration {
public:
    QuestConfigId Id;
    GameLogic::DamageType DamageType {};
    /// What the shop offers with the quest, if anything.
    Ref<QuestProductPlacementConfiguration> AssociatedProduct;
    IndexedDictionary<LevelConfigId, Ref<MixedRewardLevelConfiguration>> Levels;

    static const JsonInfo& GetJsonInfo();
};

} // namespace GameLogic
