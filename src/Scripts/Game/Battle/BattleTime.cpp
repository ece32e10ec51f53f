/*
 * Turns frame time into whole ticks and carries the fraction over in _tickPhase. Seconds adds that
 * fraction to the simulation's tick count, and the two routines wait on Seconds, so they stand
 * still whenever the battle does.
 */
#include "Game/Battle/BattleTime.h"

#include "GameLogic/Battle/Simulation/BattleSimulation.h"

#include <cmath>

namespace Client {

using GameLogic::BattleSimulation;

int BattleTime::GetPendingTicks(float deltaTime)
{
    CheckTickingStatusChanged();
    if (!Ticking()) {
        _deltaTimeSeconds = 0;
        return 0;
    }
    // With a phase of 0.6 and 1.5 new ticks the sum is 2.1: two ticks are due and 0.1 stays for
    // the next frame.
    const float ticks = _tickPhase + _timeMultiplier * deltaTime * BattleSimulation::TicksPerSecond;
    _tickPhase = std::fmod(ticks, 1.f);
    _deltaTimeSeconds = _timeMultiplier * deltaTime;
    return int(ticks);
}

void BattleTime::CheckTickingStatusChanged()
{
    const bool isTicking = Ticking();
    // The exchange remembers the new state, so the event fires once per change.
    if (std::exchange(_wasTicking, isTicking) != isTicking)
        OnSpeedChanged.Fire(isTicking ? _timeMultiplier : 0);
}

bool BattleTime::Ticking() const
{
    return _battleSimulation.Started() && !_pausedByPlayer && _timeMultiplier > 0 && !PausedDueToFullEnergy()
        && !_battleSimulation.Fled();
}

bool BattleTime::PausedDueToFullEnergy() const
{
    return _battleSimulation.EnergyFull() && _battleSimulation.PauseWhenEnergyFull() && !_battleSimulation.IsOver();
}

int BattleTime::CurrentTick() const
{
    return _battleSimulation.CurrentTick() + _battleSimulation.BattleOverTicks();
}

float BattleTime::Seconds() const
{
    return (_tickPhase + float(CurrentTick())) / BattleSimulation::TicksPerSecond;
}

Engine::Routine BattleTime::WaitForSeconds(float delayInSeconds)
{
    const float end = delayInSeconds + Seconds();
    while (Seconds() < end)
        co_yield Engine::NextFrame();
}

Engine::Routine BattleTime::Tween(float duration, Engine::RoutineFunction<void(float)> callback)
{
    const float end = duration + Seconds();
    for (float now = Seconds(); end > now; now = Seconds()) {
        callback(1 - (end - now) / duration);
        co_yield Engine::NextFrame();
    }
    // Called outside the loop, so the end is exact even when a frame jumps past it or the duration
    // is 0.
    callback(1);
}

} // namespace Client
