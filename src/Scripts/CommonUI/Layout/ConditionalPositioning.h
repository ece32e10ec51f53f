#pragma once

#include "Engine/Interface/Rectangle.h"
#include "QorCore/Tasks/Task.h"

namespace Client {

/// Moves a rectangle between its places for the active and the inactive state.
class ConditionalPositioning {
public:
    ConditionalPositioning(Engine::Handle<Engine::Rectangle> rectangle, Engine::Vector2 activatedPosition,
        Engine::Vector2 latentPosition, bool startFromActivatedPosition)
        : _rectangle(rectangle), _activatedPosition(activatedPosition), _latentPosition(latentPosition)
    {
        SetPosition(1, startFromActivatedPosition);
    }

    /// The phase is from 0 to 1, on the way to that state.
    void SetPosition(float phase, bool activating) const
    {
        const float place = std::clamp(activating ? phase : 1 - phase, 0.0f, 1.0f);
        if (_rectangle)
            _rectangle->SetAnchoredPosition(_latentPosition + (_activatedPosition - _latentPosition) * place);
    }

    /// For a task.
    Engine::Routine Move(float duration, bool activating) const
    {
        const auto move = [self = *this, activating](float phase) { self.SetPosition(phase, activating); };
        return QorCore::Task::GenericTween(duration, move);
    }

private:
    Engine::Handle<Engine::Rectangle> _rectangle;
    Engine::Vector2 _activatedPosition;
    Engine::Vector2 _latentPosition;
};

} // namespace Client
