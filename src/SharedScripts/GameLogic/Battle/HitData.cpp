/*
 * Copies, blends and rolls hit values without changing the hit they are called on.
 */
#include "GameLogic/Battle/HitData.h"

namespace GameLogic {

namespace {

int LerpInt(int a, int b, Fix t)
{
    // Rounds to the nearest whole number instead of cutting off: 10 and 20 at 0.3 give 13.
    return Fix::RoundToInt(Fix::Lerp(Fix::FromInt(a), Fix::FromInt(b), t));
}

} // namespace

HitData HitData::CopyWithoutStatusEffect() const
{
    HitData copy = *this;
    copy.StatusEffect = nullptr;
    return copy;
}

bool HitData::RollCriticalHit(IRandom& random) const
{
    // The order of the tests matters: drawing first would advance the generator for every hit and
    // shift all later results.
    return CriticalHitChance > Fix::Zero && Fix::Random(random, Fix::Zero, Fix::One) < CriticalHitChance;
}

HitData HitData::Lerp(const HitData& hit1, const HitData& hit2, Fix t)
{
    HitData hit = hit1;
    hit.BaseAmount = LerpInt(hit1.BaseAmount, hit2.BaseAmount, t);
    hit.HitIntervalTicks = LerpInt(hit1.HitIntervalTicks, hit2.HitIntervalTicks, t);
    hit.CriticalHitAmount = LerpInt(hit1.CriticalHitAmount, hit2.CriticalHitAmount, t);
    hit.PushSpeed = Fix::Lerp(hit1.PushSpeed, hit2.PushSpeed, t);
    hit.CriticalHitChance = Fix::Lerp(hit1.CriticalHitChance, hit2.CriticalHitChance, t);
    return hit;
}

} // namespace GameLogic
