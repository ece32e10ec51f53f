/*
 * Shows how a level ended, offers a paid retry after some defeats, and leads on to the next
 * screen. PrepareDialog chooses between the retry offer and the result, and PrepareButtons keeps
 * the buttons locked until OnBattleFinished brings the server's answer. That answer can arrive
 * while either view is open, so the rewards are stored and shown by whichever of ShowResult and
 * OnBattleFinished comes last.
 */
#include "Game/Battle/LevelBattleResultDialog.h"

#include "CommonUI/Texts/Language.h"
#include "Configuration/Battle/BattleClientConfiguration.h"
#include "Configuration/ConfigurationManager.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Game/Common/CostsAndRewards/RewardsContainer.h"
#include "Game/Quests/QuestActivity.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/BattleData.h"
#include "GameLogic/Battle/BattleOperations.h"
#include "GameLogic/Battle/BattleResult.h"
#include "GameLogic/Battle/BattlingState.h"
#include "GameLogic/Battle/JokerConfiguration.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Tutorials/TutorialsConfiguration.h"
#include "GameLogic/Tutorials/TutorialsState.h"

namespace Client {

using namespace GameLogic;
using QorCore::TextKey;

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
        .Field("rewards", &LevelBattleResultDialog::_rewardsContainer);
}

void LevelBattleResultDialog::PrepareDialog()
{
    // Turns until OnBattleFinished hides it.
    _loadingSpinner->SetActive(true);
    _rewardsContainer->Init(false);
    if (CanRetryWithJokerBonus()) {
        _resultsContainer->SetActive(false);
        _retryContainer->SetActive(true);
    } else {
        ShowResult();
    }
}

// Needs the unlocked feature, a defeat that was fought to the end, and the consent of the battling
// state. The last check runs only when the others hold.
bool LevelBattleResultDialog::CanRetryWithJokerBonus() const
{
    const GameProgress& progress = _progressManager->CurrentProgress();
    return progress.JokerRetryUnlocked() && !Battle().Result->IsVictory && !Battle().Result->Fled
        && progress.BattlingState->CanRetryBattleWithJokerBonus(*Battle().Data) == OperationResult::Ok;
}

// Reached directly when no retry is offered, or later when the player declines it.
void LevelBattleResultDialog::ShowResult() const
{
    _retryContainer->SetActive(false);
    _resultsContainer->SetActive(true);
    _title->SetKey(BattleOutcomeKey(*Battle().Result));
    _victoryAnimation->SetActive(Battle().Result->IsVictory);
    _defeatAnimation->SetActive(!Battle().Result->IsVictory);
    // May still be empty here; OnBattleFinished then configures the rewards again.
    _rewardsContainer->ConfigureRewards(_rewards);
}

// ---- Buttons -------------------------------------------------------------------------------------------------------

void LevelBattleResultDialog::PrepareButtons()
{
    // Leaving or retrying has to wait for the server's answer.
    SetButtonsInteractable(false);
    _continue->SetOnClick([this] { OnClickContinue(); });
    _acceptRetryButton->Configure(TextKey::Combine("dialog.level_battle_result.retry_with_joker.yes_button",
                                      Language::GetFriendlyCurrencyAmount(CurrencyType::Gems, RetryCost())),
        [this] { OnClickRetry(); });
    // Declining stays in this dialog and uncovers the result, with the rewards if they have
    // arrived.
    _declineRetryButton->Configure("dialog.level_battle_result.retry_with_joker.no_button", [this] { ShowResult(); });
}

void LevelBattleResultDialog::SetButtonsInteractable(bool isInteractable) const
{
    for (const auto& button : {_continue, _acceptRetryButton, _declineRetryButton})
        button->SetIsInteractable(isInteractable);
}

// Used for the button's label and for the confirmation, so both take the price from the same
// setting.
int LevelBattleResultDialog::RetryCost() const
{
    return _configurationManager->LogicConfiguration()->Battle->Jokers->RetryWithJokerBonusGemCost;
}

void LevelBattleResultDialog::OnBattleFinished(const FinishBattleOperation& operation)
{
    // The operation lacks the reward of the quests' lesson.
    const bool isQuestsLesson
        = _progressManager->CurrentProgress().TutorialsState->CurrentCheckpoint == TutorialCheckpointId::QuestsBattle;
    // Stored even while the retry offer hides the results, because ShowResult needs them if the
    // player declines.
    _rewards = isQuestsLesson ? _configurationManager->LogicConfiguration()->Tutorials->FusionTutorialConfig.Rewards
                              : operation.Rewards;
    _progressManager->LeaveTutorialBattle();
    _loadingSpinner->SetActive(false);
    SetButtonsInteractable(true);
    // While a retry is offered they are hidden.
    if (_resultsContainer->IsActiveSelf())
        _rewardsContainer->ConfigureRewards(_rewards);
    const BattleClientConfiguration& sounds = _configurationManager->BattleConfig();
    (operation.BattleResult->IsVictory ? sounds.VictorySoundReference : sounds.DefeatSoundReference).LoadAndPlay();
}

void LevelBattleResultDialog::OnClickContinue() const
{
    // A quest's battle returns to that quest; other battles go home and take their result along.
    if (const auto battle = Battle().Data.As<QuestLevelBattleData>())
        ReturnToQuest(battle->QuestId);
    else
        _activityManager->StartHomeActivity(Battle().Result);
}

/// Opens only the list when the quest has ended.
void LevelBattleResultDialog::ReturnToQuest(const QuestConfigId& id) const
{
    // The list opens before the search, so the player lands there even when no active quest
    // matches.
    _activityManager->StartQuestListActivity();
    for (const auto& quest : _progressManager->CurrentProgress().QuestsState->GetActiveQuestStates()) {
        if (quest->Id == id) {
            // The lambda holds the quest's state itself, since the loop variable is gone by the
            // time a later call could use it.
            return _activityManager->StartQuestActivity(
                [quest](QuestActivity& screen) { screen.ConfigureActivity(quest); });
        }
    }
}

void LevelBattleResultDialog::OnClickRetry() const
{
    // Copies the battle and the managers instead of capturing the dialog, so the retry does not
    // depend on the dialog still being there after the confirmation.
    const auto fightAgain = [battle = Battle().Data, screens = _activityManager, player = _progressManager] {
        // The server may have switched it off since the dialog opened.
        const GameProgress& progress = player->CurrentProgress();
        // Quest battles also need the quests to be unlocked; for a normal level the retry feature
        // alone is enough.
        const bool isThere
            = progress.JokerRetryUnlocked() && (progress.QuestsUnlocked() || !battle.As<QuestLevelBattleData>());
        // When the feature is gone, the battling state is not asked at all and NotSupported takes
        // its place. The screens get the outcome in both cases.
        const OperationResult result = screens->HandleStartBattleOperationResult(
            isThere ? progress.BattlingState->CanRetryBattleWithJokerBonus(*battle) : OperationResult::NotSupported,
            [] {});
        // No retry is requested unless the renewed check succeeds.
        if (result != OperationResult::Ok)
            return;
        // The screens change in the callback, not right after the request. Home is started first
        // and the battle after it.
        player->RetryBattleWithJokerBonus(battle, [=](const auto&) {
            screens->StartHomeActivity();
            screens->StartCurrentBattleActivity();
        });
    };
    // The gems are confirmed before fightAgain checks the conditions once more.
    _activityManager->ShowGemSpendConfirmationDialog(RetryCost(), fightAgain);
}

} // namespace Client
