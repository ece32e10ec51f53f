#include "Game/Battle/BattleController.h"
#include "Game/Battle/Objects/Towers/TowerSlotObject.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/Simulation/BattleSimulation.h"
#include "GameLogic/Battle/Simulation/TowerEntity.h"
#include "Walk.h"

namespace Client {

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

/// Where the card does most: on its like, else on an empty slot, else in place of the weakest tower.
static int BestSlotFor(const GameLogic::CardDefinition& card, const GameLogic::BattleSimulation& battle)
{
    const auto valueOf = [&](const GameLogic::TowerSlotEntity& slot) {
        if (!slot.Tower)
            return 100;
        const auto& tower = *slot.Tower->Definition;
        const bool isSame = card.ConfigId.Is(tower.Id());
        const bool canMerge = tower.MergeRankIndex + 1 < Battle().BattleConfig().MaxTowerMergeRank;
        return isSame ? (canMerge ? 200 : -100) : -tower.MergeRankIndex;
    };
    int best = 0;
    for (int i = 1; i < battle.TowerSlots().Count(); ++i) {
        if (valueOf(*battle.TowerSlots()[i]) > valueOf(*battle.TowerSlots()[best]))
            best = i;
    }
    return best;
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
            const GameLogic::BattleSimulation& battle = Battle().Simulation();
            move->IsOver = battle.IsOver() || battle.CurrentTick() >= lastTick;
            if (skill == Skill::Some && battle.EnergyFull() && !battle.CardsInHand().IsEmpty())
                move->Slot = BestSlotFor(battle.CardsInHand()[0], battle);
            return move->IsOver || battle.EnergyFull();
        };
        Game->WaitForCondition(choose, "the next card", where);
        if (move->IsOver)
            return;
        PlayCard(move->Card, move->Slot, where);
    }
}

} // namespace Client
