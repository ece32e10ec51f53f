#pragma once

#include "Engine/Core/Routine.h"
#include "Engine/Interface/Image.h"

namespace Client {

/// Marks where a test touches the screen.
class InputDrawer {
public:
    /// For two seconds, or until the next touch.
    static void DebugDrawInput(Engine::Vector2 screenPosition, Engine::SceneObject& canvas);

private:
    static Engine::Image& InitImage(Engine::SceneObject& canvas);
    static Engine::Routine SetOverrideSorting(Engine::Handle<Engine::Canvas> canvas);
    /// None when the rectangle is seen from its edge.
    static std::optional<Engine::Vector3> ConvertScreenToWorld(
        Engine::Vector2 screenPoint, const Engine::SceneObject& rectangle);
};

} // namespace Client
