#pragma once

#include "GameLogic/Battle/Simulation/BattleSimulation.h"

namespace GameLogic {

class HordeSettingsConfiguration;

/// A battle against the horde that an alliance fights. Each monster is a part of the horde's health, and waves come
/// until nothing is left of it or time runs out. They follow a timer, which combos shorten, and grow stronger and
/// stronger.
class HordeBattleSimulation final : public BattleSimulation {
public:
    HordeBattleSimulation(IBattleSimulationView& view, Ref<IBattleDataRecorder> recorder,
        const Ref<HordeBattleData>& battleData, const Ref<LogicConfiguration>& logicConfig);

    Ref<BattleResult> GetResult() const override;
    int KillCount() const override;
    int EnemyCommonHealth() const override { return TotalWaveMonstersCount() - KillCount(); }

private:
    const HordeSettingsConfiguration& HordeSettings() const;
    int MonsterEnergyByWave() const override;
    std::optional<int> WaveTimerTicks() const override { return Fix::CeilToInt(_waveTimerTicks); }
    void OnWaveSpawned() override;
    void OnComboReached();

    const Fix _baseMonsterHealthMultiplier;
    Fix _waveBasedMonsterHealthMultiplier = Fix::One;
    Fix _waveTimerTicks;
    int _wavesSpawnedCount = 0;
};

} // namespace GameLogic
