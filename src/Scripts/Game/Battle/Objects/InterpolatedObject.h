#pragma once

#include "Game/Battle/Objects/BattleObject.h"
#include "GameLogic/Battle/Simulation/Views.h"

namespace Client {

/// Moves smoothly between the places that the simulation tells once a tick, and so one tick behind it.
class InterpolatedObject : public BattleObject, public GameLogic::IMovingView {
    DESCRIBED_CLASS(InterpolatedObject, BattleObject);

public:
    /// Puts it where it appears.
    void Initialize(Support::Ref<BattleTime> battleTime, Engine::Vector2 position);

    void UpdatePosition(GameLogic::FixVector2 position) override;
    void UpdatePosition(Engine::Vector2 position);
    /// In every frame in which the battle goes on, after its ticks. What got no place in the last tick stays.
    void InterpolatePosition();

    Engine::Vector2 Position() const { return _position; }
    Engine::Vector2 PreviousPosition() const { return _previousPosition; }

private:
    Engine::Vector2 _previousPosition;
    Engine::Vector2 _position;
    /// When it got its place.
    int _lastUpdateTick = 0;
    Support::Ref<BattleTime> _clock;
};

} // namespace Client
