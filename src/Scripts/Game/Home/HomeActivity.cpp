#include "HomeActivity.h"

#include "CommonUI/GenericButton.h"
#include "CommonUI/OverlayController.h"
#include "Configuration/ConfigurationManager.h"
#include "Core/ActivityManager.h"
#include "Core/GameProgressManager.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/Battle/BattlingState.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Levels/MainLevelsState.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "GameLogic/Tutorials/TutorialsState.h"
#include "HomeViewController.h"

namespace Client {

using namespace GameLogic;
using Engine::WhileAlive;

DESCRIBE_CLASS(HomeActivity)
{
    describe.Inject("gameProgressManager", &HomeActivity::_gameProgressManager)
        .Inject("configurationManager", &HomeActivity::_configurationManager);
}

const GameProgress& HomeActivity::Progress() const
{
    return _gameProgressManager->CurrentProgress();
}

HomeViewController& HomeActivity::HomeView() const
{
    return static_cast<HomeViewController&>(*View());
}

// ---- Its life ------------------------------------------------------------------------------------------------------

void HomeActivity::OnBeforeOpen()
{
    using enum TutorialId;
    for (const TutorialId lesson : {Pvp, Fusion, Alliances, Quests, LevelUp, AddToDeck})
        _gameProgressManager->StartTutorialIfNeeded(lesson);
}

void HomeActivity::EnterActivity()
{
    ActivityManager->OverlayController().MainMenu().SetLayout(MainMenuLayout::Home);
}

// ---- The next level ------------------------------------------------------------------------------------------------

const Ref<LevelConfiguration>& HomeActivity::CurrentLevel() const
{
    return _configurationManager->LogicConfiguration()->GetLevelConfiguration(
        Progress().MainLevelsState->GetCurrentLevelId());
}

int HomeActivity::CurrentLevelNumber() const
{
    const MainLevelsState& levels = *Progress().MainLevelsState;
    return levels.CurrentLevelIndex() + (levels.AllLevelsCompleted() ? 0 : 1);
}

void HomeActivity::StartMainLevelInformationActivity()
{
    if (Progress().MainLevelsState->AllLevelsCompleted())
        return ActivityManager->ShowLightweightNotification("common.coming_soon");
    if (_gameProgressManager->CurrentTutorialStep() == TutorialStepId::SecondBattleLevelTap) {
        ActivityManager->EndStory();
        _gameProgressManager->AdvanceOrCompleteCurrentTutorial();
    }
    ActivityManager->StartMainLevelInformationActivity(
        [this] { return StartMainLevelBattle(); }, CurrentLevel(), CurrentLevelNumber());
}

OperationResult HomeActivity::StartMainLevelBattle()
{
    const OperationResult result = Progress().BattlingState->CanStartMainLevelBattle(false);
    return ActivityManager->HandleStartBattleOperationResult(result, [this] {
        _gameProgressManager->StartTutorialIfNeeded(TutorialId::Jokers);
        _gameProgressManager->StartMainLevelBattle(
            [this](const auto&) { ActivityManager->StartBattleActivity(Progress().BattlingState->BattleData); });
    });
}

void HomeActivity::OpenMainLevelRewardChest()
{
    const auto pending = Progress().MainLevelsState->PendingMilestoneRewards();
    GLH::Assert(!pending.IsEmpty());
    ActivityManager->StartChestOpeningActivity(pending.First()->Rewards);
}

// ---- Duels ---------------------------------------------------------------------------------------------------------

void HomeActivity::StartOpponentInformationActivity()
{
    ActivityManager->StartOpponentInformationActivity([this] { return StartPvpBattle(); });
}

OperationResult HomeActivity::StartPvpBattle()
{
    const OperationResult result = Progress().BattlingState->CanStartPvpBattle(false);
    return ActivityManager->HandleStartBattleOperationResult(result, [this] {
        _gameProgressManager->StartPvpBattle(
            false, [this](const auto&) { ActivityManager->StartBattleActivity(Progress().BattlingState->BattleData); });
    });
}

// ---- Lessons -------------------------------------------------------------------------------------------------------

void HomeActivity::HandleTutorialStepIfNeeded()
{
    if (!ActivityManager->MayBeginLessonAtHome())
        return;
    using enum TutorialStepId;
    const TutorialStepId step = _gameProgressManager->CurrentTutorialStep();
    switch (step) {
    case SecondBattleIntroduction:
    case ChestCollectionIntroduction:
    case ChestCollectionFinalRemarks:
    case PvpOutro:
        return TellAndAdvance();
    case SecondBattleLevelTap:
        return ActivityManager->ForcePlayerTap(
            HomeView().PlayButton().Rectangle(), PointerDirection::Up, true, {HomeView().ProgressionContainer()});
    case ChestCollectionChestTap:
        return ActivityManager->ForcePlayerTap(
            HomeView().CollectRewardButton().Rectangle(), PointerDirection::Up, true);
    case FusionUnlockedGoToFusion:
        return LeadToMenu(MainMenuLayout::Fuse);
    case FirstLevelUpGoTo:
    case AddToDeckGoTo:
        return LeadToMenu(MainMenuLayout::Collection);
    case QuestsUnlockedGoToQuests:
        ActivityManager->ForcePlayerTap(HomeView().QuestsButton().Rectangle(), PointerDirection::Up, true);
        return ActivityManager->ShowCurrentTutorialStepStory();
    case AlliancesUnlockedPromptShow:
        return _gameProgressManager->AdvanceOrCompleteCurrentTutorial();
    case AlliancesUnlockedPromptDismiss:
        return ShowAlliancesUnlockedDialog();
    case PvpUnlockedGoToPvp:
    case PvpMonsterDeckSave:
    case PvpBattle:
        return LeadToDuel(step == PvpUnlockedGoToPvp);
    default:
        return;
    }
}

void HomeActivity::TellAndAdvance()
{
    ActivityManager->BlockPlayerInput(true);
    ActivityManager->ShowCurrentTutorialStepStory(WhileAlive(this, [this] {
        ActivityManager->AllowAllPlayerInput();
        _gameProgressManager->AdvanceOrCompleteCurrentTutorial();
    }));
}

void HomeActivity::LeadToMenu(MainMenuLayout layout)
{
    ActivityManager->ForcePlayerTap(
        ActivityManager->OverlayController().MainMenu().GetButton(layout).Rectangle(), PointerDirection::Down, true);
    ActivityManager->ShowCurrentTutorialStepStory();
}

/// Without energy the lesson waits, for its battle needs some.
void HomeActivity::LeadToDuel(bool isFirstTime)
{
    if (Progress().BattlingState->CanStartPvpBattle(true) == OperationResult::NotEnoughEnergy)
        return;
    ActivityManager->ForcePlayerTap(
        HomeView().PvpButton().Rectangle(), PointerDirection::Up, true, {HomeView().ProgressionContainer()});
    if (isFirstTime)
        ActivityManager->ShowCurrentTutorialStepStory();
}

void HomeActivity::ShowAlliancesUnlockedDialog()
{
    const auto answer = [this](std::function<void()> goOn) {
        return WhileAlive(this, [this, goOn = std::move(goOn)] {
            _gameProgressManager->AdvanceOrCompleteCurrentTutorial();
            ResumeParentActivity(goOn);
        });
    };
    const auto openAlliance = [this] { ActivityManager->ShowLightweightNotification("common.coming_soon"); };
    ActivityManager->ShowSimpleAlliancesUnlockedDialog(answer(openAlliance), answer(nullptr));
}

} // namespace Client
