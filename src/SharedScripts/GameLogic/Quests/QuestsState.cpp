#include "GameLogic/Quests/QuestsState.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& QuestState::GetJsonInfo()
{
    static const JsonInfo info = Describe<QuestState>("QuestState")
                                     .Member("id", &QuestState::Id)
                                     .Member("startTime", &QuestState::StartTime)
                                     .Member("endTime", &QuestState::EndTime)
                                     .Member("slotId", &QuestState::SlotId)
                                     .Member("isIntro", &QuestState::IsIntro)
                                     .Member("highestCompletedLevelIndex", &QuestState::_highestCompletedLevelIndex);
    return info;
}

const JsonInfo& QuestsState::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<QuestsState>("QuestsState").Member("questStates", &QuestsState::_questStates, MappedBy("slotId"));
    return info;
}

} // namespace GameLogic
