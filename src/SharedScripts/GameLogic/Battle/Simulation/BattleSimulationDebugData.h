#pragma once

#include "Support/List.h"

#include <string>

namespace Support {
class JsonInfo;
}

namespace GameLogic {

using namespace Support;

/// The log of one tick.
class BattleTickDebugData {
public:
    class TickDebugData {
    public:
        std::string Identifier;
        std::string Value;

        static JsonInfo GetJsonInfo();
    };

    int Tick = 0;
    List<TickDebugData> TickData;
    /// Not stored. Names the side in a comparison.
    bool IsServer = false;

    /// Depends neither on the order of the entries nor on the machine.
    int GetHash() const;
    /// All entries, one per line.
    std::string ToString() const;
    /// The differences, whatever the order of the entries; empty when there are none.
    std::string Diff(const BattleTickDebugData& other) const;

    static JsonInfo GetJsonInfo();
};

/// The log of a simulation by ticks, for finding where the battles of client and server diverge.
class BattleSimulationDebugData {
public:
    /// The most ticks that a client should send.
    static constexpr int ClientTickLimit = 500;

    List<BattleTickDebugData> TickData;

    /// The first ticks.
    BattleSimulationDebugData Take(int count) const;

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
