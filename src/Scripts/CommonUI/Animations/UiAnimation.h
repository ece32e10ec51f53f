#pragma once

#include "Engine/Core/Component.h"

namespace Client {

/// An animation that also runs while the game is paused. Derived classes draw its phases.
class UiAnimation : public Engine::Component {
    DESCRIBED_CLASS(UiAnimation, Engine::Component);

public:
    /// Plays it from the start.
    void Reset();

protected:
    void OnEnable() override;
    void OnFrame() override;
    /// The phase is from 0 to below 1.
    virtual void ShowFrame(float phase) = 0;

private:
    /// From 0 to 1 for all cycles together. Animators may move it, too.
    float _phase = 0;
    int _cycles = 1;
    float _startOffset = 0;
    bool _autoplay = false;
    bool _loopedAutoplay = false;
    /// Phases per second.
    float _autoplaySpeed = 1;
    bool _autoplayFinished = false;
};

} // namespace Client
