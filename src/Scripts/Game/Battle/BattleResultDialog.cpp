/*
 * Holds what the result dialogs share: the wait for the server's answer and the choice of the
 * title key.
 */
#include "Game/Battle/BattleResultDialog.h"

#include "Configuration/ConfigurationManager.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/Battle/BattleOperations.h"
#include "GameLogic/Battle/BattleResult.h"

namespace Client {

DESCRIBE_CLASS(BattleResultDialog)
{
    describe.Inject("progressManager", &BattleResultDialog::_progressManager)
        .Inject("configurationManager", &BattleResultDialog::_configurationManager)
        .Inject("activityManager", &BattleResultDialog::_activityManager);
}

void BattleResultDialog::EnterDialog()
{
    _configurationManager->IsBattlePlayed = false;
    // WhileAlive ties the callback to this dialog, so an answer that comes after it has gone isn't
    // delivered to it.
    _battle->WhenAnswered(Engine::WhileAlive(this, [this](const auto& operation) { OnBattleFinished(operation); }));
}

std::string BattleOutcomeKey(const GameLogic::BattleResult& result)
{
    // Victory is tested first, so Fled matters only without one: a fled battle gives
    // "battle.result.fled".
    return std::string("battle.result.") + (result.IsVictory ? "victory" : result.Fled ? "fled" : "defeat");
}

} // namespace Client
