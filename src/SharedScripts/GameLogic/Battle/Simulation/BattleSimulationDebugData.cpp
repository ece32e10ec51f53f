#include "GameLogic/Battle/Simulation/BattleSimulationDebugData.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& BattleTickDebugData::TickDebugData::GetJsonInfo()
{
    static const JsonInfo info = Describe<TickDebugData>("TickDebugData")
                                     .Member("i", &TickDebugData::Identifier)
                                     .Member("v", &TickDebugData::Value);
    return info;
}

const JsonInfo& BattleTickDebugData::GetJsonInfo()
{
    static const JsonInfo info = Describe<BattleTickDebugData>("BattleTickDebugData")
                                     .Member("t", &BattleTickDebugData::Tick)
                                     .Member("e", &BattleTickDebugData::TickData);
    return info;
}

const JsonInfo& BattleSimulationDebugData::GetJsonInfo()
{
    static const JsonInfo info = Describe<BattleSimulationDebugData>("BattleSimulationDebugData")
                                     .Member("tickDebugData", &BattleSimulationDebugData::TickData);
    return info;
}

} // namespace GameLogic
