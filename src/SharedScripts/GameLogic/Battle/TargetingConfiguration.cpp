/*
 * Chooses between two monsters by a vote: each criterion yields 1, 0 or -1, is multiplied by its
 * weight and added up, and the sign of the sum decides. The size of a difference therefore does
 * not matter, just its direction. GetTargetHealth feeds both the health comparison and
 * IsTargetAlive, so UseEstimatedHealthForAliveCheck changes them together.
 */
#include "GameLogic/Battle/TargetingConfiguration.h"

#include "GameLogic/Battle/Simulation/MonsterEntity.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

namespace {

/// 1 for the larger one, -1 for the smaller one.
template <typename T> int Compare(T a, T b)
{
    // Bools work too: true counts as the larger one.
    return (a > b) - (a < b);
}

int CompareByDistanceFromCastleThreat(const MonsterEntity& a, const MonsterEntity& b)
{
    // The arguments are swapped, since less distance is the greater threat: with a at 2 and b at
    // 5, Compare(5, 2) gives 1 for a.
    const int byWaypoints = Compare(b.WaypointDistanceFromCastle(), a.WaypointDistanceFromCastle());
    // Squared distances have the same order as the real ones and need no square root.
    return byWaypoints != 0 ? byWaypoints
                            : Compare(b.DistanceToNextWaypointSquared(), a.DistanceToNextWaypointSquared());
}

} // namespace

int TargetingConfiguration::GetTargetHealth(const MonsterEntity& target) const
{
    return UseEstimatedHealthForAliveCheck ? target.EstimatedFutureHealth() : target.Health();
}

MonsterEntity& TargetingConfiguration::GetPreferredTarget(MonsterEntity& candidate, MonsterEntity& other) const
{
    const MonsterDefinition& a = *candidate.BaseDefinition;
    const MonsterDefinition& b = *other.BaseDefinition;
    // Called for every pair of monsters in range, so comparisons without a weight are skipped.
    int sum = 0;
    if (WaypointDistanceWeight != 0)
        sum += WaypointDistanceWeight * CompareByDistanceFromCastleThreat(candidate, other);
    if (HealthWeight != 0)
        sum += HealthWeight * CompareByFutureHealthThreat(candidate, other);
    if (CastleDamageWeight != 0)
        sum += CastleDamageWeight * Compare(a.CastleDamage, b.CastleDamage);
    if (SizeWeight != 0)
        sum += SizeWeight * Compare(a.Size, b.Size);
    if (StatusEffectWeight != 0)
        sum += StatusEffectWeight * CompareByStatusEffect(candidate, other);
    // With a waypoint weight of 3 and a health weight of -2, a nearer and healthier candidate gets
    // 3 - 2 = 1 and wins. A sum of 0 returns the other one, so the order of the arguments decides
    // a tie.
    return sum > 0 ? candidate : other;
}

int TargetingConfiguration::CompareByFutureHealthThreat(const MonsterEntity& a, const MonsterEntity& b) const
{
    // Two living monsters of one category compare as 0 here, whatever their health.
    if (IgnoreHealthComparisonBetweenSameCategory && a.BaseDefinition->Category == b.BaseDefinition->Category)
        return Compare(IsTargetAlive(a), IsTargetAlive(b));
    return Compare(GetTargetHealth(a), GetTargetHealth(b));
}

int TargetingConfiguration::CompareByStatusEffect(const MonsterEntity& a, const MonsterEntity& b) const
{
    // GetPreferredTarget comes here when the weight is not 0, which makes the attribute list
    // mandatory.
    if (!StatusEffectAttributesToCheck)
        ThrowNullReference();
    return Compare(
        a.HasAnyStatusEffect(*StatusEffectAttributesToCheck), b.HasAnyStatusEffect(*StatusEffectAttributesToCheck));
}

JsonInfo TargetingConfiguration::GetJsonInfo()
{
    using Targeting = TargetingConfiguration;
    return Describe<Targeting>("TargetingConfiguration")
        .Member("id", &Targeting::Id)
        .Member("waypointDistanceWeight", &Targeting::WaypointDistanceWeight, Optional)
        .Member("healthWeight", &Targeting::HealthWeight, Optional)
        .Member("castleDamageWeight", &Targeting::CastleDamageWeight, Optional)
        .Member("sizeWeight", &Targeting::SizeWeight, Optional)
        .Member("ignoreHealthComparisonBetweenSameCategory", &Targeting::IgnoreHealthComparisonBetweenSameCategory,
            Optional)
        .Member("statusEffectAttributesToCheck", &Targeting::StatusEffectAttributesToCheck, Optional)
        .Member("statusEffectWeight", &Targeting::StatusEffectWeight, Optional)
        .Member("ticksBeforeShootingWhenTargetBecomesLocked", &Targeting::TicksBeforeShootingWhenTargetBecomesLocked,
            Optional)
        .Member("useEstimatedHealthForAliveCheck", &Targeting::UseEstimatedHealthForAliveCheck, Optional);
}

} // namespace GameLogic
