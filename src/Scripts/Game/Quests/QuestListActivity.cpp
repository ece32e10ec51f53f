/*
 * Runs the screen that lists the quests, between QuestManager, which owns the list, and the view
 * that draws it. From EnterActivity on it hears of changes and has the view rebuild itself. A tap
 * comes back through OpenQuestView, which starts the quest's own screen. The lesson steps point at
 * an entry of the view, so they are looked at again after a rebuild.
 */
#include "QuestListActivity.h"

#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Game/Common/Badges/HighlightEvaluations.h"
#include "Game/Common/Badges/HighlightManager.h"
#include "Game/Common/MainMenu/OverlayMainMenu.h"
#include "QuestActivity.h"
#include "QuestListViewController.h"

namespace Client {

using GameLogic::HighlightType;

DESCRIBE_CLASS(QuestListActivity)
{
    describe.Inject("gameProgressManager", &QuestListActivity::_gameProgressManager)
        .Inject("highlightManager", &QuestListActivity::_highlightManager)
        .Inject("questManager", &QuestListActivity::_questManager);
}

const GameLogic::GameProgress& QuestListActivity::Progress() const
{
    return _gameProgressManager->CurrentProgress();
}

QuestListViewController& QuestListActivity::ListView() const
{
    // The cast isn't checked: it relies on this activity being shown by a QuestListViewController.
    return static_cast<QuestListViewController&>(*View());
}

void QuestListActivity::EnterActivity()
{
    MainMenuOverlay().SetLayout(MainMenuLayout::QuestList);
    Heard.Add(_questManager, &QuestManager::OnQuestsChanged, [this] { OnQuestsChanged(); });
}

void QuestListActivity::LeaveActivity()
{
    // Leaving the list clears the highlight for new quests as a whole, also for those that weren't
    // opened.
    _highlightManager->Clear(HighlightType::NewQuest);
}

void QuestListActivity::OnQuestsChanged()
{
    if (!ListView().Object().IsActive())
        return;
    ListView().RefreshView();
    // The rebuild has destroyed the button that a lesson pointed to, so the lesson has to find its
    // target again. Another screen on top must not be disturbed by that.
    if (Status == ActivityStatus::Active)
        LeadToQuestIfNeeded();
}

void QuestListActivity::OpenQuestView(const Quest& quest)
{
    // The reference is captured by value, so the quest stays alive even if the manager's list is
    // refilled before the callback runs.
    ActivityManager->StartQuestActivity([quest](QuestActivity& screen) { screen.ConfigureActivity(quest); });
    _highlightManager->Remove(HighlightType::NewQuest, NewQuestEvaluation::GetQuestId(*quest));
}

void QuestListActivity::Close()
{
    ActivityManager->StartHomeActivity();
}

// ---- Lessons -------------------------------------------------------------------------------------------------------

void QuestListActivity::HandleTutorialStepIfNeeded()
{
    switch (_gameProgressManager->CurrentTutorialStep()) {
    case TutorialStepId::QuestsUnlockedGoToQuests:
        ActivityManager->EndStory();
        ActivityManager->BlockPlayerInput(Shade::Dark);
        return _gameProgressManager->AdvanceOrCompleteCurrentTutorial();
    case TutorialStepId::QuestsUnlockedIntroduction:
        return ActivityManager->TellAndAdvance(*this);
    default:
        return LeadToQuestIfNeeded();
    }
}

/// Again when the list changes during the lesson. Without a quest to play the remaining steps are skipped.
void QuestListActivity::LeadToQuestIfNeeded()
{
    // The comparison relies on the order of the enum: a step put between these two takes part as
    // well, and both ends are included.
    const TutorialStepId step = _gameProgressManager->CurrentTutorialStep();
    if (step < TutorialStepId::QuestsUnlockedFirstQuest || step > TutorialStepId::QuestsUnlockedBattleFreely)
        return;
    if (const QuestEntry* const quest = ListView().FindOpenQuest())
        return ActivityManager->ForcePlayerTap(quest->Button().Rectangle(), PointerDirection::Up, Shade::Dark);
    ActivityManager->AllowAllPlayerInput();
    _gameProgressManager->AdvanceOrCompleteCurrentTutorial();
}

} // namespace Client
