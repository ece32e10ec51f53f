#include "Game/Battle/PvpBattleResultDialog.h"

#include "Configuration/ConfigurationManager.h"
#include "Configuration/ProfileClientConfiguration.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Game/Battle/LevelBattleResultDialog.h"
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
        .Field("rewards", &PvpBattleResultDialog::_rewardsContainer)
        .Inject("gameProgressManager", &PvpBattleResultDialog::_gameProgressManager)
        .Inject("configurationManager", &PvpBattleResultDialog::_configurationManager)
        .Inject("activityManager", &PvpBattleResultDialog::_activityManager);
}

void PvpBattleResultDialog::ConfigureDialog(Ref<PvpBattleResult> battleResult)
{
    _battleResult = std::move(battleResult);
    _victoryAnimation->SetActive(_battleResult->IsVictory);
    _defeatAnimation->SetActive(!_battleResult->IsVictory);
    _rewardsContainer->Init(true);
}

void PvpBattleResultDialog::PrepareDialog()
{
    const GameProgress& progress = _gameProgressManager->CurrentProgress();
    const ProfileState& player = *progress.ProfileState;
    const OpponentData& opponent = *_battleResult->Opponent;
    const auto& faces = _configurationManager->ProfileClientConfiguration();
    faces.ShowPlayer(player.AvatarId, player.Name, *_playerAvatar, *_playerName);
    faces.ShowPlayer(opponent.AvatarId, opponent.Name, *_opponentAvatar, *_opponentName);
    _playerResultText->SetKey(BattleOutcomeKey(*_battleResult));
    _opponentResultText->SetKey(_battleResult->IsVictory ? "battle.result.defeat" : "battle.result.victory");
    // Nobody loses more than he has.
    const int trophies = std::max(_battleResult->TrophyDelta, -progress.Trophies);
    _trophyDelta->SetLiteralText((trophies > 0 ? "+" : trophies < 0 ? "−" : "") + std::to_string(std::abs(trophies)));
    _gameProgressManager->FinishBattle(_battleResult, [rewards = _rewardsContainer](const auto& operation) {
        if (rewards)
            rewards->ConfigureRewards(operation->Rewards);
    });
}

void PvpBattleResultDialog::PrepareButtons()
{
    _continue->SetOnClick([this] { _activityManager->StartHomeActivity(_battleResult); });
}

void PvpBattleResultDialog::LeaveDialog()
{
    QorCore::PoolManager::ClearPools(QorCore::PoolGroup::SingleBattle);
}

} // namespace Client
