#include "GameLogic/Items/TimedResourceConfiguration.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& TimedResourceConfiguration::GetJsonInfo()
{
    using Self = TimedResourceConfiguration;
    static const JsonInfo info = Describe<Self>("TimedResourceConfiguration")
                                     .Member("productionIntervalSeconds", &Self::ProductionIntervalSeconds)
                                     .Member("productionIntervalAmount", &Self::ProductionIntervalAmount, Optional);
    return info;
}

} // namespace GameLogic
