/*
 * Shows one quest with its title, picture, remaining time and a scrolling list of levels.
 * PrepareView sets up what surrounds the list, and RefreshView rebuilds the entries. Their
 * position in LevelEntries is the level index that the quest state uses. ScrollToOpenLevel and
 * FindOpenLevel depend on that, so the levels must be set up before them.
 */
#include "QuestViewController.h"

#include "CommonUI/Texts/Language.h"
#include "Engine/Data/Describe.h"
#include "Engine/Interface/Layout.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/Quests/QuestConfiguration.h"
#include "QorCore/UI/UiTools.h"

#include <algorithm>

namespace Client {

/// As many as fit on the screen.
static constexpr int VisibleLevels = 6;

DESCRIBE_CLASS(QuestViewController)
{
    describe.Field("list", &QuestViewController::_scrollView)
        .Field("content", &QuestViewController::_content)
        .Field("level", &QuestViewController::_levelEntryTemplate)
        .Field("timer", &QuestViewController::_timerContainer)
        .Field("timeLeft", &QuestViewController::_timerText)
        .Field("picture", &QuestViewController::_picture);
}

void QuestViewController::PrepareView()
{
    const GameLogic::QuestState& quest = Activity().QuestState();
    SetOnCloseButtonClick([this] { Activity().Close(); });
    SetTitle(Language::GetQuestNameKey(quest.Id));
    OverrideBannerColor(Activity().QuestClientData().TitleBannerColor);
    _picture->Show(Activity().QuestClientData());
    // The view may still be scrolled from another quest, and a short one can't be scrolled back.
    _scrollView->SetNormalizedPosition(Engine::Axis::Vertical, 1);
    _timerContainer->SetActive(!quest.IsTimeless());
    // Quest and time are read anew on each call. With an end at 500, time 480 gives 20, and time
    // 510 gives 0 instead of a negative number.
    _timerText->SetKeyWithTimer(
        [this] { return std::max<int64_t>(Activity().QuestState().EndTime - Activity().Progress().Time, 0); });
}

void QuestViewController::SetupLevels()
{
    using Status = QuestLevelEntry::LevelStatus;
    QorCore::UiTools::DestroyAllChildrenImmediate(*_content);
    LevelEntries.Clear();
    const GameLogic::QuestState& quest = Activity().QuestState();
    for (const auto& [id, level] : Activity().Configuration().Levels) {
        // The count before adding is this level's index, so each round has to add exactly one
        // entry.
        const int index = LevelEntries.Count();
        // Completed is asked first and wins over locked.
        const Status status = quest.LevelCompleted(index) ? Status::Completed
            : quest.LevelLocked(index)                    ? Status::Locked
                                                          : Status::Unlocked;
        QuestLevelEntry& entry = Copy(*_levelEntryTemplate, _content.Get());
        entry.Init(Activity().QuestClientData(), *level->Rewards, index, status,
            [this](int touched) { Activity().StartQuestInformationActivity(touched); });
        LevelEntries.Add(entry);
    }
    // This counts children, so the old ones must already be gone, which is why they are destroyed
    // immediately above. Six levels fit, and a seventh turns scrolling on.
    _scrollView->SetEnabled(_content->ChildCount() > VisibleLevels);
}

void QuestViewController::ScrollToOpenLevel() const
{
    // Entries may have just been added, and the position below is relative to the height of the
    // content, so the layout has to be up to date.
    Engine::Layout::RebuildNow(*_content);
    const int index = Activity().QuestState().CurrentLevelIndex();
    // The number of levels that don't fit, but at least 1, as it is a divisor. With 10 levels it
    // is 4: index 7 gives (8 - 6) / 4 = 0.5, halfway down, while indices 0 to 5 give 0 and stay at
    // the top, which is position 1.
    const int hidden = std::max(LevelEntries.Count() - VisibleLevels, 1);
    const float scrolled = float(std::clamp(index + 1 - VisibleLevels, 0, hidden)) / float(hidden);
    _scrollView->SetNormalizedPosition(Engine::Axis::Vertical, 1 - scrolled);
}

QuestLevelEntry* QuestViewController::FindOpenLevel() const
{
    const int index = Activity().QuestState().CurrentLevelIndex();
    return index < LevelEntries.Count() ? LevelEntries[index].Get() : nullptr;
}

} // namespace Client
