#pragma once

#include "GameLogic/Bag.h"
#include "Support/Fix.h"

namespace GameLogic {

class LogicConfiguration;
class MixedRewardConfiguration;
class MonsterDefinition;
class MonsterWaveConfiguration;
enum class MonsterCategory;

DEFINE_ENUM(LevelType, Default, Snake);

DEFINE_ENUM(LevelTheme, Grass, Desert, Snow, Spooky, Lava, Water, Poison, Metal, Nature, Wind, Earth, Ice, Electric,
    Fire, Zombie, Treasure, Card);

/// A level: its battlefield and its monsters.
class LevelConfiguration {
public:
    LevelConfigId Id;
    GameLogic::BattlefieldConfigId BattlefieldId;
    List<Ref<MonsterWaveConfiguration>> Waves;
    LevelType Type {};
    LevelTheme Theme {};
    Fix MonsterHealthMultiplier;
    Fix MonsterAmountMultiplier;
    int EnergyCost = 1;
    DangerAreaConfigId DangerAreaId;

    void Init(const LogicConfiguration& logicConfiguration);

    int MonstersCount() const;

    // For previews: each group once, at card level 1.

    List<Ref<MonsterDefinition>> GetMonsterDefinitions(const LogicConfiguration& config) const;
    MonsterCategory GetHighestMonsterCategory(const LogicConfiguration& config) const;

    static JsonInfo GetJsonInfo();
};

/// A main or test level, whose rewards are always the same.
class FixedRewardLevelConfiguration final : public LevelConfiguration {
public:
    std::optional<Bag> FixedRewards;

    static JsonInfo GetJsonInfo();
};

/// A level of a quest, whose rewards are drawn.
class MixedRewardLevelConfiguration final : public LevelConfiguration {
public:
    Ref<MixedRewardConfiguration> Rewards;

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
