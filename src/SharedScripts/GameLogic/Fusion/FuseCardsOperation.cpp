/*
 * Describes a fusion request as JSON on top of its Operation base; the resulting cards and bonuses
 * are left out of the description.
 */
#include "GameLogic/Fusion/FuseCardsOperation.h"

#include "GameLogic/Cards/CardInstance.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

JsonInfo FuseCardsOperation::GetJsonInfo()
{
    return Describe<FuseCardsOperation, Operation>("FuseCardsOperation")
        .Member("cardsToFuse", &FuseCardsOperation::CardsToFuse)
        .Member("type", &FuseCardsOperation::Type)
        .Member("isSuccess", &FuseCardsOperation::IsSuccess);
}

} // namespace GameLogic
