#pragma once

#include "GameLogic/LogicConfiguration.h"

namespace GameLogic {

class GameProgress;
class QuestConfiguration;

/// A quest and the times between which a rotation shows it, in seconds of server time.
class QuestWindow {
public:
    QuestConfigId Quest;
    int64_t StartTime = 0;
    int64_t EndTime = 0;
};

/// The schedule of one quest slot: windows of equal length with equal gaps, for each quest in turn.
class QuestRotationConfiguration {
public:
    bool Enabled = false;
    QuestSlotConfigId SlotId;
    /// A main level index.
    int LevelUnlocked = 0;
    int64_t QuestDuration = 0;
    /// The first quest of an empty slot, or none.
    QuestConfigId IntroQuest;
    /// Whether the intro quest stays until it is completed.
    bool TimelessIntro = false;

    bool IsAvailable(const GameProgress& progress) const;

    /// None before the first window, and in a rotation that has no quests or no length.
    std::optional<QuestWindow> GetCurrentOrNextQuest(int64_t gameTime) const;
    std::optional<int64_t> TryGetNextQuestStartTime(int64_t gameTime) const;

    static JsonInfo GetJsonInfo();

private:
    int64_t _rotationStartTime = 0;
    /// From the end of a window to the next start.
    int64_t _rotationInterval = 0;
    List<QuestConfigId> _quests;
};

class QuestsConfiguration {
public:
    bool Enabled = false;
    /// A main level index.
    int LevelUnlocked = 0;
    List<Ref<QuestRotationConfiguration>> QuestRotations;
    IndexedDictionary<QuestConfigId, Ref<QuestConfiguration>> Quests;

    void Init(const LogicConfiguration& logicConfig, LevelTable& allLevels);
    const Ref<QuestConfiguration>& GetQuestConfig(const QuestConfigId& questId) const;

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
