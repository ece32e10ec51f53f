#pragma once

#include "GameLogic/Battle/HitData.h"
#include "GameLogic/Battle/HitMultipliers.h"
#include "Support/FixVector2.h"
#include "Support/Suid.h"

namespace GameLogic {

class MonsterEntity;

DEFINE_ENUM(HitSourceType, Direct, Environment, StatusEffect);

/// Anything that hits monsters: a weapon, a tower with the skill, a danger area, a status effect or a healing monster.
class IHitSource {
public:
    /// Monsters remember when each source may hit them again. Sources without an id have no interval.
    virtual Suid GetHitSourceSuid() const = 0;
    virtual HitSourceType GetHitSourceType() const { return HitSourceType::Direct; }
    virtual int BaseDamage() const = 0;
    virtual FixVector2 GetPushVelocity(const MonsterEntity& target, const HitData& hit) const = 0;

    /// Called by the monster that was hit. The applied amount is the change of its health.
    virtual void OnHit(Suid hitEntitySuid, int amount, int appliedAmount, HitSourceType damageSourceType) = 0;

protected:
    ~IHitSource() = default;
};

/// What made a hit stronger or weaker, for its display.
struct HitModifiers {
    HitMultipliers DamageTypeMultipliers;
    HitMultipliers MonsterPropertyMultipliers;
    HitMultipliers DirectDamageMultipliers;
    bool IsCriticalHit = false;
    bool HasStatusEffectResistance = false;

    /// Without the direct damage.
    HitMultipliers TotalDamageTypeMultipliers() const
    {
        return HitMultipliers().Multiply(DamageTypeMultipliers).Multiply(MonsterPropertyMultipliers);
    }
};

} // namespace GameLogic
