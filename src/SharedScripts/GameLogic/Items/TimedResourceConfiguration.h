#pragma once

#include "GameLogic/Ids.h"

namespace GameLogic {

/// How fast something comes back by itself.
class TimedResourceConfiguration {
public:
    int ProductionIntervalSeconds = 0;
    int ProductionIntervalAmount = 0;

    static const JsonInfo& GetJsonInfo();
};

} // namespace GameLogic
