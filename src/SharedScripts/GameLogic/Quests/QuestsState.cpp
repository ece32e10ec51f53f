/*
 * Holds at most one quest for each slot and moves the player through its levels. RefreshQuests
 * fills the slots from the rotations, and CompleteCurrentQuestLevel advances the quest in a slot
 * and grants the rewards. Times come from the progress, and quest contents are looked up in the
 * configuration by id. Ended quests stay in their slots until a refresh replaces them, so readers
 * have to filter them out.
 */
#include "GameLogic/Quests/QuestsState.h"

#include "GameLogic/GameProgress.h"
#include "GameLogic/Quests/QuestConfiguration.h"
#include "GameLogic/Quests/QuestsConfiguration.h"
#include "GameLogic/Shop/ProductPlacement.h"
#include "Support/GLH.h"

#include <algorithm>

namespace GameLogic {

JsonInfo QuestState::GetJsonInfo()
{
    return Describe<QuestState>("QuestState")
        .Member("id", &QuestState::Id)
        .Member("startTime", &QuestState::StartTime)
        .Member("endTime", &QuestState::EndTime)
        .Member("slotId", &QuestState::SlotId)
        .Member("isIntro", &QuestState::IsIntro)
        .Member("highestCompletedLevelIndex", &QuestState::_highestCompletedLevelIndex);
}

JsonInfo QuestsState::GetJsonInfo()
{
    return Describe<QuestsState>("QuestsState").Member("questStates", &QuestsState::_questStates, MappedBy("slotId"));
}

QuestState::QuestState(QuestConfigId id, int64_t startTime, int64_t endTime, QuestSlotConfigId slotId, bool isIntro)
    : Id(std::move(id)), StartTime(startTime), EndTime(endTime), SlotId(std::move(slotId)), IsIntro(isIntro)
{
}

bool QuestState::IsCompleted(const QuestsConfiguration& questsConfiguration) const
{
    // Levels count from 0, so a quest with 4 levels is complete once index 3 is.
    return LevelCompleted(questsConfiguration.GetQuestConfig(Id)->LevelCount() - 1);
}

void QuestState::CompleteLevel(int levelIndex)
{
    // The maximum keeps progress from going back when a lower level is completed again.
    _highestCompletedLevelIndex = std::max(_highestCompletedLevelIndex, levelIndex);
}

void QuestsState::Init(GameProgress& progress, bool firstTime)
{
    _progress = progress;
    if (firstTime)
        _questStates.Clear();
}

const QuestsConfiguration& QuestsState::QuestsConfig() const
{
    return *_progress->GetConfig()->Quests;
}

List<Ref<const QuestState>> QuestsState::GetActiveQuestStates() const
{
    const auto quests = GLH::Where(
        _questStates.Values(), [&](const Ref<QuestState>& state) { return !state->HasEnded(_progress->Time); });
    // Builds a new list because the callers get read-only references, while the slots hold
    // changeable ones.
    return {quests.begin(), quests.end()};
}

// The earliest next start among the available rotations, or none while quests are locked or no
// rotation has a window. It follows the schedule, not the quests now in the slots.
std::optional<int64_t> QuestsState::TryGetNextQuestStartTime() const
{
    if (!_progress->QuestsUnlocked())
        return std::nullopt;
    std::optional<int64_t> next;
    for (const Ref<QuestRotationConfiguration>& rotation : QuestsConfig().QuestRotations) {
        if (!rotation->IsAvailable(*_progress))
            continue;
        const std::optional<int64_t> startTime = rotation->TryGetNextQuestStartTime(_progress->Time);
        if (startTime && (!next || *startTime < *next))
            next = startTime;
    }
    return next;
}

Ref<const QuestState> QuestsState::GetQuestStateBySlotId(const QuestSlotConfigId& slotId) const
{
    return GLH::Lookup(slotId, _questStates);
}

Ref<QuestState> QuestsState::GetQuestStateBySlotId(const QuestSlotConfigId& slotId)
{
    return GLH::Lookup(slotId, _questStates);
}

QuestsState::ProductPlacements QuestsState::GetActiveQuestAssociatedProducts() const
{
    ProductPlacements placements;
    for (const Ref<const QuestState>& state : GetActiveQuestStates()) {
        const Ref<QuestProductPlacementConfiguration>& product
            = QuestsConfig().GetQuestConfig(state->Id)->AssociatedProduct;
        // When several quests offer the same product, the first one keeps it, and with it the
        // times of that quest.
        if (product && !placements.ContainsKey(product->ProductId))
            placements.Add(product->ProductId, New<QuestProductPlacement>(product, state->StartTime, state->EndTime));
    }
    return placements;
}

// Brings each available rotation's slot up to date. Quests must be unlocked, and slots whose
// rotation is unavailable or has no window stay untouched, even if their quest has ended.
void QuestsState::RefreshQuests()
{
    GLH::Assert(_progress->QuestsUnlocked());
    const int64_t now = _progress->Time;
    for (const Ref<QuestRotationConfiguration>& rotation : QuestsConfig().QuestRotations) {
        if (!rotation->IsAvailable(*_progress))
            continue;
        const std::optional<QuestWindow> window = rotation->GetCurrentOrNextQuest(now);
        if (!window)
            continue;
        // Null when the slot has never been filled; an ended quest still counts as present, so the
        // intro quest does not come back after it.
        const Ref<QuestState> present = GetQuestStateBySlotId(rotation->SlotId);
        if (!present && rotation->IntroQuest) {
            // The rotations after this one wait for the next refresh.
            const int64_t startTime = rotation->TimelessIntro ? -1 : now;
            // A timeless intro has -1 for both times instead of a real window; a timed one runs
            // for the full quest duration from now, independent of the rotation's windows.
            const int64_t endTime = rotation->TimelessIntro ? -1 : now + rotation->QuestDuration;
            _questStates.Add(
                rotation->SlotId, New<QuestState>(rotation->IntroQuest, startTime, endTime, rotation->SlotId, true));
            return;
        }
        // The window may lie in the future, so between two quests the slot already holds the next
        // one. A running quest keeps the times it was given.
        if (!present || MustReplace(*present))
            _questStates.Set(rotation->SlotId,
                New<QuestState>(window->Quest, window->StartTime, window->EndTime, rotation->SlotId, false));
    }
}

// Upcoming quests are replaced too, which takes their window anew from the configuration. A
// completed intro makes room at once, but a completed regular quest stays until it ends.
bool QuestsState::MustReplace(const QuestState& state) const
{
    return state.IsUpcoming(_progress->Time) || state.HasEnded(_progress->Time)
        || (state.IsIntro && state.IsCompleted(QuestsConfig()));
}

void QuestsState::CompleteCurrentQuestLevel(
    const QuestSlotConfigId& slotId, const LogicConfiguration& config, IRandom& random)
{
    const Ref<QuestState> state = GetQuestStateBySlotId(slotId);
    GLH::AssertNotNull(state);
    // The caller must make sure that the slot holds a quest and that it is running now.
    GLH::Assert(state->IsActive(_progress->Time));

    const Ref<QuestConfiguration>& quest = QuestsConfig().GetQuestConfig(state->Id);
    const int levelIndex = state->CurrentLevelIndex();
    // After the last level there is nothing left to complete, so further calls grant no rewards.
    if (levelIndex >= quest->LevelCount())
        return;
    // The index was read before this call and is used for the rewards as well, so they belong to
    // the level just completed and not to the one after it.
    state->CompleteLevel(levelIndex);
    _progress->AddBag(quest->GetLevelRewards(levelIndex, config, random, *_progress));
}

} // namespace GameLogic
