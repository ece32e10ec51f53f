#pragma once

#include "Engine/Core/SceneObject.h"
#include "QorCore/Tasks/Task.h"

namespace Client {

/// Moves and scales an object repeatedly.
class UIElementTweener final : public Engine::Component {
    DESCRIBED_CLASS(UIElementTweener, Engine::Component);

public:
    /// After so many real seconds, unless it runs already.
    void RunTween(float startDelay);
    /// The object stays where it is.
    void KillAnimation();
    void SetPhase(float phase);

protected:
    void OnWake() override;
    void OnEnable() override;

private:
    Engine::Routine Tween(float startDelay);
    Engine::Routine TweenOnce(bool isBackwards);

    Engine::Handle<Engine::SceneObject> _elementToBeAnimated;
    bool _playOnEnable = false;
    float _animationLengthInSeconds = 2;
    float _timeBetweenAnimations = 2;
    /// It plays one time less than that; 0 is endless.
    int _animationCount = 0;
    bool _pingPong = false;
    /// False for a smooth start and end.
    bool _linear = false;
    Engine::Vector2 _positionOffset;
    /// The scale at the far end, not relative to the first one.
    Engine::Vector2 _scaleOffset = Engine::Vector2::One;

    const QorCore::TaskTag _uiElementTweenerTag {"UIElementTweening"};
    Engine::Vector3 _originalPosition;
    Engine::Vector3 _originalScale;
};

} // namespace Client
