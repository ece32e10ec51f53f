/*
 * Fills the result screen of a battle against another player and leads back home. PrepareDialog
 * shows the outcome, both players and the change in trophies, and sets up the container that
 * OnBattleFinished fills with the rewards. The continue button passes the battle's result on to
 * the home activity, and leaving the dialog clears the pools of the battle.
 */
#include "Game/Battle/PvpBattleResultDialog.h"

#include "Configuration/ConfigurationManager.h"
#include "Configuration/ProfileClientConfiguration.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Game/Common/CostsAndRewards/RewardsContainer.h"
#include "GameLogic/Battle/BattleOperations.h"
#include "GameLogic/Battle/BattleResult.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Profile/ProfileState.h"
#include "GameLogic/Pvp/OpponentData.h"
#include "QorCore/Pools/PoolManager.h"

namespace Client {

using namespace GameLogic;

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
        .Field("rewards", &PvpBattleResultDialog::_rewardsContainer);
}

void PvpBattleResultDialog::PrepareDialog()
{
    // The result is used without a check, so this dialog needs a battle whose result is a
    // PvpBattleResult with an opponent.
    const auto result = Battle().Result.As<PvpBattleResult>();
    const ProfileState& player = *_progressManager->CurrentProgress().ProfileState;
    const OpponentData& opponent = *result->Opponent;
    _victoryAnimation->SetActive(result->IsVictory);
    _defeatAnimation->SetActive(!result->IsVictory);
    _rewardsContainer->Init(true);
    const auto& faces = _configurationManager->ProfileClientConfiguration();
    faces.ShowPlayer(player.AvatarId, player.Name, *_playerAvatar, *_playerName);
    faces.ShowPlayer(opponent.AvatarId, opponent.Name, *_opponentAvatar, *_opponentName);
    _playerResultText->SetKey(BattleOutcomeKey(*result));
    // The opponent's text is the reverse of IsVictory, so whatever is not a victory for the player
    // shows as one for the opponent.
    _opponentResultText->SetKey(result->IsVictory ? "battle.result.defeat" : "battle.result.victory");
    // Trophies don't fall below 0.
    const int trophies = std::max(result->TrophyDelta, -Battle().TrophiesBefore);
    _trophyDelta->SetLiteralText((trophies > 0 ? "+" : "") + std::to_string(trophies));
}

void PvpBattleResultDialog::OnBattleFinished(const FinishBattleOperation& operation)
{
    _rewardsContainer->ConfigureRewards(operation.Rewards);
}

void PvpBattleResultDialog::PrepareButtons()
{
    // The result is read at the click, not when the button is prepared.
    _continue->SetOnClick([this] { _activityManager->StartHomeActivity(Battle().Result); });
}

void PvpBattleResultDialog::LeaveDialog()
{
    // Clears only the SingleBattle group, so this call leaves objects in other groups pooled.
    QorCore::PoolManager::ClearPools(QorCore::PoolGroup::SingleBattle);
}

} // namespace Client
