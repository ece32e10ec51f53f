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
    /// Not stored. It only names the side in a comparison.
    bool IsServer = false;

    /// The same for the same entries in any order, on every machine.
    int GetHash() const;
    /// All entries, one a line.
    std::string ToString() const;
    /// What the two sides logged differently, whatever the order; empty when they agree.
    std::string Diff(const BattleTickDebugData& other) const;

    static const JsonInfo& GetJsonInfo();
};

/// The log of a simulation, tick by tick, to find where the battles of client and server part ways.
class BattleSimulationDebugData {
public:
    List<BattleTickDebugData> TickData;

    /// The first ticks.
    BattleSimulationDebugData Take(int count) const;

    static const JsonInfo& GetJsonInfo();
};

} // namespace GameLogic
