#pragma once

#include "GameLogic/Battle/ColliderConfiguration.h"
#include "GameLogic/Battle/HitData.h"
#include "GameLogic/Cards/CardInstance.h"
#include "GameLogic/Towers/TowerConfiguration.h"

namespace GameLogic {

class TargetingConfiguration;
class TowerPropertyConfiguration;

/// What the properties of a tower set.
struct TowerTemplate {
    Fix Range;
    const GameLogic::TargetingConfiguration* TargetingConfiguration = nullptr;
};

/// A tower card at a level, resolved for its place on the battlefield or for a screen. It changes when the tower is
/// merged.
class TowerDefinition {
public:
    /// Keeps everything alive that the definition points at.
    const Ref<LogicConfiguration> LogicConfig;
    const TowerConfiguration& Config;
    const int Level;
    int MergeRankIndex;
    List<Ref<TowerPropertyConfiguration>> Properties;

    Fix Range;
    CircleColliderConfiguration RangeTriggerCollider;

    TowerDefinition(
        const TowerConfiguration& towerConfig, int level, Ref<LogicConfiguration> logicConfig, int mergeRankIndex);
    TowerDefinition(const TowerDefinition&) = delete;
    virtual ~TowerDefinition() = default;

    const TowerConfigId& Id() const { return Config.Id; }
    TowerType Type() const { return Config.GetTowerType(); }
    const GameLogic::TargetingConfiguration& TargetingConfiguration() const
    {
        return *_template.TargetingConfiguration;
    }
    bool IsMaxLevel() const;
    CardDefinition ToCardDefinition() const { return {Id(), Level}; }

    /// What the card level adds to a stat.
    Fix GetFixStatLevelIncrease(StatType statType) const;
    int GetIntStatLevelIncrease(StatType statType) const { return Fix::FloorToInt(GetFixStatLevelIncrease(statType)); }

    virtual Fix DamagePerTickEstimate() const = 0;
    /// The blast of a tower with the skill.
    HitData GetTowerSkillDamageData() const;

    /// Derives what depends on the merge rank. Whoever makes a definition calls it before using it.
    virtual void Init();
    virtual void Merge(int additionalRank);

private:
    /// Without level increases.
    TowerTemplate _template;
};

} // namespace GameLogic
