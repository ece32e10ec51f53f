#include "Game/Battle/PvpBattleResultDialog.h"

#include "CommonUI/RewardsContainer.h"
#include "Configuration/ConfigurationManager.h"
#include "Configuration/ProfileClientConfiguration.h"
#include "Core/ActivityManager.h"
#include "Core/GameProgressManager.h"
#include "Engine/Data/Describe.h"
#include "Engine/Text/Markup.h"
#include "Game/Battle/LevelBattleResultDialog.h"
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
    const auto& faces = _configurationManager->ProfileClientConfiguration();
    _playerResultText->SetKey(BattleOutcomeKey(*_battleResult));
    _playerName->SetLiteralText(Engine::PlainText(progress.ProfileState->Name.Unwrap()));
    _playerAvatar->SetSprite(faces.GetAvatar(progress.ProfileState->AvatarId));
    _opponentResultText->SetKey(_battleResult->IsVictory ? "battle.result.defeat" : "battle.result.victory");
    _opponentName->SetLiteralText(Engine::PlainText(_battleResult->Opponent->Name.Unwrap()));
    _opponentAvatar->SetSprite(faces.GetAvatar(_battleResult->Opponent->AvatarId));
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
