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

    int BaseDamage() const override { return DamageData.BaseAmount; }

protected:
    HittingWeaponDefinition(const WeaponConfiguration& config, const WeaponHitConfiguration& hits,
        const WeaponOwner& owner, std::optional<int> damageIntervalTicks = std::nullopt,
        GameLogic::PushType pushType = GameLogic::PushType::Inertia);

    /// Derives the hit.
    void RefreshValues() override;

    HitData MakeHit(const IntMergeRankStat& damage, const FixMergeRankStat& criticalHitChance,
        const IntMergeRankStat& criticalHitDamage) const;
    /// The hit less a part of its damage; none when the part is 0.
    std::optional<HitData> MakeMinimumHit(Fix damageReduction) const;
    /// A hit that does nothing but leave the status effect.
    HitData MakeStatusEffectHit() const;

    /// A trigger as wide as the weapon.
    CircleColliderConfiguration MakeSizeCollider() const { return CircleColliderConfiguration(true, Size / 2); }
    /// The area of a splash, or none when it has no radius.
    static std::optional<CircleColliderConfiguration> MakeSplashCollider(Fix radius);

private:
    const WeaponHitConfiguration& _hits;
    const GameLogic::PushType _pushType;
};

} // namespace GameLogic
