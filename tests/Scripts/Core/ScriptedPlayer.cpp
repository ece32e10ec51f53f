/*
 * Plays the game by turning randomly proposed operations into calls of the GameProgressManager.
 * Act takes one step: it finishes an open battle if there is one, and otherwise draws operations
 * from a TirelessPlayer until TryToDo accepts one. FinishBattle simulates the current battle
 * without a screen and hands the result to the manager. Both raise the shared seed before they use
 * it, so successive steps get different random numbers.
 */
#include "ScriptedPlayer.h"

#include "Configuration/ConfigurationManager.h"
#include "GameLogic/Battle/BattleOperations.h"
#include "GameLogic/Battle/BattlingState.h"
#include "GameLogic/Battle/Simulation/Battles.h"
#include "GameLogic/Battle/Simulation/DataRecorders.h"
#include "GameLogic/Fusion/FuseCardsOperation.h"
#include "GameLogic/Inbox/InboxOperations.h"
#include "GameLogic/Operations/RootOperations.h"
#include "GameLogic/Profile/ProfileOperations.h"
#include "GameLogic/Shop/ShopOperations.h"
#include "GameLogic/Tutorials/TutorialOperations.h"
#include "QorCore/Components/Registry.h"
#include "SharedScripts/GameLogic/Battle/Simulation/BattlePlayer.h"

namespace Client {

using namespace GameLogic;

void ScriptedPlayer::Act()
{
    if (!_manager.CanModifyProgress())
        return;
    // A lesson's battle can't be repeated.
    _manager.LeaveWonTutorialBattles();
    // An open battle takes up the whole step. The limit of 100 lies between the 0 of Flee and the
    // INT32_MAX of Fight.
    if (_manager.CurrentProgress().BattlingState->BattleData)
        return FinishBattle(100);
    // Made anew for each step from the progress as it is now. A ScriptedPlayer built with seed 1
    // uses 2 for its first step.
    TirelessPlayer player(_manager.CurrentProgress(), ++_seed);
    while (!TryToDo(player.NextOperation()))
        ;
}

/// False for operations that need more than a player.
bool ScriptedPlayer::TryToDo(const Ref<Operation>& operation)
{
    // The operation serves only as a description. Its values are passed to the manager's own
    // method, as a tap in the game would do, instead of running the operation directly.
    if (const auto levelUp = operation.As<LevelUpCardOperation>())
        _manager.LevelUpCard(levelUp->CardId);
    else if (const auto towers = operation.As<UpdateTowerDeckOperation>())
        _manager.UpdateTowerDeck(towers->Deck);
    else if (const auto monsters = operation.As<UpdateMonsterDeckOperation>())
        _manager.UpdateMonsterDeck(monsters->Deck);
    else if (const auto fusion = operation.As<FuseCardsOperation>())
        _manager.FuseCards(fusion->CardsToFuse, fusion->Type, nullptr);
    else if (const auto pack = operation.As<PurchaseProductWithRandomOperation>())
        _manager.PurchaseProductWithRandom(pack->ProductId);
    else if (const auto purchase = operation.As<PurchaseProductOperation>())
        _manager.PurchaseProduct(purchase->ProductId);
    else if (const auto readMail = operation.As<ReadMailOperation>())
        _manager.ReadMail(readMail->MailId);
    else if (const auto deleteMail = operation.As<DeleteMailOperation>())
        _manager.DeleteMail(deleteMail->MailId);
    else if (const auto block = operation.As<BlockPlayerOperation>())
        _manager.BlockPlayer(block->PlayerId);
    else if (const auto unblock = operation.As<UnblockPlayerOperation>())
        _manager.UnblockPlayer(unblock->PlayerId);
    else if (const auto tutorial = operation.As<StartTutorialOperation>())
        _manager.StartTutorialIfNeeded(tutorial->Id);
    else if (operation.As<AdvanceOrCompleteCurrentTutorialOperation>())
        _manager.AdvanceOrCompleteCurrentTutorial();
    else if (operation.As<StartMainLevelBattleOperation>())
        _manager.StartMainLevelBattle(nullptr);
    else if (const auto quest = operation.As<StartQuestLevelBattleOperation>())
        _manager.StartQuestLevelBattle(quest->SlotId, quest->QuestLevelIndex, nullptr);
    else
        return false;
    // Means that the manager was called, not that the call changed anything.
    return true;
}

void ScriptedPlayer::FinishBattle(int fleesAt)
{
    // The simulation works on the battle's data, which the progress keeps open for it.
    const Ref<BattleData>& battle = _manager.CurrentProgress().BattlingState->BattleData;
    // The battle is simulated anew below, so actions already stored in its data would not belong
    // to this run.
    battle->PlayerActions.Clear();
    // Nothing is drawn, so the plain base view is enough. Declared before the simulation, it is
    // also destroyed after it.
    IBattleSimulationView view;
    const auto simulation
        = CreateBattleSimulation(view, New<IBattleDataRecorder>(), battle, _manager.CurrentProgress().GetConfig());
    BattlePlayer player(++_seed);
    player.FleesAt = fleesAt;
    player.Play(*simulation, *battle);
    // Comes after the last use of battle, which is a reference into the manager's progress and not
    // a copy.
    _manager.FinishBattle(simulation->GetResult(), nullptr);
    // There is no dialog with the result.
    QorCore::Registry::Instance().Get<ConfigurationManager>().IsBattlePlayed = false;
}

} // namespace Client
