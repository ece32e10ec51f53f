#pragma once

#include "GameLogic/Battle/MergeRankStat.h"
#include "GameLogic/Enums.h"
#include "GameLogic/StatusEffects/StatusEffectAttributeType.h"
#include "Support/FixVector2.h"
#include "Support/Ref.h"

namespace GameLogic {

/// One part of a status effect: a slow, a damage over time or a wind.
class StatusEffectAttributeConfiguration {
public:
    /// Never ends by time, and comes at most once from the same status effect.
    bool Persistent = false;
    std::optional<IntMergeRankStat> DurationTicks;

    virtual ~StatusEffectAttributeConfiguration() = default;
    virtual StatusEffectAttributeType GetStatusEffectAttributeType() const = 0;

    static const JsonInfo& GetJsonInfo();
};

class SlowStatusEffectAttributeConfiguration final : public StatusEffectAttributeConfiguration {
public:
    /// The part of the speed that is taken away.
    FixMergeRankStat PercentageEffect;

    StatusEffectAttributeType GetStatusEffectAttributeType() const override { return StatusEffectAttributeType::Slow; }

    static const JsonInfo& GetJsonInfo();
};

class DamageOverTimeStatusEffectAttributeConfiguration final : public StatusEffectAttributeConfiguration {
public:
    IntMergeRankStat Damage;
    /// The part of the source's own damage that is added to each hit.
    Fix InheritedDamagePercentage;
    GameLogic::DamageType DamageType {};
    int DamageIntervalTicks = 0;

    StatusEffectAttributeType GetStatusEffectAttributeType() const override
    {
        return StatusEffectAttributeType::DamageOverTime;
    }

    static const JsonInfo& GetJsonInfo();
};

class WindStatusEffectAttributeConfiguration final : public StatusEffectAttributeConfiguration {
public:
    FixVector2 PushDirection;
    int DamageIntervalTicks = 0;
    FixMergeRankStat PushSpeed;

    StatusEffectAttributeType GetStatusEffectAttributeType() const override { return StatusEffectAttributeType::Wind; }

    static const JsonInfo& GetJsonInfo();
};

/// What a hit leaves on a monster.
class StatusEffectConfiguration {
public:
    StatusEffectConfigId Id;
    List<Ref<StatusEffectAttributeConfiguration>> Attributes;

    static const JsonInfo& GetJsonInfo();
};

} // namespace GameLogic
