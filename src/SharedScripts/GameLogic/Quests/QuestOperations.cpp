/*
 * Describes the refresh operation for JSON, without members of its own.
 */
#include "GameLogic/Quests/QuestOperations.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

JsonInfo RefreshQuestsOperation::GetJsonInfo()
{
    return Describe<RefreshQuestsOperation, Operation>("RefreshQuestsOperation");
}

} // namespace GameLogic
