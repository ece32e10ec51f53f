#pragma once

#include "Support/List.h"

#include <string>

namespace Support {
class JsonInfo;
}

namespace GameLogic {

using namespace Support;

/// What a simulation logged in one tick.
class BattleTickDebugData {
public:
    class TickDebugData {
    public:
        std::string Identifier;
        std::string Value;

        static const JsonInfo& GetJsonInfo();
    };

    int Tick = 0;
    List<TickDebugData> TickData;

    static const JsonInfo& GetJsonInfo();
};

/// The log of a simulation, tick by tick, to find where the battles of client and server part ways.
class BattleSimulationDebugData {
public:
    List<BattleTickDebugData> TickData;
    bool LoggingEnabled = false;

    static const JsonInfo& GetJsonInfo();
};

} // namespace GameLogic
