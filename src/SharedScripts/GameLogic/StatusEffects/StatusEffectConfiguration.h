#pragma once

#include "GameLogic/Battle/MergeRankStat.h"
#include "GameLogic/StatusEffects/StatusEffectRegistry.h"
#include "Support/Ref.h"

namespace GameLogic {

/// One part of a status effect: a slow, a damage over time or a wind.
class StatusEffectAttributeConfiguration {
public:
    /// Does not expire, and is applied at most once per status effect.
    bool Persistent = false;
    std::optional<IntMergeRankStat> DurationTicks;

    virtual ~StatusEffectAttributeConfiguration() = default;
    virtual StatusEffectAttributeType GetStatusEffectAttributeType() const = 0;

    /// Ranks and levels of the weapon's tower raise duration and strength. Null gives the base values.
    int GetDurationTicks(const WeaponDefinition* weaponDefinition) const;

    virtual StatusEffectAttributeInstance CreateInstance(IHitSource& source,
        const StatusEffectConfiguration& parentStatusEffect, const WeaponDefinition* parentWeapon, int firstTick) const;

    static JsonInfo GetJsonInfo();
};

class SlowStatusEffectAttributeConfiguration final : public StatusEffectAttributeConfiguration {
public:
    /// The part of the speed that is removed.
    FixMergeRankStat PercentageEffect;

    StatusEffectAttributeType GetStatusEffectAttributeType() const override { return StatusEffectAttributeType::Slow; }

    Fix GetPercentageEffect(const WeaponDefinition* weaponDefinition) const;

    StatusEffectAttributeInstance CreateInstance(IHitSource& source,
        const StatusEffectConfiguration& parentStatusEffect, const WeaponDefinition* parentWeapon,
        int firstTick) const override;

    static JsonInfo GetJsonInfo();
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

    int GetDamage(const IHitSource& source) const;
    int GetDamage(const WeaponDefinition& weaponDefinition) const;

    StatusEffectAttributeInstance CreateInstance(IHitSource& source,
        const StatusEffectConfiguration& parentStatusEffect, const WeaponDefinition* parentWeapon,
        int firstTick) const override;

    static JsonInfo GetJsonInfo();
};

class WindStatusEffectAttributeConfiguration final : public StatusEffectAttributeConfiguration {
public:
    FixVector2 PushDirection;
    int DamageIntervalTicks = 0;
    FixMergeRankStat PushSpeed;

    StatusEffectAttributeType GetStatusEffectAttributeType() const override { return StatusEffectAttributeType::Wind; }

    Fix GetPushSpeed(const WeaponDefinition* weaponDefinition) const;

    StatusEffectAttributeInstance CreateInstance(IHitSource& source,
        const StatusEffectConfiguration& parentStatusEffect, const WeaponDefinition* parentWeapon,
        int firstTick) const override;

    static JsonInfo GetJsonInfo();
};

/// What a hit applies to a monster besides its damage.
class StatusEffectConfiguration {
public:
    StatusEffectConfigId Id;
    List<Ref<StatusEffectAttributeConfiguration>> Attributes;

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
