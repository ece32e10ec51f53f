/*
 * Describes the JSON form of a battle's joker state, where the forced card and the fixed hands may
 * be left out.
 */
#include "GameLogic/Battle/JokerData.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

JsonInfo JokerData::GetJsonInfo()
{
    return Describe<JokerData>("JokerData")
        .Member("jokersEnabled", &JokerData::JokersEnabled)
        .Member("drawChanceStartingValue", &JokerData::DrawChanceStartingValue)
        .Member("forcedJokerCard", &JokerData::ForcedJokerCard, Optional)
        .Member("fixedJokerHands", &JokerData::FixedJokerHands, Optional);
}

} // namespace GameLogic
