#pragma once

#include "Game/Battle/Objects/BattleObject.h"
#include "GameLogic/Battle/Simulation/Views.h"

namespace Client {

/// Moves smoothly between the positions that the simulation sets once a tick, one tick behind it.
class InterpolatedObject : public BattleObject, public GameLogic::IMovingView {
    DESCRIBED_CLASS(InterpolatedObject, BattleObject);

public:
    void Initialize(Support::Ref<BattleTime> battleTime, Engine::Vector2 position);

    void UpdatePosition(GameLogic::FixVector2 position) override;
    void UpdatePosition(Engine::Vector2 position);
    /// Called after a frame's ticks, while the battle runs. An object without a position in the last tick stays.
    void InterpolatePosition();

    Engine::Vector2 Position() const { return _position; }
    Engine::Vector2 PreviousPosition() const { return _previousPosition; }

private:
    Engine::Vector2 _previousPosition;
    Engine::Vector2 _position;
    /// The tick of the last position.
    int _lastUpdateTick = 0;
    Support::Ref<BattleTime> _clock;
};

} // namespace Client
