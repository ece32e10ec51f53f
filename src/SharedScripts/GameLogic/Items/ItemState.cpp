#include "GameLogic/Items/ItemState.h"

#include "Support/Json/JsonInfo.h"
#include "Support/Text.h"

namespace GameLogic {

std::string ItemState::ToString() const
{
    return Format("Item id:{0}, amount:{1}", {Id.ToString(), std::to_string(Amount)});
}

const JsonInfo& ItemState::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<ItemState>("ItemState").Member("id", &ItemState::Id).Member("amount", &ItemState::Amount);
    return info;
}

} // namespace GameLogic
