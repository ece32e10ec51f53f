#pragma once

#include "Core/Screens/ActivityView.h"
#include "Engine/Widgets/ScrollView.h"
#include "QorCore/UI/QorTextUIWithTimer.h"
#include "QuestActivity.h"
#include "QuestLevelEntry.h"
#include "QuestPicture.h"

namespace Client {

/// The levels of a quest in a list, above a picture of its land.
class QuestViewController final : public ActivityView<QuestActivity> {
    DESCRIBED_CLASS(QuestViewController, ActivityView<QuestActivity>);

public:
    void PrepareView() override;
    void RefreshView() override { SetupLevels(); }

    /// Null when all levels are completed.
    QuestLevelEntry* FindOpenLevel() const;
    /// For a lesson that points to it.
    void ScrollToOpenLevel() const;

    /// One for each level, in order.
    Support::List<Engine::Handle<QuestLevelEntry>> LevelEntries;

protected:
    void OnFrame() override { Activity().CloseWhenOver(); }

private:
    void SetupLevels();

    Engine::Handle<Engine::ScrollView> _scrollView;
    Engine::Handle<Engine::SceneObject> _content;
    Engine::Handle<QuestLevelEntry> _levelEntryTemplate;
    Engine::Handle<Engine::SceneObject> _timerContainer;
    Engine::Handle<QorCore::QorTextUIWithTimer> _timerText;
    Engine::Handle<QuestPicture> _picture;
};

} // namespace Client
