#pragma once

#include "GameLogic/Battle/Simulation/BattleSimulation.h"

namespace GameLogic {

class HordeSettingsConfiguration;

/// A battle against the horde that an alliance fights. Each monster is a part of the horde's health. Waves come until
/// it is used up or time runs out; they follow a timer, which combos shorten, and their monsters get stronger each
/// time.
class HordeBattleSimulation final : public BattleSimulation {
public:
    HordeBattleSimulation(IBattleSimulationView& view, Ref<IBattleDataRecorder> recorder,
        const Ref<HordeBattleData>& battleData, const Ref<LogicConfiguration>& logicConfig);

    static Ref<LevelBattleResult> Replay(const Ref<HordeBattleData>& battleData,
        const Ref<LogicConfiguration>& logicConfig, const List<Ref<PlayerAction>>& playerActions);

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
