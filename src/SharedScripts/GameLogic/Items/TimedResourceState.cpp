#include "GameLogic/Items/TimedResourceState.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& TimedResourceState::GetJsonInfo()
{
    static const JsonInfo info = Describe<TimedResourceState>("TimedResourceState")
                                     .Member("lastUpdateAmount", &TimedResourceState::_lastUpdateAmount)
                                     .Member("lastUpdateTime", &TimedResourceState::_lastUpdateTime);
    return info;
}

} // namespace GameLogic
