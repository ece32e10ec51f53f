#include "GameLogic/Battle/BattlefieldConfiguration.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& TowerSlotConfiguration::GetJsonInfo()
{
    static const JsonInfo info = Describe<TowerSlotConfiguration>("TowerSlotConfiguration")
                                     .Member("position", &TowerSlotConfiguration::Position);
    return info;
}

const JsonInfo& DangerAreaInstanceConfiguration::GetJsonInfo()
{
    static const JsonInfo info = Describe<DangerAreaInstanceConfiguration>("DangerAreaInstanceConfiguration")
                                     .Member("min", &DangerAreaInstanceConfiguration::Min)
                                     .Member("max", &DangerAreaInstanceConfiguration::Max);
    return info;
}

const JsonInfo& BattlefieldConfiguration::GetJsonInfo()
{
    using Battlefield = BattlefieldConfiguration;
    static const JsonInfo info = Describe<Battlefield>("BattlefieldConfiguration")
                                     .Member("id", &Battlefield::Id)
                                     .Member("paths", &Battlefield::Paths)
                                     .Member("towerSlots", &Battlefield::TowerSlots)
                                     .Member("dangerAreas", &Battlefield::DangerAreas);
    return info;
}

} // namespace GameLogic
