#include "GameLogic/Levels/MonsterWaveConfiguration.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& MonsterGroupFormation::GetJsonInfo()
{
    using Formation = MonsterGroupFormation;
    static const JsonInfo info = Describe<Formation>("MonsterGroupFormation")
                                     .Member("width", &Formation::Width)
                                     .Member("scattered", &Formation::Scattered, Optional)
                                     .Member("sit", &Formation::SpawnIntervalSubTicks, Optional)
                                     .Member("ntc", &Formation::NavigateTowardsCenter, Optional);
    return info;
}

const JsonInfo& MonsterGroupConfiguration::GetJsonInfo()
{
    using Group = MonsterGroupConfiguration;
    static const JsonInfo info = Describe<Group>("MonsterGroupConfiguration")
                                     .Member("monsterId", &Group::MonsterId)
                                     .Member("monsterHealthMultiplier", &Group::MonsterHealthMultiplier)
                                     .Member("monsterAmountMultiplier", &Group::MonsterAmountMultiplier)
                                     .Member("level", &Group::Level)
                                     .Member("formation", &Group::Formation, Optional)
                                     .Member("dst", &Group::DelaySubTicks, Optional);
    return info;
}

const JsonInfo& MonsterWaveConfiguration::GetJsonInfo()
{
    using Wave = MonsterWaveConfiguration;
    static const JsonInfo info = Describe<Wave>("MonsterWaveConfiguration")
                                     .Member("groupsByPath", &Wave::GroupsByPath)
                                     .Member("monsterEnergyMultiplier", &Wave::MonsterEnergyMultiplier, Optional)
                                     .Member("monsterHealthMultiplier", &Wave::MonsterHealthMultiplier)
                                     .Member("monsterAmountMultiplier", &Wave::MonsterAmountMultiplier);
    return info;
}

} // namespace GameLogic
