#include "GameLogic/Battle/TargetingConfiguration.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& TargetingConfiguration::GetJsonInfo()
{
    using Targeting = TargetingConfiguration;
    static const JsonInfo info
        = Describe<Targeting>("TargetingConfiguration")
              .Member("id", &Targeting::Id)
              .Member("waypointDistanceWeight", &Targeting::WaypointDistanceWeight, Optional)
              .Member("healthWeight", &Targeting::HealthWeight, Optional)
              .Member("castleDamageWeight", &Targeting::CastleDamageWeight, Optional)
              .Member("sizeWeight", &Targeting::SizeWeight, Optional)
              .Member("ignoreHealthComparisonBetweenSameCategory",
                  &Targeting::IgnoreHealthComparisonBetweenSameCategory, Optional)
              .Member("statusEffectAttributesToCheck", &Targeting::StatusEffectAttributesToCheck, Optional)
              .Member("statusEffectWeight", &Targeting::StatusEffectWeight, Optional)
              .Member("ticksBeforeShootingWhenTargetBecomesLocked",
                  &Targeting::TicksBeforeShootingWhenTargetBecomesLocked, Optional)
              .Member("useEstimatedHealthForAliveCheck", &Targeting::UseEstimatedHealthForAliveCheck, Optional);
    return info;
}

} // namespace GameLogic
