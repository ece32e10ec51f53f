#include "GameLogic/Pvp/MonsterLootChestState.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& MonsterLootChestState::GetJsonInfo()
{
    using Chest = MonsterLootChestState;
    static const JsonInfo info = Describe<Chest>("MonsterLootChestState")
                                     .Member("lastCollectTime", &Chest::_lastCollectTime)
                                     .Member("rewardSeed", &Chest::_rewardSeed)
                                     .Member("referenceMonsterPower", &Chest::_referenceMonsterPower);
    return info;
}

} // namespace GameLogic
