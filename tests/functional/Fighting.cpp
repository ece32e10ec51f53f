/*
 * Lets a walk fight by dragging cards as a player would. DragCard waits for energy, drags, and
 * waits until the battle has taken the card; PlayCard and DiscardHand differ only in the target.
 * Fight repeats this until the battle is over or a given tick is reached, choosing each move from
 * the simulation's state.
 */
#include "Game/Battle/BattleActivity.h"
#include "Game/Battle/BattleController.h"
#include "Game/Battle/Objects/Towers/TowerSlotObject.h"
#include "SharedScripts/GameLogic/Battle/Simulation/SensiblePlayer.h"
#include "WalkingGame.h"

namespace Client {

using namespace GameLogic;

// Throws when the battle has gone, so that a walk ends with a reason instead of a null pointer.
static BattleController& Battle()
{
    auto* const battle = Engine::World::Current().Scenes().Find<BattleController>();
    if (!battle)
        throw TestException("The battle is gone");
    return *battle;
}

void Walk::DragCard(int card, std::function<Engine::Vector2()> target, Where where)
{
    // The battle may end before the card comes down.
    const auto isEnergyFull = [] { return Battle().Simulation().EnergyFull(); };
    const auto isOver = [] { return Battle().Simulation().IsOver(); };
    Game->WaitForCondition([=] { return isEnergyFull() || isOver(); }, "full energy", where);
    // Cards are counted from 0 here but from 1 in the names of the elements: card 0 is
    // "Battle.Card1".
    Drag("Battle.Card" + std::to_string(card + 1), std::move(target), where);
    Game->WaitForCondition([=] { return !isEnergyFull() || isOver(); }, "the battle to take the card", where);
}

void Walk::PlayCard(int card, int slot, Where where)
{
    // Passed as a function, so the slot's place on the screen is worked out during the drag, not
    // before the wait for energy.
    const auto target
        = [slot] { return Battle().WorldToScreen(Battle().GetTowerSlotObject(slot).Object().Position().XY()); };
    DragCard(card, target, where);
}

void Walk::DiscardHand(Where where)
{
    const auto target = [] {
        // It is shown once a card is lifted.
        const Engine::Rectangle* const area = WalkingGame::FindElement("Battle.Discard");
        // Until the card is lifted, the drag heads for the middle of the screen.
        return area ? area->WorldArea().Center() : Engine::World::Current().Part<Engine::Screen>().Size() / 2;
    };
    DragCard(0, target, where);
}

void Walk::Fight(Skill skill, int lastTick, Where where)
{
    struct Move {
        bool IsOver = false;
        int Card = 0;
        /// None for discarding the hand.
        std::optional<int> Slot = 0;
    };
    // Shared, because the condition holds its own copy of the captures, and what it chooses must
    // be visible in the loop below.
    const auto move = std::make_shared<Move>();
    const auto choose = [move, skill, lastTick] {
        const BattleSimulation& battle = Battle().Simulation();
        // Checked before the energy, so that the wait also ends when no further card can be
        // played.
        move->IsOver = battle.IsOver() || battle.CurrentTick() >= lastTick;
        if (move->IsOver || !battle.EnergyFull())
            return move->IsOver;
        // Without skill the move stays at card 0 and slot 0.
        if (skill == Skill::Some) {
            const auto& screen = *Engine::World::Current().Scenes().Find<BattleActivity>();
            const auto best = SensiblePlayer(Battle().LogicConfig())
                                  .ChooseAction(battle, *screen.BattleData())
                                  .As<PlaceTowerAction>();
            // When the sensible player finds no tower to place, the empty slot leads to
            // DiscardHand.
            move->Card = best ? battle.CardsInHand().IndexOf(best->Definition) : 0;
            move->Slot = best ? std::optional(best->SlotIndex) : std::nullopt;
        }
        return true;
    };
    const auto useServer
        = [&](bool isNeeded) { Do([isNeeded] { WalkingGame::Current().Game().NeedsServer = isNeeded; }, where); };
    // The game counts as needing no server during the fight; the way out of the loop sets this
    // back.
    useServer(false);
    while (true) {
        Game->WaitForCondition(choose, "the next card", where);
        if (move->IsOver)
            return useServer(true);
        if (move->Slot)
            PlayCard(move->Card, *move->Slot, where);
        else
            DiscardHand(where);
    }
}

} // namespace Client
