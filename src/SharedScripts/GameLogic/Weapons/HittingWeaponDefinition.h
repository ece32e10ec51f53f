#pragma once

#include "GameLogic/Battle/ColliderConfiguration.h"
#include "GameLogic/Battle/HitData.h"
#include "GameLogic/Weapons/WeaponDefinition.h"
#include "Support/Ref.h"

namespace GameLogic {

/// A weapon that hits, as most kinds do.
class HittingWeaponDefinition : public WeaponDefinition {
public:
    /// The status effect of each hit, or null.
    const StatusEffectConfiguration* const StatusEffect;
    const Fix PushSpeed;
    HitData DamageData;
    /// The shape that touches the monsters: a circular trigger of the weapon's size, unless the kind has its own.
    ColliderConfiguration Collider;

    int BaseDamage() const override { return DamageData.BaseAmount; }
    int GetMarkingDamage(const MonsterEntity& target) const override;

protected:
    HittingWeaponDefinition(const WeaponConfiguration& config, const WeaponHitConfiguration& hits,
        const WeaponOwner& owner, GameLogic::PushType pushType);

    /// Computes the hit and the collider.
    void RefreshValues() override;

    HitData MakeHit(const IntMergeRankStat& damage, const FixMergeRankStat& criticalHitChance,
        const IntMergeRankStat& criticalHitDamage) const;
    /// The hit with less damage; none when the reduction is 0.
    std::optional<HitData> MakeMinimumHit(Fix damageReduction) const;
    /// A hit that only applies the status effect.
    HitData MakeStatusEffectHit() const;
    /// The area of a splash; none when the radius is 0.
    static std::optional<CircleColliderConfiguration> MakeSplashCollider(Fix radius);

private:
    const WeaponHitConfiguration& _hits;
    const GameLogic::PushType _pushType;
};

/// Base of a kind, with its type of configuration. A hit pushes in the direction of the weapon, unless the
/// configuration says otherwise.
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
