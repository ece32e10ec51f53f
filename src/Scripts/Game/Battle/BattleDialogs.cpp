/*
 * Sets up the dialogs that interrupt or end a battle: the pause and the results of level battles
 * and duels. Each gets its data through ConfigureDialog, which must come before the dialog is
 * prepared or left, as the later steps use what it stored. Both result dialogs report the result
 * to the progress manager in PrepareDialog. The one for levels keeps its buttons locked until the
 * answer arrives and can offer a retry first, while the one for duels doesn't wait.
 */
#include "Game/Battle/BattleDialogs.h"

#include "CommonUI/Language.h"
#include "Configuration/Battle/BattleClientConfiguration.h"
#include "Configuration/ConfigurationManager.h"
#include "Configuration/ProfileClientConfiguration.h"
#include "Core/ActivityManager.h"
#include "Core/BuildInfo.h"
#include "Core/GameProgressManager.h"
#include "Engine/Data/Describe.h"
#include "Engine/Text/Markup.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/BattleOperations.h"
#include "GameLogic/Battle/BattleResult.h"
#include "GameLogic/Battle/BattlingState.h"
#include "GameLogic/Battle/JokerConfiguration.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Profile/ProfileState.h"
#include "GameLogic/Pvp/OpponentData.h"
#include "GameLogic/Tutorials/TutorialsState.h"

namespace Client {

using namespace GameLogic;
using QorCore::TextKey;

// ---- Pause ---------------------------------------------------------------------------------------------------------

DESCRIBE_CLASS(BattlePauseDialog)
{
    describe.Field("version", &BattlePauseDialog::_versionText)
        .Field("flee", &BattlePauseDialog::_fleeButton)
        .Field("resume", &BattlePauseDialog::_resumeButton)
        .Inject("progressManager", &BattlePauseDialog::_progressManager);
}

void BattlePauseDialog::ConfigureDialog(std::function<void()> onClose, std::function<void()> onFlee)
{
    // The injected progress manager is needed a few lines below, so injection has to be done by
    // now.
    EnsureInjection();
    _onClose = std::move(onClose);
    _resumeButton->SetOnClick([this] { ResumeParentActivity(); });
    _fleeButton->SetOnClick(std::move(onFlee));
    // A lesson is fought to its end.
    _fleeButton->Object().SetActive(_progressManager->CurrentTutorialStep() == TutorialStepId::None);
    _versionText->SetLiteralText(std::string(BuildInfo::FullVersion));
}

void BattlePauseDialog::LeaveDialog()
{
    // Called without a check, so ConfigureDialog must have stored a function; an empty
    // std::function would throw.
    _onClose();
}

// ---- Levels --------------------------------------------------------------------------------------------------------

DESCRIBE_CLASS(LevelBattleResultDialog)
{
    describe.Field("title", &LevelBattleResultDialog::_title)
        .Field("continue", &LevelBattleResultDialog::_continue)
        .Field("victory", &LevelBattleResultDialog::_victoryAnimation)
        .Field("defeat", &LevelBattleResultDialog::_defeatAnimation)
        .Field("waits", &LevelBattleResultDialog::_loadingSpinner)
        .Field("results", &LevelBattleResultDialog::_resultsContainer)
        .Field("retry", &LevelBattleResultDialog::_retryContainer)
        .Field("acceptRetry", &LevelBattleResultDialog::_acceptRetryButton)
        .Field("declineRetry", &LevelBattleResultDialog::_declineRetryButton)
        .Inject("progressManager", &LevelBattleResultDialog::_progressManager)
        .Inject("configurationManager", &LevelBattleResultDialog::_configurationManager)
        .Inject("activityManager", &LevelBattleResultDialog::_activityManager);
}

static std::string OutcomeKey(const BattleResult& result)
{
    // Victory is tested before fleeing, so a won battle can't be shown as fled. A lost battle that
    // the player fled from gives "battle.result.fled". Both result dialogs use these keys.
    return std::string("battle.result.") + (result.IsVictory ? "victory" : result.Fled ? "fled" : "defeat");
}

void LevelBattleResultDialog::ConfigureDialog(Ref<BattleResult> battleResult, Ref<BattleData> battleData)
{
    _battleResult = std::move(battleResult);
    _battleData = std::move(battleData);
}

void LevelBattleResultDialog::PrepareDialog()
{
    // Only the JokerIntro checkpoint is aborted here; other tutorials go on.
    if (_progressManager->CurrentProgress().TutorialsState->CurrentCheckpoint == TutorialCheckpointId::JokerIntro)
        _progressManager->AbortCurrentTutorialIfNeeded();
    _loadingSpinner->SetActive(true);
    // Decided before the battle is reported below, so the check sees the progress as the battle
    // left it. The player sees either the retry offer or the result, never both.
    if (CanRetryWithJokerBonus()) {
        _resultsContainer->SetActive(false);
        _retryContainer->SetActive(true);
    } else {
        ShowResult();
    }
    // The answer can come after the dialog is gone, so the callback holds a handle and checks it.
    _progressManager->FinishBattle(_battleResult, [self = Engine::Handle(this)](const auto& operation) {
        if (self)
            self->OnBattleFinished(*operation);
    });
}

bool LevelBattleResultDialog::CanRetryWithJokerBonus() const
{
    const GameProgress& progress = _progressManager->CurrentProgress();
    // The cheap conditions come first, and the battling state is asked only for a battle that was
    // lost without fleeing. It has the last word on whether this battle can be repeated.
    return progress.JokerRetryUnlocked() && !_battleResult->IsVictory && !_battleResult->Fled
        && progress.BattlingState->CanRetryBattleWithJokerBonus(*_battleData) == OperationResult::Ok;
}

// Also serves as the answer to declining the retry, so it hides the offer before it shows the
// results.
void LevelBattleResultDialog::ShowResult() const
{
    _retryContainer->SetActive(false);
    _resultsContainer->SetActive(true);
    _title->SetKey(OutcomeKey(*_battleResult));
    _victoryAnimation->SetActive(_battleResult->IsVictory);
    _defeatAnimation->SetActive(!_battleResult->IsVictory);
}

void LevelBattleResultDialog::SetButtonsInteractable(bool isInteractable) const
{
    for (const auto& button : {_continue, _acceptRetryButton, _declineRetryButton})
        button->SetIsInteractable(isInteractable);
}

void LevelBattleResultDialog::PrepareButtons()
{
    // The buttons stay locked until OnBattleFinished unlocks them, so the player can't leave or
    // retry before the battle is settled. This has to run before that answer, or it would lock
    // them again.
    SetButtonsInteractable(false);
    _continue->SetOnClick([this] { _activityManager->StartHomeActivity(_battleResult); });
    // OnClickRetry reads the same value, so the button and the confirmation name the same price.
    const int cost = _configurationManager->LogicConfiguration()->Battle->Jokers->RetryWithJokerBonusGemCost;
    _acceptRetryButton->Configure(TextKey::Combine("dialog.level_battle_result.retry_with_joker.yes_button",
                                      Language::GetFriendlyCurrencyAmount(CurrencyType::Gems, cost)),
        [this] { OnClickRetry(); });
    _declineRetryButton->Configure("dialog.level_battle_result.retry_with_joker.no_button", [this] { ShowResult(); });
}

/// The server has agreed.
void LevelBattleResultDialog::OnBattleFinished(const FinishBattleOperation& operation)
{
    _progressManager->LeaveTutorialBattle();
    _loadingSpinner->SetActive(false);
    SetButtonsInteractable(true);
    // The sound follows the result in the finished operation and is heard only now, while the
    // title and animation may have been visible since PrepareDialog.
    const BattleClientConfiguration& sounds = _configurationManager->BattleConfig();
    (operation.BattleResult->IsVictory ? sounds.VictorySoundReference : sounds.DefeatSoundReference).LoadAndPlay();
}

void LevelBattleResultDialog::OnClickRetry() const
{
    const int cost = _configurationManager->LogicConfiguration()->Battle->Jokers->RetryWithJokerBonusGemCost;
    _activityManager->ShowGemSpendConfirmationDialog(cost, [this] {
        const BattlingState& battling = *_progressManager->CurrentProgress().BattlingState;
        // Asked again although the offer was shown only after the same check, because the state
        // may have changed before the player confirmed. Anything but Ok ends the attempt before
        // the retry is requested.
        const OperationResult result = _activityManager->HandleStartBattleOperationResult(
            battling.CanRetryBattleWithJokerBonus(*_battleData), [] {});
        if (result != OperationResult::Ok)
            return;
        // The callback captures the two managers and not the dialog, so it doesn't depend on the
        // dialog still being there once the home activity has started.
        _progressManager->RetryBattleWithJokerBonus(
            _battleData, [screens = _activityManager, player = _progressManager](const auto&) {
                screens->StartHomeActivity();
                // The battle data is read from the progress after the retry, and not taken from
                // _battleData, which belongs to the battle that was lost.
                screens->StartBattleActivity(player->CurrentProgress().BattlingState->BattleData);
            });
    });
}

// ---- Duels ---------------------------------------------------------------------------------------------------------

DESCRIBE_CLASS(PvpBattleResultDialog)
{
    describe.Field("continue", &PvpBattleResultDialog::_continue)
        .Field("victory", &PvpBattleResultDialog::_victoryAnimation)
        .Field("defeat", &PvpBattleResultDialog::_defeatAnimation)
        .Field("playerResult", &PvpBattleResultDialog::_playerResultText)
        .Field("playerName", &PvpBattleResultDialog::_playerName)
        .Field("playerAvatar", &PvpBattleResultDialog::_playerAvatar)
        .Field("opponentResult", &PvpBattleResultDialog::_opponentResultText)
        .Field("opponentName", &PvpBattleResultDialog::_opponentName)
        .Field("opponentAvatar", &PvpBattleResultDialog::_opponentAvatar)
        .Field("trophies", &PvpBattleResultDialog::_trophyDelta)
        .Inject("gameProgressManager", &PvpBattleResultDialog::_gameProgressManager)
        .Inject("configurationManager", &PvpBattleResultDialog::_configurationManager)
        .Inject("activityManager", &PvpBattleResultDialog::_activityManager);
}

void PvpBattleResultDialog::ConfigureDialog(Ref<PvpBattleResult> battleResult)
{
    // The result is stored before its fields are read, since the move leaves the parameter empty.
    _battleResult = std::move(battleResult);
    _victoryAnimation->SetActive(_battleResult->IsVictory);
    _defeatAnimation->SetActive(!_battleResult->IsVictory);
}

void PvpBattleResultDialog::PrepareDialog()
{
    const GameProgress& progress = _gameProgressManager->CurrentProgress();
    const auto& faces = _configurationManager->ProfileClientConfiguration();
    _playerResultText->SetKey(OutcomeKey(*_battleResult));
    _playerName->SetLiteralText(Engine::PlainText(progress.ProfileState->Name.Unwrap()));
    _playerAvatar->SetSprite(faces.GetAvatar(progress.ProfileState->AvatarId));
    // The opponent gets the reverse of the player's outcome. There is no third case: if the player
    // fled, the opponent has won.
    _opponentResultText->SetKey(_battleResult->IsVictory ? "battle.result.defeat" : "battle.result.victory");
    _opponentName->SetLiteralText(Engine::PlainText(_battleResult->Opponent->Name.Unwrap()));
    _opponentAvatar->SetSprite(faces.GetAvatar(_battleResult->Opponent->AvatarId));
    // Nobody loses more than he has.
    const int trophies = std::max(_battleResult->TrophyDelta, -progress.Trophies);
    // A minus sign comes with the number, so only a plus has to be added: 12 becomes "+12" and 0
    // stays "0". A loss of 30 with 20 trophies left is max(-30, -20) and shows "-20".
    _trophyDelta->SetLiteralText((trophies > 0 ? "+" : "") + std::to_string(trophies));
    // Comes last, so the name, avatar and trophies above are read before the result is handed
    // over. No callback is given, as nothing here waits for the answer.
    _gameProgressManager->FinishBattle(_battleResult, nullptr);
}

void PvpBattleResultDialog::PrepareButtons()
{
    // Passes the result on to the home activity, as the level dialog does, but the button isn't
    // locked first.
    _continue->SetOnClick([this] { _activityManager->StartHomeActivity(_battleResult); });
}

} // namespace Client
