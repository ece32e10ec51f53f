/*
 * Leads the player from the horde's screen into battle, and passes on alliance changes through
 * OnAllianceChange. PlayHordeMode checks the horde, asks for confirmation if it is about to
 * escape, and opens the level screen, from which StartHordeBattle is called. Time passes between
 * these steps, so ShowHordeLevel and StartHordeBattle look at the horde again.
 */
#include "HordeActivity.h"

#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Game/Alliance/AllianceManager.h"
#include "Game/Common/Badges/HighlightManager.h"
#include "GameLogic/Alliance/HordeConfiguration.h"
#include "GameLogic/Battle/BattlingState.h"
#include "GameLogic/GameProgress.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(HordeActivity)
{
    describe.Inject("allianceManager", &HordeActivity::_allianceManager)
        .Inject("gameProgressManager", &HordeActivity::_gameProgressManager)
        .Inject("highlightManager", &HordeActivity::_highlightManager);
}

void HordeActivity::EnterActivity()
{
    // Entering this screen counts as having seen the new horde.
    _highlightManager->Clear(HighlightType::NewHorde);
    Heard.Add(_allianceManager, &AllianceManager::OnCurrentAllianceChange, [this](bool) { OnAllianceChange.Fire(); });
    if (_replayHorde)
        PlayHordeMode();
}

// ---- Into battle ---------------------------------------------------------------------------------------------------

void HordeActivity::PlayHordeMode()
{
    if (!_hordeHandler->HordeAvailable())
        return ActivityManager->ShowLightweightNotification("error.horde_unavailable");
    // With a limit of 600 seconds, 600 left goes straight on and 599 asks first.
    if (_hordeHandler->SecondsToHordeEscape() >= _hordeHandler->HordeSettings().TimeLeftWarningLimitSeconds)
        return ShowHordeLevel();
    ActivityManager->ShowSimpleAllianceConfirmationDialog(
        "HordeDialogHordeEscaping", "alliance.confirm_dialog_horde_escaping.message",
        [this] {
            // Leaves the question first, so that the level screen isn't opened on top of it.
            ActivityManager->ResumeParentActivity();
            ShowHordeLevel();
        },
        [this] { ActivityManager->ResumeParentActivity(); }, "common.confirm");
}

void HordeActivity::ShowHordeLevel()
{
    // It may have gone while the question was open.
    if (const Ref<HordeConfiguration> horde = _hordeHandler->HordeConfig())
        ActivityManager->StartHordeLevelInformationActivity([this] { return StartHordeBattle(); }, horde->LevelConfig);
}

OperationResult HordeActivity::StartHordeBattle()
{
    if (!_hordeHandler->HordeAvailable()) {
        ActivityManager->ShowLightweightNotification("error.horde_unavailable");
        return OperationResult::HordeUnavailable;
    }
    const OperationResult result = _gameProgressManager->CurrentProgress().BattlingState->CanStartHordeBattle();
    // The battle screen opens from the callback of StartHordeBattle, not right after the call.
    return ActivityManager->HandleStartBattleOperationResult(result, [this] {
        _gameProgressManager->StartHordeBattle([this](const auto&) { ActivityManager->StartCurrentBattleActivity(); });
    });
}

} // namespace Client
