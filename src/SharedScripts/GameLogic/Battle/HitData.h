#pragma once

#include "GameLogic/Enums.h"
#include "Support/Fix.h"

namespace Support {
class IRandom;
}

namespace GameLogic {

using namespace Support;

class StatusEffectConfiguration;
class WeaponDefinition;

/// Which way a hit pushes, seen from the weapon.
DEFINE_ENUM(PushType, None, Inertia, Away, Towards, Perpendicular);

/// The numbers of one hit. It is a plain value, since battles make and change them in every tick. The status effect
/// belongs to the configuration, the weapon to the battle; both may be null.
struct HitData {
    /// Negative amounts heal.
    int BaseAmount = 0;
    GameLogic::DamageType DamageType {};
    /// Between two hits of the same source on the same target.
    int HitIntervalTicks = 0;
    const StatusEffectConfiguration* StatusEffect = nullptr;
    GameLogic::PushType PushType {};
    Fix PushSpeed;
    const WeaponDefinition* SourceWeapon = nullptr;
    /// Replaces the base amount in a critical hit.
    int CriticalHitAmount = 0;
    Fix CriticalHitChance;

    HitData CopyWithoutStatusEffect() const;

    /// Draws only when there is a chance.
    bool RollCriticalHit(IRandom& random) const;

    /// Interpolates between two hits, or beyond them. Everything but the numbers comes from the first.
    static HitData Lerp(const HitData& hit1, const HitData& hit2, Fix t);
};

} // namespace GameLogic
