#pragma once

#include "GameLogic/Ids.h"
#include "GameLogic/ProgressPointer.h"
#include "Support/IRandom.h"
#include "Support/IndexedDictionary.h"

namespace GameLogic {

class IProductPlacement;
class LogicConfiguration;
class QuestsConfiguration;

/// The quest in a slot and its completed levels.
class QuestState {
public:
    QuestState() = default;
    QuestState(QuestConfigId id, int64_t startTime, int64_t endTime, QuestSlotConfigId slotId, bool isIntro);

    QuestConfigId Id;
    // Seconds of server time; -1 for a timeless quest.
    int64_t StartTime = 0;
    int64_t EndTime = 0;
    QuestSlotConfigId SlotId;
    bool IsIntro = false;

    bool IsTimeless() const { return StartTime < 0 && EndTime < 0; }
    bool IsActive(int64_t gameTime) const { return gameTime >= StartTime && (gameTime < EndTime || IsTimeless()); }
    bool IsUpcoming(int64_t gameTime) const { return gameTime < StartTime; }
    bool HasEnded(int64_t gameTime) const { return gameTime >= EndTime && !IsTimeless(); }
    bool IsCompleted(const QuestsConfiguration& questsConfiguration) const;

    int CurrentLevelIndex() const { return _highestCompletedLevelIndex + 1; }
    bool LevelCompleted(int levelIndex) const { return _highestCompletedLevelIndex >= levelIndex; }
    bool LevelLocked(int levelIndex) const { return CurrentLevelIndex() < levelIndex; }
    void CompleteLevel(int levelIndex);

    static JsonInfo GetJsonInfo();

private:
    int _highestCompletedLevelIndex = -1;
};

/// The player's quests, one per slot.
class QuestsState {
public:
    using ProductPlacements = IndexedDictionary<ProductDefinitionId, Ref<const IProductPlacement>>;

    void Init(GameProgress& progress, bool firstTime);

    /// All quests that have not ended, including those that have not started.
    List<Ref<const QuestState>> GetActiveQuestStates() const;
    /// None when quests are locked or nothing is scheduled.
    std::optional<int64_t> TryGetNextQuestStartTime() const;
    Ref<const QuestState> GetQuestStateBySlotId(const QuestSlotConfigId& slotId) const;
    Ref<QuestState> GetQuestStateBySlotId(const QuestSlotConfigId& slotId);
    /// The products that the shop offers with these quests. If two quests place the same product, the earlier slot
    /// counts.
    ProductPlacements GetActiveQuestAssociatedProducts() const;

    /// Fills empty slots and replaces quests that have ended.
    void RefreshQuests();
    /// Completes the next level of a slot without a battle and grants its rewards.
    void CompleteCurrentQuestLevel(const QuestSlotConfigId& slotId, const LogicConfiguration& config, IRandom& random);

    static JsonInfo GetJsonInfo();

private:
    const QuestsConfiguration& QuestsConfig() const;
    bool MustReplace(const QuestState& state) const;

    ProgressPointer _progress;
    IndexedDictionary<QuestSlotConfigId, Ref<QuestState>> _questStates;
};

} // namespace GameLogic
