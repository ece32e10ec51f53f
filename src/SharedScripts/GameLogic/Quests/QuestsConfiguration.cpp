/*
 * Calculates from the time alone which quest a rotation shows and when the next one starts.
 * Nothing about past windows is stored, so a change of start time, durations or quest list shifts
 * the results for every later time. Init prepares the levels of the quests and enters them in the
 * level table shared with the caller.
 */
#include "GameLogic/Quests/QuestsConfiguration.h"

#include "GameLogic/GameProgress.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/Levels/MainLevelsState.h"
#include "GameLogic/Quests/QuestConfiguration.h"
#include "Support/GLH.h"

namespace GameLogic {

JsonInfo QuestRotationConfiguration::GetJsonInfo()
{
    using Rotation = QuestRotationConfiguration;
    return Describe<Rotation>("QuestRotationConfiguration")
        .Member("enabled", &Rotation::Enabled)
        .Member("slotId", &Rotation::SlotId)
        .Member("levelUnlocked", &Rotation::LevelUnlocked, Optional)
        .Member("rotationStartTime", &Rotation::_rotationStartTime)
        .Member("rotationInterval", &Rotation::_rotationInterval)
        .Member("questDuration", &Rotation::QuestDuration)
        .Member("quests", &Rotation::_quests)
        .Member("introQuest", &Rotation::IntroQuest, Optional)
        .Member("timelessIntro", &Rotation::TimelessIntro, Optional);
}

JsonInfo QuestsConfiguration::GetJsonInfo()
{
    return Describe<QuestsConfiguration>("QuestsConfiguration")
        .Member("enabled", &QuestsConfiguration::Enabled)
        .Member("levelUnlocked", &QuestsConfiguration::LevelUnlocked)
        .Member("questRotations", &QuestsConfiguration::QuestRotations)
        .Member("quests", &QuestsConfiguration::Quests, MappedBy("id"));
}

bool QuestRotationConfiguration::IsAvailable(const GameProgress& progress) const
{
    return Enabled && progress.MainLevelsState->CurrentLevelIndex() >= LevelUnlocked;
}

std::optional<QuestWindow> QuestRotationConfiguration::GetCurrentOrNextQuest(int64_t gameTime) const
{
    const int64_t period = _rotationInterval + QuestDuration;
    // The check of the period also protects the division below from 0, and the check of the list
    // protects the modulo.
    if (gameTime < _rotationStartTime || period <= 0 || _quests.IsEmpty())
        return std::nullopt;

    // Counts whole periods since the start. With start 1000, duration 100 and interval 50, time
    // 1320 gives 320 / 150 = 2 and a window from 1300 to 1400.
    int index = int((gameTime - _rotationStartTime) / period);
    int64_t startTime = _rotationStartTime + index * period;
    // In the gap after a window the next one is returned. At 1420 in the example, 120 seconds have
    // passed since 1300, so the index becomes 3 and the start 1450. The end itself no longer
    // belongs to the window.
    if (gameTime - startTime >= QuestDuration) {
        ++index;
        startTime += period;
    }
    // The quests repeat in order: with two of them, index 2 shows the first again and index 3 the
    // second.
    return QuestWindow {_quests[index % _quests.Count()], startTime, startTime + QuestDuration};
}

std::optional<int64_t> QuestRotationConfiguration::TryGetNextQuestStartTime(int64_t gameTime) const
{
    const std::optional<QuestWindow> window = GetCurrentOrNextQuest(gameTime);
    if (!window)
        return std::nullopt;
    // A window that has begun is the current one, so the next start is a gap after its end, 1400 +
    // 50 = 1450. Otherwise the window found is already the next.
    return window->StartTime <= gameTime ? window->EndTime + _rotationInterval : window->StartTime;
}

void QuestsConfiguration::Init(const LogicConfiguration& logicConfig, LevelTable& allLevels)
{
    for (const auto& [questId, quest] : Quests) {
        for (const auto& [levelId, level] : quest->Levels) {
            // Each level is initialised before it becomes reachable through the table.
            level->Init(logicConfig);
            allLevels.Add(levelId, level);
        }
    }
}

const Ref<QuestConfiguration>& QuestsConfiguration::GetQuestConfig(const QuestConfigId& questId) const
{
    return GLH::Resolve(questId, Quests);
}

} // namespace GameLogic
