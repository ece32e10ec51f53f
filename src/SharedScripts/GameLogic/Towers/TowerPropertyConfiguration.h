#pragma once

#include "GameLogic/Enums.h"
#include "Support/Fix.h"
#include "Support/Ref.h"

namespace Support {
class JsonInfo;
}

namespace GameLogic {

class BattleConfiguration;
struct TowerTemplate;

DEFINE_ENUM(TowerPropertyType, Range, Targeting);

/// A property of a tower, such as its range.
class TowerPropertyConfiguration {
public:
    TowerPropertyConfigId Id;
    /// Not listed on the card screens.
    bool IsHidden = false;

    virtual ~TowerPropertyConfiguration() = default;
    virtual TowerPropertyType GetTowerPropertyType() const = 0;
    virtual StatType GetStatType() const = 0;
    virtual void ApplyToTemplate(TowerTemplate& tower, const BattleConfiguration& battleConfig) const = 0;

    /// The property of a tower that has none of the type.
    static const Ref<TowerPropertyConfiguration>& GetDefaultPropertyConfig(
        TowerPropertyType propertyType, const BattleConfiguration& battleConfig);

    static JsonInfo GetJsonInfo();
};

class RangeTowerPropertyConfiguration final : public TowerPropertyConfiguration {
public:
    Fix Range;

    TowerPropertyType GetTowerPropertyType() const override { return TowerPropertyType::Range; }
    StatType GetStatType() const override { return StatType::Range; }
    void ApplyToTemplate(TowerTemplate& tower, const BattleConfiguration& battleConfig) const override;

    static JsonInfo GetJsonInfo();
};

class TargetingTowerPropertyConfiguration final : public TowerPropertyConfiguration {
public:
    GameLogic::TargetingConfigId TargetingConfigId;

    TowerPropertyType GetTowerPropertyType() const override { return TowerPropertyType::Targeting; }
    StatType GetStatType() const override { return StatType::Targeting; }
    void ApplyToTemplate(TowerTemplate& tower, const BattleConfiguration& battleConfig) const override;

    static JsonInfo GetJsonInfo();
};

/// The skill of some towers: a blast that pushes nearby monsters away.
class TowerSkillConfiguration {
public:
    /// Multiplied by the third power of the merge rank, counted from 1.
    Fix TowerBlastDamageMultiplier;
    Fix TowerBlastPushSpeedBase;
    Fix TowerBlastPushSpeedAdditionPerRank;

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
