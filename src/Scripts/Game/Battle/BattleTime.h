#pragma once

#include "Engine/Core/Routine.h"
#include "Support/Event.h"

namespace GameLogic {
class BattleSimulation;
}

namespace Client {

/// The clock of one battle. It converts frame time to ticks, and stops while the battle waits for the player. It
/// outlives the battle's views.
class BattleTime {
public:
    explicit BattleTime(const GameLogic::BattleSimulation& battleSimulation) : _battleSimulation(battleSimulation) { }

    /// The number of ticks that are due. Call it once a frame, since each call adds the frame's time.
    int GetPendingTicks(float deltaTime);
    /// Fires OnSpeedChanged when the battle has stopped or gone on.
    void CheckTickingStatusChanged();
    void PlayerPause(bool pause) { _pausedByPlayer = pause; }

    bool Ticking() const;
    /// A full energy bar stops the battle until a card is played.
    bool PausedDueToFullEnergy() const;
    /// Goes on after the end of the battle.
    int CurrentTick() const;
    /// CurrentTick in seconds, with the fraction of the next tick.
    float Seconds() const;
    /// How much of the next tick has passed: 0 to 1.
    float TickPhase() const { return _tickPhase; }
    /// The battle time of the last frame; 0 when the battle stood still.
    float DeltaTimeSeconds() const { return _deltaTimeSeconds; }
    float TimeMultiplier() const { return _timeMultiplier; }

    /// With the speed of everything that moves in the battle: 0 when it stands still.
    Support::Event<float> OnSpeedChanged;

    // Routines in battle time.

    Engine::Routine WaitForSeconds(float delayInSeconds);
    /// Calls back in every frame with the progress, from 0 to exactly 1.
    Engine::Routine Tween(float duration, Engine::RoutineFunction<void(float)> callback);

private:
    const GameLogic::BattleSimulation& _battleSimulation;
    float _tickPhase = 0;
    float _deltaTimeSeconds = 0;
    float _timeMultiplier = 1;
    bool _wasTicking = false;
    bool _pausedByPlayer = false;
};

} // namespace Client
