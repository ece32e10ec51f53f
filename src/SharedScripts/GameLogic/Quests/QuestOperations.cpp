#include "GameLogic/Quests/QuestOperations.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& RefreshQuestsOperation::GetJsonInfo()
{
    static const JsonInfo info = Describe<RefreshQuestsOperation, Operation>("RefreshQuestsOperation");
    return info;
}

} // namespace GameLogic
