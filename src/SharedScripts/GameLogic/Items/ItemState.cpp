/*
 * Gives an item amount its readable text and the JSON names under which its id and amount are
 * stored.
 */
#include "GameLogic/Items/ItemState.h"

#include "Support/Json/JsonInfo.h"
#include "Support/Text.h"

namespace GameLogic {

std::string ItemState::ToString() const
{
    return Format("Item id:{0}, amount:{1}", {Id.ToString(), std::to_string(Amount)});
}

JsonInfo ItemState::GetJsonInfo()
{
    return Describe<ItemState>("ItemState").Member("id", &ItemState::Id).Member("amount", &ItemState::Amount);
}

} // namespace GameLogic
