#pragma once

#include "Engine/Animation/Animator.h"

namespace Client {

/// The figure of a tower.
class Tower final : public Engine::Component {
    DESCRIBED_CLASS(Tower, Engine::Component);

public:
    Engine::Handle<Engine::Animator> FigureAnimator;
    /// The parts that turn towards targets, drawn pointing up.
    std::vector<Engine::Handle<Engine::SceneObject>> RotateTowardsTargetTransforms;
};

} // namespace Client
