#include "GameLogic/Battle/JokerData.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& JokerData::GetJsonInfo()
{
    static const JsonInfo info = Describe<JokerData>("JokerData")
                                     .Member("jokersEnabled", &JokerData::JokersEnabled)
                                     .Member("drawChanceStartingValue", &JokerData::DrawChanceStartingValue)
                                     .Member("forcedJokerCard", &JokerData::ForcedJokerCard, Optional)
                                     .Member("fixedJokerHands", &JokerData::FixedJokerHands, Optional);
    return info;
}

} // namespace GameLogic
