#pragma once

#include "GameLogic/Ids.h"
#include "Support/Fix.h"

namespace Support {
class JsonInfo;
}

namespace GameLogic {

enum class TowerPropertyType { Range, Targeting };
ENUM_NAMES(TowerPropertyType, Range, Targeting)

/// What a tower is like beside its weapon.
class TowerPropertyConfiguration {
public:
    TowerPropertyConfigId Id;
    /// The card screens don't list it.
    bool IsHidden = false;

    virtual ~TowerPropertyConfiguration() = default;
    virtual TowerPropertyType GetTowerPropertyType() const = 0;

    static const JsonInfo& GetJsonInfo();
};

class RangeTowerPropertyConfiguration final : public TowerPropertyConfiguration {
public:
    Fix Range;

    TowerPropertyType GetTowerPropertyType() const override { return TowerPropertyType::Range; }

    static const JsonInfo& GetJsonInfo();
};

class TargetingTowerPropertyConfiguration final : public TowerPropertyConfiguration {
public:
    GameLogic::TargetingConfigId TargetingConfigId;

    TowerPropertyType GetTowerPropertyType() const override { return TowerPropertyType::Targeting; }

    static const JsonInfo& GetJsonInfo();
};

/// The blast with which a tower with the skill pushes the monsters around it away.
class TowerSkillConfiguration {
public:
    /// Times the third power of the merge rank, counted from 1.
    Fix TowerBlastDamageMultiplier;
    Fix TowerBlastPushSpeedBase;
    Fix TowerBlastPushSpeedAdditionPerRank;

    static const JsonInfo& GetJsonInfo();
};

} // namespace GameLogic
