/*
 * Keeps the last two positions of an object and draws it between them by the phase of the current
 * tick. UpdatePosition shifts the pair and notes the tick, and InterpolatePosition reads all
 * three.
 */
#include "Game/Battle/Objects/InterpolatedObject.h"

#include "Engine/Data/Describe.h"

namespace Client {

using Engine::Vector2;

DESCRIBE_CLASS(InterpolatedObject) { }

void InterpolatedObject::Initialize(Support::Ref<BattleTime> battleTime, Vector2 position)
{
    _clock = std::move(battleTime);
    // Or it would come from where it was used last.
    _position = position;
    // Makes both positions equal, so the object stands still until the next update.
    UpdatePosition(position);
}

void InterpolatedObject::UpdatePosition(GameLogic::FixVector2 position)
{
    UpdatePosition(position.ToVector2<Vector2>());
}

void InterpolatedObject::UpdatePosition(Vector2 position)
{
    _previousPosition = std::exchange(_position, position);
    _lastUpdateTick = _clock->CurrentTick();
}

void InterpolatedObject::InterpolatePosition()
{
    // A position set in tick 7 is used during ticks 7 and 8. From tick 9 on, the object rests
    // where it was drawn last.
    if (_lastUpdateTick < _clock->CurrentTick() - 1)
        return;
    const float phase = std::clamp(_clock->TickPhase(), 0.f, 1.f);
    Object().SetPosition(Engine::Vector3(Vector2::Lerp(_previousPosition, _position, phase)));
}

} // namespace Client
