#pragma once

#include "Engine/Core/SceneObject.h"
#include "ValueType.h"

namespace Engine {

/// The field that a path like "Icon.Image.color" names.
struct FieldPlace {
    SceneObject* Object = nullptr;
    /// The component that has the field, or null for the object's own fields: "position", "active".
    Component* Owner = nullptr;
    void* Value = nullptr;
    const ValueType* Type = nullptr;
    /// The name of the object's own field, or the rest of the path after a field that is no record: the "x" of
    /// "offset.x".
    std::string_view Rest;
};

/// Follows a path from an object: to its own field, a field of the first component that has it, a field of a named
/// component, or into an object below. Throws a TemplateException when it leads nowhere.
FieldPlace FindField(SceneObject& object, std::string_view path);

/// Follows a path that starts at a component's or asset's own fields.
FieldPlace FindField(EngineObject& owner, std::string_view path);

/// The first object of that name below this one, or null.
SceneObject* FindInside(SceneObject& object, std::string_view name);

/// Removes and returns the first part of "a.b.c".
std::string_view TakeSegment(std::string_view& path, char separator);

} // namespace Engine
