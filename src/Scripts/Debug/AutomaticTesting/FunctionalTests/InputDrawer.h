#pragma once

#include "Engine/Core/Routine.h"
#include "Engine/Interface/Image.h"

namespace Client {

/// Shows where a test touches the screen, for whoever watches it.
class InputDrawer {
public:
    /// For two seconds, unless another touch comes before.
    static void DebugDrawInput(Engine::Vector2 screenPosition, Engine::SceneObject& canvas);

private:
    static Engine::Image& InitImage(Engine::SceneObject& canvas);
    static Engine::Routine SetOverrideSorting(Engine::Handle<Engine::Canvas> canvas);
    /// None when the rectangle is seen from its edge.
    static std::optional<Engine::Vector3> ConvertScreenToWorld(
        Engine::Vector2 screenPoint, const Engine::SceneObject& rectangle);
};

} // namespace Client
