#pragma once

#include "GameLogic/Battle/ColliderConfiguration.h"
#include "GameLogic/Battle/HitData.h"
#include "GameLogic/Cards/CardInstance.h"
#include "GameLogic/Towers/TowerConfiguration.h"

namespace GameLogic {

class TargetingConfiguration;
class TowerPropertyConfiguration;

/// The values that the properties of a tower set.
struct TowerTemplate {
    Fix Range;
    const GameLogic::TargetingConfiguration* TargetingConfiguration = nullptr;
};

/// A tower card at a level, resolved for a slot of the battlefield or for a screen. It changes when the tower is
/// merged.
class TowerDefinition {
public:
    /// Keeps the records alive that the definition points to.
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

    /// The increase of a stat by the card level.
    Fix GetFixStatLevelIncrease(StatType statType) const;
    int GetIntStatLevelIncrease(StatType statType) const { return Fix::FloorToInt(GetFixStatLevelIncrease(statType)); }

    virtual Fix DamagePerTickEstimate() const = 0;
    /// The hit of the tower skill.
    HitData GetTowerSkillDamageData() const;

    /// Computes everything that depends on the merge rank. Must be called after the creation.
    virtual void Init();
    virtual void Merge(int additionalRank);

private:
    /// Without level increases.
    TowerTemplate _template;
};

} // namespace GameLogic
