#include "SensiblePlayer.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/BattlefieldConfiguration.h"
#include "GameLogic/Battle/Simulation/TowerEntity.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Towers/TowerConfiguration.h"
#include "GameLogic/Towers/WeaponSpawningTowerDefinition.h"

namespace GameLogic {

void SensiblePlayer::Play(
    BattleSimulation& simulation, BattleData& battleData, const BattlefieldConfiguration& battlefield)
{
    simulation.Start();
    while (!simulation.IsOver()) {
        if (simulation.EnergyFull()) {
            const Ref<PlayerAction> action = ChooseAction(simulation, battlefield);
            if (simulation.PerformAction(*action) == PlayerActionResult::Success)
                battleData.PlayerActions.Add(action);
        }
        simulation.Tick();
    }
}

Ref<PlayerAction> SensiblePlayer::ChooseAction(
    const BattleSimulation& simulation, const BattlefieldConfiguration& battlefield)
{
    const List<CardDefinition>& hand = simulation.CardsInHand();
    Ref<PlayerAction> best;
    double mostWorth = 0;
    for (const CardDefinition& card : hand) {
        const TowerConfigId& tower = card.ConfigId.AsTowerConfigId();
        for (int slot = 0; tower && slot < simulation.TowerSlots().Count(); ++slot) {
            const TowerSlotEntity& place = *simulation.TowerSlots()[slot];
            const WeaponSpawningTowerDefinition* const there = place.Tower ? place.Tower->Definition.Get() : nullptr;
            const bool isMerge = there && there->Id() == tower;
            const int rank = isMerge ? there->MergeRankIndex + 1 : 0;
            if (rank >= _config->Battle->MaxTowerMergeRank)
                continue;
            double worth = Worth(tower, card.Level, rank, place.Position, battlefield);
            if (there)
                worth -= Worth(there->Id(), there->Level, there->MergeRankIndex, place.Position, battlefield);
            if (worth <= mostWorth)
                continue;
            mostWorth = worth;
            best = New<PlaceTowerAction>(slot, card);
        }
    }
    if (best)
        return best;
    // Nothing helps more than a spell where the monsters come together, or another hand.
    for (const CardDefinition& card : hand) {
        if (const SpellConfigId& spell = card.ConfigId.AsSpellConfigId())
            return New<UseSpellAction>(
                spell, battlefield.WaypointsByPath[0][battlefield.WaypointsByPath[0].Count() / 2].Position);
    }
    return New<DiscardHandAction>();
}

double SensiblePlayer::Worth(
    const TowerConfigId& tower, int level, int rank, FixVector2 place, const BattlefieldConfiguration& battlefield)
{
    auto& [damage, range] = _damageAndRange[{tower.ToString(), level, rank}];
    if (range == 0) {
        const auto definition = _config->Battle->GetTowerConfiguration(tower)
                                    ->ToDefinition(level, _config, rank)
                                    .As<WeaponSpawningTowerDefinition>();
        damage = definition->DamagePerTickEstimate().Double() * std::max(1, definition->MaxActiveWeapons);
        range = definition->Range.Double();
    }
    int covered = 0;
    for (const auto& path : battlefield.WaypointsByPath) {
        for (const Waypoint& waypoint : path)
            covered += FixVector2::DistanceSquared(waypoint.Position, place).Double() < range * range;
    }
    return (damage + 0.1) * covered;
}

} // namespace GameLogic
