/*
 * Turns the logs of a battle's ticks into a hash, readable text, a comparison and JSON. The hash,
 * the text and the comparison read the entries of a tick without changing them, so they can be
 * called in any order. Diff names the sides by the IsServer of the two logs, so it must be set on
 * both beforehand.
 */
#include "GameLogic/Battle/Simulation/BattleSimulationDebugData.h"

#include "Support/Json/JsonHandler.h"
#include "Support/Json/JsonInfo.h"

#include <algorithm>

namespace GameLogic {

namespace {

std::string ToLine(const BattleTickDebugData::TickDebugData& entry)
{
    return entry.Identifier + ": " + entry.Value;
}

std::string GetLabel(const BattleTickDebugData& data)
{
    return data.IsServer ? "Server" : "Client";
}

} // namespace

// Sums separate hashes of values and identifiers in an unsigned number, which wraps around on
// overflow. A tick without entries gives 0.
int BattleTickDebugData::GetHash() const
{
    uint32_t hash = 0;
    for (const TickDebugData& entry : TickData)
        hash += JsonHandler::Hash(entry.Value) + JsonHandler::Hash(entry.Identifier);
    return int(hash);
}

std::string BattleTickDebugData::ToString() const
{
    std::string text;
    for (const TickDebugData& entry : TickData)
        text += ToLine(entry) + "\n";
    return text;
}

std::string BattleTickDebugData::Diff(const BattleTickDebugData& other) const
{
    std::string text;
    // A copy, from which every matched entry is taken out. So if x is logged twice here and once
    // in the other log, the first x is compared and the second is reported as present on this side
    // only.
    List<TickDebugData> remaining = other.TickData;
    for (const TickDebugData& entry : TickData) {
        const auto match = std::find_if(remaining.begin(), remaining.end(),
            [&](const TickDebugData& candidate) { return candidate.Identifier == entry.Identifier; });
        if (match == remaining.end()) {
            text += GetLabel(*this) + "-only: " + ToLine(entry) + "\n";
            continue;
        }
        if (match->Value != entry.Value) {
            text += "Both-sides : " + entry.Identifier + " differs:\n\t\t\t\t " + GetLabel(*this) + " " + entry.Value
                + "\n\t\t\t\t " + GetLabel(other) + " " + match->Value + "\n";
        }
        // Must come after the comparison, as it invalidates the iterator.
        remaining.erase(match);
    }
    for (const TickDebugData& entry : remaining)
        text += GetLabel(other) + "-only: " + ToLine(entry) + "\n";
    return text;
}

BattleSimulationDebugData BattleSimulationDebugData::Take(int count) const
{
    BattleSimulationDebugData taken;
    // A count beyond the end gives the whole log, a negative one an empty log.
    for (int i = 0; i < std::min(count, TickData.Count()); ++i)
        taken.TickData.Add(TickData[i]);
    return taken;
}

JsonInfo BattleTickDebugData::TickDebugData::GetJsonInfo()
{
    return Describe<TickDebugData>("TickDebugData")
        .Member("i", &TickDebugData::Identifier)
        .Member("v", &TickDebugData::Value);
}

JsonInfo BattleTickDebugData::GetJsonInfo()
{
    return Describe<BattleTickDebugData>("BattleTickDebugData")
        .Member("t", &BattleTickDebugData::Tick)
        .Member("e", &BattleTickDebugData::TickData);
}

JsonInfo BattleSimulationDebugData::GetJsonInfo()
{
    return Describe<BattleSimulationDebugData>("BattleSimulationDebugData")
        .Member("tickDebugData", &BattleSimulationDebugData::TickData);
}

} // namespace GameLogic
