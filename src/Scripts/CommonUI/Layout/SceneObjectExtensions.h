#pragma once

#include "Engine/Core/SceneObject.h"

namespace Client {

/// Copies the fields of components.
class SceneObjectExtensions {
public:
    /// Copies the fields of the class itself, not those of its bases. Null, and no change, when the classes differ.
    static Engine::Component* GetCopyOf(Engine::Component& component, const Engine::Component& other);
    /// The same for the object's component of that class, which it gets if it has none.
    static Engine::Component& CopyComponent(Engine::SceneObject& object, const Engine::Component& other);
};

} // namespace Client
