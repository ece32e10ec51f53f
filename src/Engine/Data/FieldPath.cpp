/*
 * Resolves dotted paths to the address and type of a value. The overload for objects decides who
 * has the field and passes the path on to the overload for components and assets, which looks up
 * the first name and lets Follow descend through records. What can't be followed further stays in
 * Rest for the caller to judge.
 */
#include "FieldPath.h"

#include "ClassInfo.h"

#include <algorithm>

namespace Engine {

namespace {

// TemplateBuilder::SetOwnField must handle the same names.
constexpr std::string_view OwnFields[] = {"active", "tag", "layer", "position", "rotation", "scale"};

/// Follows the rest of the path through records.
FieldPlace Follow(void* owner, const Field& field, std::string_view rest)
{
    FieldPlace place {.Value = field.In(owner), .Type = field.Type, .Rest = rest};
    while (!place.Rest.empty() && place.Type->Record()) {
        const Field* inner = place.Type->Record()->FindField(TakeSegment(place.Rest, '.'));
        if (!inner)
            throw TemplateException("there is no such field");
        place.Value = inner->In(place.Value);
        place.Type = inner->Type;
    }
    return place;
}

} // namespace

SceneObject* FindInside(SceneObject& object, std::string_view name)
{
    SceneObject* inner = nullptr;
    object.Visit([&](SceneObject& candidate) {
        // The object itself doesn't count, even if it has the name.
        if (&candidate != &object && candidate.Name() == name)
            inner = &candidate;
        return !inner;
    });
    return inner;
}

std::string_view TakeSegment(std::string_view& path, char separator)
{
    // Without a separator, find returns npos and the whole path is the segment. The second min
    // keeps the removal within the text: "a" leaves an empty path.
    const size_t end = std::min(path.find(separator), path.size());
    const std::string_view segment = path.substr(0, end);
    path.remove_prefix(std::min(end + 1, path.size()));
    return segment;
}

FieldPlace FindField(EngineObject& owner, std::string_view path)
{
    const Field* field = owner.GetClass().FindField(TakeSegment(path, '.'));
    if (!field)
        throw TemplateException("there is no such field");
    FieldPlace place = Follow(&owner, *field, path);
    // Null when the owner is an asset.
    place.Owner = dynamic_cast<Component*>(&owner);
    return place;
}

FieldPlace FindField(SceneObject& object, std::string_view path)
{
    std::string_view rest = path;
    const std::string_view name = TakeSegment(rest, '.');
    // These names win over equal ones in components. The null Type tells the caller that Rest
    // holds the object's own field.
    if (std::find(std::begin(OwnFields), std::end(OwnFields), name) != std::end(OwnFields))
        return {.Object = &object, .Rest = path};
    const auto place = [&](Component& component, std::string_view fieldPath) {
        FieldPlace found = FindField(static_cast<EngineObject&>(component), fieldPath);
        found.Object = &object;
        return found;
    };
    // The first component with the field is final: if the rest of the path fails there, no other
    // is tried.
    for (Component* component : object.Components()) {
        if (component->GetClass().FindField(name))
            return place(*component, path);
    }
    // A component's or inner object's name needs a field after it.
    if (rest.empty())
        throw TemplateException("neither the object nor its components have such a field");
    for (Component* component : object.Components()) {
        if (component->GetClass().Name == name)
            return place(*component, rest);
    }
    if (SceneObject* inner = FindInside(object, name))
        return FindField(*inner, rest);
    throw TemplateException("there is no \"" + std::string(name) + "\" inside");
}

} // namespace Engine
