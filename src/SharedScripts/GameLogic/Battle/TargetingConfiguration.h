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

/// Which of two monsters a tower prefers: a weighted sum of comparisons. A negative weight turns a comparison round.
class TargetingConfiguration {
public:
    TargetingConfigId Id;
    /// Prefers who is nearer to the castle.
    int WaypointDistanceWeight = 0;
    /// Prefers who has more health.
    int HealthWeight = 0;
    /// Prefers who takes more lives.
    int CastleDamageWeight = 0;
    int SizeWeight = 0;
    /// Between two monsters of one category only the living is told from the dead.
    bool IgnoreHealthComparisonBetweenSameCategory = false;
    /// Prefers who has one of the effects.
    std::optional<List<StatusEffectAttributeType>> StatusEffectAttributesToCheck;
    int StatusEffectWeight = 0;
    /// A tower whose target died while it loaded takes another one only while so many loading ticks remain. Never, when
    /// it is negative.
    int TicksBeforeShootingWhenTargetBecomesLocked = 0;
    /// Counts the hits that are on their way.
    bool UseEstimatedHealthForAliveCheck = false;

    int GetTargetHealth(const MonsterEntity& target) const;
    bool IsTargetAlive(const MonsterEntity& target) const { return GetTargetHealth(target) > 0; }

    /// Whether the candidate is better than the other one. Who came first stays when they are equal.
    MonsterEntity& GetPreferredTarget(MonsterEntity& candidate, MonsterEntity& other) const;

    static const JsonInfo& GetJsonInfo();

private:
    int CompareByFutureHealthThreat(const MonsterEntity& a, const MonsterEntity& b) const;
    int CompareByStatusEffect(const MonsterEntity& a, const MonsterEntity& b) const;
};

} // namespace GameLogic
