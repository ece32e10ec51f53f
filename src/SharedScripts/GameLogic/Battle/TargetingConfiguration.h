#pragma once

#include "GameLogic/Ids.h"
#include "GameLogic/StatusEffects/StatusEffectAttributeType.h"
#include "Support/List.h"

#include <optional>

namespace Support {
class JsonInfo;
}

namespace GameLogic {

class MonsterEntity;

/// Which of two monsters a tower prefers: a weighted sum of comparisons. A negative weight reverses its comparison.
class TargetingConfiguration {
public:
    TargetingConfigId Id;
    /// Prefers the monster that is nearer to the castle.
    int WaypointDistanceWeight = 0;
    /// Prefers the one with more health.
    int HealthWeight = 0;
    /// Prefers the one that takes more lives.
    int CastleDamageWeight = 0;
    int SizeWeight = 0;
    /// Between two monsters of one category, health only counts as alive or dead.
    bool IgnoreHealthComparisonBetweenSameCategory = false;
    /// Prefers a monster with one of these effects.
    std::optional<List<StatusEffectAttributeType>> StatusEffectAttributesToCheck;
    int StatusEffectWeight = 0;
    /// When its target dies while the tower loads, it takes another one only if at least this many loading ticks
    /// remain; never, when it is negative.
    int TicksBeforeShootingWhenTargetBecomesLocked = 0;
    /// Passes over monsters that will die of the hits on their way, as long as there are others.
    bool UseEstimatedHealthForAliveCheck = false;

    int GetTargetHealth(const MonsterEntity& target) const;
    bool IsTargetAlive(const MonsterEntity& target) const { return GetTargetHealth(target) > 0; }

    /// The better one; the other one when they are equal.
    MonsterEntity& GetPreferredTarget(MonsterEntity& candidate, MonsterEntity& other) const;

    static JsonInfo GetJsonInfo();

private:
    int CompareByFutureHealthThreat(const MonsterEntity& a, const MonsterEntity& b) const;
    int CompareByStatusEffect(const MonsterEntity& a, const MonsterEntity& b) const;
};

} // namespace GameLogic
