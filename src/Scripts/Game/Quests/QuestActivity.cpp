/*
 * Runs the screen of one quest, from listening for changes to starting its levels. The quest given
 * at configuration serves to recognize it: the current state is looked up in the player's progress
 * each time, and the given one is the fallback once the quest is gone. Changes refresh the view
 * only while the quest is running; closing is left to CloseWhenOver. A level starts in two steps,
 * first its information and then the battle, with the quest checked again in between. The tutorial
 * steps for quests are handled here too.
 */
#include "QuestActivity.h"

#include "Configuration/Battle/BattleClientConfiguration.h"
#include "Configuration/ConfigurationManager.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Game/Common/MainMenu/OverlayMainMenu.h"
#include "GameLogic/Battle/BattlingState.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/OperationResult.h"
#include "GameLogic/Quests/QuestConfiguration.h"
#include "GameLogic/Quests/QuestsConfiguration.h"
#include "QuestManager.h"
#include "QuestViewController.h"

namespace Client {

using GameLogic::OperationResult;

DESCRIBE_CLASS(QuestActivity)
{
    describe.Inject("gameProgressManager", &QuestActivity::_gameProgressManager)
        .Inject("configurationManager", &QuestActivity::_configurationManager)
        .Inject("questManager", &QuestActivity::_questManager);
}

const GameLogic::GameProgress& QuestActivity::Progress() const
{
    return _gameProgressManager->CurrentProgress();
}

QuestViewController& QuestActivity::QuestView() const
{
    // The cast is unchecked, so this activity must be paired with a QuestViewController.
    return static_cast<QuestViewController&>(*View());
}

// ---- The quest -----------------------------------------------------------------------------------------------------

QuestActivity::Quest QuestActivity::FindQuest() const
{
    const Quest present = std::as_const(*Progress().QuestsState).GetQuestStateBySlotId(_questState->SlotId);
    // The slot alone is not enough, as it can be filled again. The start time also tells apart two
    // runs of the same quest: equal ids with starts at 1000 and 9000 are different quests.
    const bool isSame = present && present->Id == _questState->Id && present->StartTime == _questState->StartTime;
    return isSame ? present : Quest();
}

const GameLogic::QuestState& QuestActivity::QuestState() const
{
    const Quest quest = FindQuest();
    return quest ? *quest : *_questState;
}

const GameLogic::QuestConfiguration& QuestActivity::Configuration() const
{
    // Looked up by id and not by slot, so it does not depend on the quest still being in the
    // player's progress.
    return *Progress().GetConfig()->Quests->GetQuestConfig(_questState->Id);
}

const QuestClientData& QuestActivity::QuestClientData() const
{
    return _configurationManager->BattleConfig().GetQuestClientData(_questState->Id);
}

bool QuestActivity::IsOver() const
{
    const Quest quest = FindQuest();
    // The null check must come first, because the next test reads the quest.
    return !quest || quest->HasEnded(Progress().Time) || !Progress().QuestsUnlocked();
}

// ---- Its life ------------------------------------------------------------------------------------------------------

void QuestActivity::EnterActivity()
{
    MainMenuOverlay().SetLayout(MainMenuLayout::Quest);
    Heard.Add(_questManager, &QuestManager::OnQuestsChanged, [this] { OnQuestsChanged(); });
}

void QuestActivity::OnQuestsChanged()
{
    // A finished quest is not drawn again; the view keeps its last contents until the activity
    // closes.
    if (!QuestView().Object().IsActive() || IsOver())
        return;
    QuestView().RefreshView();
    // With another activity on top, forcing a tap on a level would point at something the player
    // cannot reach.
    if (Status == ActivityStatus::Active)
        LeadToLevelIfNeeded();
}

void QuestActivity::CloseWhenOver()
{
    // Nothing is remembered when this returns early, so it has to be called again once the
    // activity is active.
    if (Status != ActivityStatus::Active || !IsOver())
        return;
    ActivityManager->ShowLightweightNotification("quests.quest_unavailable");
    Close();
}

// ---- Playing a level -----------------------------------------------------------------------------------------------

void QuestActivity::StartQuestInformationActivity(int levelIndex)
{
    ActivityManager->StartQuestInformationActivity(
        [this, slot = _questState->SlotId, levelIndex] { return StartQuestLevelBattle(slot, levelIndex); },
        Configuration().GetLevel(levelIndex), levelIndex + 1);
}

/// The quest may have ended while the information about the level was open.
OperationResult QuestActivity::StartQuestLevelBattle(const GameLogic::QuestSlotConfigId& slotId, int levelIndex)
{
    // IsOver comes first because the check after it knows only the slot and the level, and could
    // accept a different quest that has since taken the slot.
    const OperationResult result = IsOver()
        ? OperationResult::QuestUnavailable
        : Progress().BattlingState->CanStartQuestLevelBattle(slotId, levelIndex, false);
    ActivityManager->HandleStartBattleOperationResult(result, [&] {
        _gameProgressManager->StartQuestLevelBattle(
            slotId, levelIndex, [this](const auto&) { ActivityManager->StartCurrentBattleActivity(); });
    });
    if (result == OperationResult::QuestUnavailable) {
        // Home is started first so that the quest list opens on top of it, in place of the screen
        // of a quest that is gone.
        ActivityManager->StartHomeActivity();
        ActivityManager->StartQuestListActivity();
    }
    return result;
}

// ---- Lessons -------------------------------------------------------------------------------------------------------

void QuestActivity::HandleTutorialStepIfNeeded()
{
    switch (_gameProgressManager->CurrentTutorialStep()) {
    case TutorialStepId::QuestsUnlockedFirstQuest:
        // Input is blocked before the tutorial advances, so no tap can get in between the steps.
        ActivityManager->BlockPlayerInput(Shade::Dark);
        return _gameProgressManager->AdvanceOrCompleteCurrentTutorial();
    case TutorialStepId::QuestsUnlockedLevelsIntro:
        return ActivityManager->TellAndAdvance(*this);
    default:
        // Other steps can go there as well, since LeadToLevelIfNeeded checks the range itself.
        return LeadToLevelIfNeeded();
    }
}

/// Without a level to play the remaining steps are skipped.
void QuestActivity::LeadToLevelIfNeeded()
{
    const TutorialStepId step = _gameProgressManager->CurrentTutorialStep();
    // This compares the order of the enum values, so both ends and the steps between them must
    // stay in sequence there.
    if (step < TutorialStepId::QuestsUnlockedLevelPick || step > TutorialStepId::QuestsUnlockedBattleFreely)
        return;
    if (const QuestLevelEntry* const level = QuestView().FindOpenLevel()) {
        // Scrolling comes first, because the pointer is aimed at the rectangle of the level's
        // button.
        QuestView().ScrollToOpenLevel();
        return ActivityManager->ForcePlayerTap(level->Button().Rectangle(), PointerDirection::Up, Shade::Dark);
    }
    // An earlier step may have blocked the input; with no level to tap, the player would otherwise
    // be stuck.
    ActivityManager->AllowAllPlayerInput();
    _gameProgressManager->AdvanceOrCompleteCurrentTutorial();
}

} // namespace Client
