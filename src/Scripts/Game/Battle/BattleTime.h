#pragma once

#include "Engine/Core/Routine.h"
#include "Support/Event.h"

namespace GameLogic {
class BattleSimulation;
}

namespace Client {

/// The clock of a battle: it makes ticks of frames, and stands still while the battle waits for the player. There is
/// one for each battle, which outlives its views.
class BattleTime {
public:
    explicit BattleTime(const GameLogic::BattleSimulation& battleSimulation) : _battleSimulation(battleSimulation) { }

    /// How many ticks are due. Asked once in every frame, for each call adds the frame's time.
    int GetPendingTicks(float deltaTime);
    /// Tells the views when the battle has stopped or goes on.
    void CheckTickingStatusChanged();
    void PlayerPause(bool pause) { _pausedByPlayer = pause; }

    bool Ticking() const;
    /// A full bar waits for the player to play a card.
    bool PausedDueToFullEnergy() const;
    /// Counts on after the end of the battle.
    int CurrentTick() const;
    /// The same as seconds of the battle, with the part of the next tick.
    float Seconds() const;
    /// How much of the next tick has passed: 0 to 1.
    float TickPhase() const { return _tickPhase; }
    /// What the last frame added; 0 when the battle stood still.
    float DeltaTimeSeconds() const { return _deltaTimeSeconds; }
    float TimeMultiplier() const { return _timeMultiplier; }

    /// Tells the speed at which everything in the battle moves: 0 when it stands still.
    Support::Event<float> OnSpeedChanged;

    // Routines in seconds of the battle. They end with it.

    Engine::Routine WaitForSeconds(float delayInSeconds);
    /// Calls back in every frame with the part of the duration that has passed, from 0 to exactly 1.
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
