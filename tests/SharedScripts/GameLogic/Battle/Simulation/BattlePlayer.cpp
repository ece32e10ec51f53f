/*
 * Plays a battle with random but repeatable moves, and prepares the deck and the waves for such
 * battles. Play() starts the simulation and lets ActIfPossible() act before each tick, which asks
 * ChooseAction() for moves until the energy is no longer full or the player has fled. Actions that
 * succeed are added to the battle data in the order they were carried out. The choices come from
 * the seeded _random, so the same seed and the same battle lead to the same actions.
 */
#include "BattlePlayer.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/Levels/MonsterWaveConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Spells/SpellsConfiguration.h"

namespace GameLogic {

void BattlePlayer::Play(BattleSimulation& simulation, BattleData& battleData)
{
    simulation.Start();
    while (!simulation.IsOver()) {
        ActIfPossible(simulation, battleData);
        // Fleeing happens inside ActIfPossible(), so without this check a battle that was just
        // left would tick once more.
        if (!simulation.Fled())
            simulation.Tick();
    }
}

void BattlePlayer::ActIfPossible(BattleSimulation& simulation, BattleData& battleData)
{
    // A refused action leaves the energy full, so the loop tries again with new random numbers.
    // Refused actions are not recorded.
    while ((simulation.EnergyFull() || simulation.CurrentTick() >= FleesAt) && !simulation.Fled()) {
        const Ref<PlayerAction> action = ChooseAction(simulation, battleData);
        if (simulation.PerformAction(*action) == PlayerActionResult::Success)
            battleData.PlayerActions.Add(action);
    }
}

Ref<PlayerAction> BattlePlayer::ChooseAction(const BattleSimulation& simulation, const BattleData& battleData)
{
    if (simulation.CurrentTick() >= FleesAt)
        return New<FleeAction>();
    // The number is drawn before the flag is tested, so it is used up even where discarding is
    // disabled.
    if (_random.NextInt(8) == 0 && battleData.DiscardHandEnabled)
        return New<DiscardHandAction>();
    const CardDefinition& card = simulation.CardsInHand()[_random.NextInt(simulation.CardsInHand().Count())];
    // The slot is drawn for spells, too: they are cast at its position.
    const int slot = _random.NextInt(simulation.TowerSlots().Count());
    if (const SpellConfigId& spell = card.ConfigId.AsSpellConfigId())
        return New<UseSpellAction>(spell, simulation.TowerSlots()[slot]->Position);
    return New<PlaceTowerAction>(slot, card);
}

void PrepareBattle(BattleData& data, const LogicConfiguration& config, int seed, int firstTower, int towerCount)
{
    data.Random = DeterministicRandom::WithSeed(seed);
    const auto towers = config.Battle->Towers.Keys();
    // The index wraps around: of 10 towers, three from number 8 on are 8, 9 and 0.
    for (int i = 0; i < towerCount; ++i)
        data.Deck.Cards.Add({towers[(firstTower + i) % towers.Count()], 1});
    data.Deck.Cards.Add({config.Battle->Spells->Cards.Keys()[0], 1});
    data.JokerData.JokersEnabled = true;
    data.JokerData.DrawChanceStartingValue = Fix::Half;
    data.DiscardHandEnabled = true;
    data.TowerSkillsEnabled = seed % 2 == 0;
}

void AddAllMonsters(LevelConfiguration& level, const LogicConfiguration& config)
{
    level.Waves.Clear();
    const auto monsters = config.Battle->Monsters.Keys();
    for (int i = 0; i < monsters.Count(); ++i) {
        // Every third monster opens a wave, so 7 kinds make waves of 3, 3 and 1.
        if (i % 3 == 0) {
            level.Waves.Add(New<MonsterWaveConfiguration>());
            level.Waves.Last()->MonsterHealthMultiplier = level.Waves.Last()->MonsterAmountMultiplier = Fix::One;
            level.Waves.Last()->GroupsByPath.Add({});
        }
        MonsterGroupConfiguration& group = level.Waves.Last()->GroupsByPath.First().emplace_back();
        group.MonsterId = monsters[i];
        group.Level = 1;
        group.MonsterHealthMultiplier = group.MonsterAmountMultiplier = Fix::One;
        group.Formation = New<MonsterGroupFormation>();
        group.Formation->Width = 3;
        group.Formation->Scattered = i % 2 == 0;
        group.Formation->NavigateTowardsCenter = i % 3 == 0;
        group.Formation->SpawnIntervalSubTicks = Fix::Ratio10(25);
    }
    level.Init(config);
}

} // namespace GameLogic
