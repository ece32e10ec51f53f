#pragma once

#include "GameLogic/Ids.h"

namespace GameLogic {

/// Capacity and refill time of a timed resource.
class TimedResourceConfiguration {
public:
    int ProductionIntervalSeconds = 0;
    int ProductionIntervalAmount = 0;

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
