/*
 * Adapts the common battle to a fight against a horde, whose hit points are the number of monsters
 * to kill. The constructor replaces the base class's settings with those of the horde and the
 * level. After that the battle changes through two events: each spawned wave makes monsters
 * tougher, and each combo cuts the wait for the next waves. The combo counter calls back into this
 * object, so the object must stay at its address.
 */
#include "GameLogic/Battle/Simulation/HordeBattleSimulation.h"

#include "GameLogic/Alliance/AllianceConfiguration.h"
#include "GameLogic/Alliance/HordeConfiguration.h"
#include "GameLogic/Battle/Simulation/Battles.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/LogicConfiguration.h"

namespace GameLogic {

// The health multipliers are indexed from 0, while horde levels start at 1.
HordeBattleSimulation::HordeBattleSimulation(IBattleSimulationView& view, Ref<IBattleDataRecorder> recorder,
    const Ref<HordeBattleData>& battleData, const Ref<LogicConfiguration>& logicConfig)
    : BattleSimulation(view, std::move(recorder), battleData, logicConfig),
      _baseMonsterHealthMultiplier(HordeSettings().GetMonsterHealthMultiplier(battleData->HordeLevel - 1)),
      _waveTimerTicks(Fix::FromInt(HordeSettings().BattleWaveTimerSeconds * TicksPerSecond))
{
    const HordeSettingsConfiguration& settings = HordeSettings();
    const LevelConfiguration& level = *battleData->GetLevelConfig(*logicConfig);
    _totalWaveMonstersCount = battleData->HordeHp;
    // The shorter limit wins: 300 seconds with an escape after 120 gives 120 seconds of ticks. The
    // comparison is made in 64 bits, and only the smaller value is narrowed to int.
    _maxTicks = int(std::min<int64_t>(settings.MaxBattleDurationSeconds, battleData->HordeEscapeTime)) * TicksPerSecond;
    _pauseWhenEnergyFull = false;
    _loopsLastWave = true;
    _battleMonsterHealthMultiplier = level.MonsterHealthMultiplier;
    _battleMonsterAmountMultiplier = level.MonsterAmountMultiplier;
    _monsterSpeedMultiplier = settings.MonsterSpeedMultiplier;
    _monsterSizeMultiplier = settings.MonsterSizeMultiplier;
    _comboCounter.emplace(TicksPerSecond, settings.ComboTimeFrameTicks, settings.ComboKillRequirementSequence);
    _comboCounter->OnComboReached = [this](int) { OnComboReached(); };
}

const HordeSettingsConfiguration& HordeBattleSimulation::HordeSettings() const
{
    return *LogicConfig->Alliances->HordeSettings;
}

int HordeBattleSimulation::KillCount() const
{
    // Kills beyond the horde's total do not count.
    return std::min(DeadMonsters(), TotalWaveMonstersCount());
}

int HordeBattleSimulation::MonsterEnergyByWave() const
{
    const List<int>& energies = HordeSettings().MonsterEnergyByWave;
    // Waves after the end of the list use its last entry, so the list must not be empty.
    return energies[std::min(CurrentWaveIndex(), energies.Count() - 1)];
}

void HordeBattleSimulation::OnWaveSpawned()
{
    // Counted first, so the first wave already adds one step. The steps themselves grow: with an
    // increase of 0.1, three waves add 0.1, 0.2 and 0.3, together 0.6.
    ++_wavesSpawnedCount;
    _waveBasedMonsterHealthMultiplier
        += _wavesSpawnedCount * HordeSettings().CumulativeMonsterHealthMultiplierIncreasePerWave;
    _dynamicMonsterHealthMultiplier = _waveBasedMonsterHealthMultiplier * _baseMonsterHealthMultiplier;
}

void HordeBattleSimulation::OnComboReached()
{
    // The minimum is a number of ticks.
    _skipCurrentWaveTimer = true;
    // The shorter timer stays for later waves, and combos multiply: 200 ticks at 0.9 become 180,
    // then 162, but never less than the minimum.
    _waveTimerTicks = Fix::Max(
        HordeSettings().MinimumWaveTimer, _waveTimerTicks * HordeSettings().WaveTimerMultiplierPerComboLevel);
}

Ref<BattleResult> HordeBattleSimulation::GetResult() const
{
    return Fill(New<LevelBattleResult>(_battleData.As<HordeBattleData>()->LevelId));
}

Ref<LevelBattleResult> HordeBattleSimulation::Replay(const Ref<HordeBattleData>& battleData,
    const Ref<LogicConfiguration>& logicConfig, const List<Ref<PlayerAction>>& playerActions)
{
    return ReplayBattle(battleData, logicConfig, playerActions).As<LevelBattleResult>();
}

} // namespace GameLogic
