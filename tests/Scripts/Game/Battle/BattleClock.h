/*
 * Runs a battle simulation in which the fixture itself stands in as the view, and lets BattleTime
 * decide how many ticks a stretch of time is worth. Tests advance it through Frame() and read the
 * announced speeds from Speeds.
 */
#pragma once

#include "Engine/TestWorld.h"
#include "Game/Battle/BattleTime.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/Simulation/DataRecorders.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "SharedScripts/GameLogic/Battle/Simulation/BattlePlayer.h"
#include "SharedScripts/GameLogic/TestConfiguration.h"

namespace Client {

using namespace GameLogic;

/// A battle without views, and its clock.
class BattleClock : public testing::Test, IBattleSimulationView {
protected:
    BattleClock()
    {
        PrepareBattle(*_data, *_config, 0, 0, 6);
        _data->LevelId = _config->Progression->MainLevels.GetAt(0).Key;
        // Set before the simulation is created from this configuration; energy neither starts
        // above zero nor grows with the ticks.
        _config->Battle->StartingEnergy = _config->Battle->EnergyPerTick = Fix::Zero;
        Battle = CreateBattleSimulation(*this, New<IBattleDataRecorder>(), _data, _config);
        Time = New<BattleTime>(*Battle);
        Time->OnSpeedChanged.Subscribe([this](float speed) { Speeds.push_back(speed); });
    }

    void Frame(float seconds)
    {
        // Asks for the ticks once per frame, then runs them all; zero pending ticks leave the
        // battle as it is.
        for (int ticks = Time->GetPendingTicks(seconds); ticks > 0; --ticks)
            Battle->Tick();
    }

    Engine::TestWorld World;
    std::unique_ptr<BattleSimulation> Battle;
    Ref<BattleTime> Time;
    std::vector<float> Speeds;

private:
    const Ref<LogicConfiguration> _config = ReadTestConfiguration();
    const Ref<MainLevelBattleData> _data = New<MainLevelBattleData>();
};

} // namespace Client
