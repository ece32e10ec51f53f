/*
 * Maps the refill interval and its yield to JSON; a missing yield stays 0, which
 * TimedResourceState::Init raises to 1.
 */
#include "GameLogic/Items/TimedResourceConfiguration.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

JsonInfo TimedResourceConfiguration::GetJsonInfo()
{
    using Self = TimedResourceConfiguration;
    return Describe<Self>("TimedResourceConfiguration")
        .Member("productionIntervalSeconds", &Self::ProductionIntervalSeconds)
        .Member("productionIntervalAmount", &Self::ProductionIntervalAmount, Optional);
}

} // namespace GameLogic
