/*
 * Copies saved fields between two components of the same class by means of the class descriptions,
 * without knowing the class at compile time.
 */
#include "CommonUI/Layout/SceneObjectExtensions.h"

#include "Engine/Core/Copier.h"
#include "Engine/Data/ClassInfo.h"

#include <algorithm>

namespace Client {

using Engine::Component;
using Engine::EngineObject;

Component* SceneObjectExtensions::GetCopyOf(Component& component, const Component& other)
{
    const Engine::ClassInfo& info = other.GetClass();
    // The class must be exactly the same; a derived class does not match.
    if (&component.GetClass() != &info)
        return nullptr;
    const Engine::CopyContext context;
    // The list of fields begins with those of the base, so their number is the index of the first
    // own field.
    for (size_t i = info.Base ? info.Base->Fields.size() : 0; i < info.Fields.size(); ++i) {
        const Engine::Field& field = info.Fields[i];
        if (field.UsedFor == Engine::Field::Use::Saved) {
            field.Type->Copy(field.In(static_cast<EngineObject*>(&component)),
                field.In(static_cast<const EngineObject*>(&other)), context);
        }
    }
    return &component;
}

Component& SceneObjectExtensions::CopyComponent(Engine::SceneObject& object, const Component& other)
{
    const auto components = object.Components();
    const auto own = std::find_if(components.begin(), components.end(),
        [&](const Component* component) { return &component->GetClass() == &other.GetClass(); });
    // The component was either found by this class or added with it, so GetCopyOf does not return
    // null here.
    return *GetCopyOf(own == components.end() ? object.Add(other.GetClass()) : **own, other);
}

} // namespace Client
