#include "GameLogic/Fusion/FuseCardsOperation.h"

#include "GameLogic/Cards/CardInstance.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& FuseCardsOperation::GetJsonInfo()
{
    static const JsonInfo info = Describe<FuseCardsOperation, Operation>("FuseCardsOperation")
                                     .Member("cardsToFuse", &FuseCardsOperation::CardsToFuse)
                                     .Member("type", &FuseCardsOperation::Type)
                                     .Member("isSuccess", &FuseCardsOperation::IsSuccess);
    return info;
}

} // namespace GameLogic
