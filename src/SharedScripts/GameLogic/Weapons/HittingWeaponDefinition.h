#pragma once

#include "GameLogic/Battle/ColliderConfiguration.h"
#include "GameLogic/Battle/HitData.h"
#include "GameLogic/Weapons/WeaponDefinition.h"
#include "Support/Ref.h"

namespace GameLogic {

/// A weapon that hits, as nearly all do.
class HittingWeaponDefinition : public WeaponDefinition {
public:
    /// What each hit leaves, or null.
    const StatusEffectConfiguration* const StatusEffect;
    const Fix PushSpeed;
    HitData DamageData;
    /// What touches the monsters: a trigger as wide as the weapon, if the kind has no shape of its own.
    ColliderConfiguration Collider;

    int BaseDamage() const override { return DamageData.BaseAmount; }
    int GetMarkingDamage(const MonsterEntity& target) const override;

protected:
    HittingWeaponDefinition(const WeaponConfiguration& config, const WeaponHitConfiguration& hits,
        const WeaponOwner& owner, GameLogic::PushType pushType);

    /// Derives the hit and the collider.
    void RefreshValues() override;

    HitData MakeHit(const IntMergeRankStat& damage, const FixMergeRankStat& criticalHitChance,
        const IntMergeRankStat& criticalHitDamage) const;
    /// The hit less a part of its damage; none when the part is 0.
    std::optional<HitData> MakeMinimumHit(Fix damageReduction) const;
    /// A hit that does nothing but leave the status effect.
    HitData MakeStatusEffectHit() const;
    /// The area of a splash, or none when it has no radius.
    static std::optional<CircleColliderConfiguration> MakeSplashCollider(Fix radius);

private:
    const WeaponHitConfiguration& _hits;
    const GameLogic::PushType _pushType;
};

/// The base of a kind, which knows its own configuration. A weapon takes along whom it pushes, unless the configuration
/// says otherwise.
template <typename TConfiguration> class HittingWeaponDefinitionOf : public HittingWeaponDefinition {
public:
    const TConfiguration& Config;

    HittingWeaponDefinitionOf(const TConfiguration& config, const WeaponOwner& owner)
        : HittingWeaponDefinition(config, config, owner, PushTypeOf(config)), Config(config)
    {
        if constexpr (std::derived_from<TConfiguration, WeaponRepeatedHitConfiguration>)
            DamageIntervalTicks = config.DamageIntervalTicks + GetIntStatLevelIncrease(StatType::DamageInterval);
    }

private:
    static GameLogic::PushType PushTypeOf(const TConfiguration& config)
    {
        if constexpr (requires { config.PushType; })
            return config.PushType;
        else
            return GameLogic::PushType::Inertia;
    }
};

} // namespace GameLogic
