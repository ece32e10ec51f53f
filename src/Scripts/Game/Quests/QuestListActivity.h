/*
 * Declares the activity behind the list of quests. The view reads Quests and Progress from it and
 * reports back through OpenQuestView and Close, while changes arrive from QuestManager. The
 * activity holds no list of its own, so what it hands out is as fresh as the manager's last
 * refresh.
 */
#pragma once

#include "Core/Screens/Activity.h"
#include "QuestManager.h"

namespace Client {

class HighlightManager;
class QuestListViewController;

/// The current quests, those that begin later, and the slots that a higher level unlocks.
class QuestListActivity final : public Activity {
    DESCRIBED_CLASS(QuestListActivity, Activity);

public:
    using Quest = Support::Ref<const GameLogic::QuestState>;

    bool IsRootActivity() const override { return true; }
    Client::OverlayLayoutMode OverlayLayoutMode() const override { return OverlayLayoutMode::MainMenu; }
    QorCore::PlaylistType PlaylistType() const override { return QorCore::PlaylistType::Menu; }

    void HandleTutorialStepIfNeeded() override;

    const GameLogic::GameProgress& Progress() const;
    // This is the manager's own list, which a refresh clears and fills again. Copy the Ref to keep
    // a quest for longer.
    const QuestManager::QuestStates& Quests() const { return _questManager->GetActiveQuestStates(); }
    void OpenQuestView(const Quest& quest);
    /// To the home screen.
    void Close();

protected:
    void EnterActivity() override;
    void LeaveActivity() override;

private:
    QuestListViewController& ListView() const;
    void OnQuestsChanged();
    void LeadToQuestIfNeeded();

    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<HighlightManager> _highlightManager;
    Engine::Handle<QuestManager> _questManager;
};

} // namespace Client
