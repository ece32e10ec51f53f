#include "Game/Battle/BattleActivity.h"
#include "Game/Battle/BattleController.h"
#include "Game/Battle/Objects/Towers/TowerSlotObject.h"
#include "SharedScripts/GameLogic/Battle/Simulation/SensiblePlayer.h"
#include "Walk.h"

namespace Client {

using namespace GameLogic;

static BattleController& Battle()
{
    auto* const battle = Engine::World::Current().Scenes().Find<BattleController>();
    if (!battle)
        throw TestException("The battle is gone");
    return *battle;
}

void Walk::PlayCard(int card, int slot, Where where)
{
    const auto target
        = [slot] { return Battle().WorldToScreen(Battle().GetTowerSlotObject(slot).Object().Position().XY()); };
    Drag("Battle.Card" + std::to_string(card + 1), target, where);
}

void Walk::Fight(Skill skill, int lastTick, Where where)
{
    struct Move {
        bool IsOver = false;
        int Card = 0;
        int Slot = 0;
    };
    while (true) {
        const auto move = std::make_shared<Move>();
        const auto choose = [move, skill, lastTick] {
            const BattleSimulation& battle = Battle().Simulation();
            move->IsOver = battle.IsOver() || battle.CurrentTick() >= lastTick;
            if (skill == Skill::Some && battle.EnergyFull()) {
                const auto& screen = *Engine::World::Current().Scenes().Find<BattleActivity>();
                const auto best = SensiblePlayer(Battle().LogicConfig())
                                      .ChooseAction(battle, screen.BattleData()->Deck)
                                      .As<PlaceTowerAction>();
                move->Card = best ? battle.CardsInHand().IndexOf(best->Definition) : 0;
                move->Slot = best ? best->SlotIndex : 0;
            }
            return move->IsOver || battle.EnergyFull();
        };
        Game->WaitForCondition(choose, "the next card", where);
        if (move->IsOver)
            return;
        PlayCard(move->Card, move->Slot, where);
    }
}

} // namespace Client
