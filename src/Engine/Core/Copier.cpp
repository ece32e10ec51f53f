/*
 * Clones branches of scene objects and data assets. A CopyContext notes each original's copy in
 * the handle slot table, stamped with its round, and CopyFields receives that context along with
 * each pair. Copy and CopyComponent first let a Copier build the whole branch, then call Place, so
 * fields are filled and OnRestored has run before the copy enters the world.
 */
#include "Copier.h"

#include "Engine/Data/ValueTypes.h"
#include "Life.h"
#include "Log.h"
#include "Resources.h"
#include "Scenes.h"
#include "World.h"

namespace Engine {

uint32_t CopyContext::_lastRound = 0;

void CopyContext::Add(const EngineObject& original, EngineObject& copy)
{
    // Each context has a new round number, so entries of earlier copies stop matching and need no
    // clearing.
    HandleBase::Slot& slot = HandleBase::_slots[original._slot];
    slot.Copy = &copy;
    slot.CopyRound = _round;
}

EngineObject* CopyContext::Find(const EngineObject& original) const
{
    const HandleBase::Slot& slot = HandleBase::_slots[original._slot];
    // Slot 0 is nobody's. The round is compared first because a pointer from an earlier round may
    // be stale.
    return original._slot && slot.CopyRound == _round ? slot.Copy : nullptr;
}

SceneObject& Copier::CopyBranch(const SceneObject& original, Restore restore)
{
    SceneObject& copy = CopyObjects(original);
    // Starts only when the context knows the whole branch, so a field can refer to an object that
    // comes later in it.
    for (const auto& [from, to] : _components)
        CopyFields(static_cast<EngineObject*>(to), static_cast<const EngineObject*>(from), from->GetClass(), _context);
    for (const auto& [from, to] : _components) {
        if (restore == Restore::Now)
            Guarded(to, [to = to] { to->OnRestored(); });
    }
    return copy;
}

// Calls itself for each child and collects the components of the whole branch in _components,
// parents before children.
SceneObject& Copier::CopyObjects(const SceneObject& original)
{
    auto& copy = *new SceneObject();
    copy.SetName(original.Name());
    copy._tag = original._tag;
    copy._layer = original._layer;
    copy._isActiveSelf = original._isActiveSelf;
    copy._localPosition = original._localPosition;
    copy._localRotation = original._localRotation;
    copy._localScale = original._localScale;
    _context.Add(original, copy);

    copy._components.reserve(original._components.size());
    for (const Component* component : original._components) {
        auto* componentCopy = static_cast<Component*>(component->GetClass().Create());
        componentCopy->_object = &copy;
        copy._components.push_back(componentCopy);
        _context.Add(*component, *componentCopy);
        _components.emplace_back(component, componentCopy);
        // The component knows its object by now, but its fields still have their defaults.
        componentCopy->OnAttached();
    }
    copy._children.reserve(size_t(original.ChildCount()));
    for (const SceneObject* child : original.Children()) {
        SceneObject& childCopy = CopyObjects(*child);
        childCopy._parent = &copy;
        copy._children.Add(&childCopy);
    }
    return copy;
}

DataAsset& Copier::CopyAsset(const DataAsset& original)
{
    // Owns the copy until Resources takes it over, so an exception on the way frees it.
    std::unique_ptr<EngineObject> object(original.GetClass().Create());
    auto& copy = static_cast<DataAsset&>(*object);
    copy.SetName(original.Name());
    CopyContext context;
    context.Add(original, copy);
    CopyFields(object.get(), static_cast<const EngineObject*>(&original), original.GetClass(), context);
    Guarded(&copy, [&] { copy.OnRestored(); });
    World::Current().Resources().Own(std::move(object));
    return copy;
}

DataAsset& CopyAsset(const DataAsset& original)
{
    return Copier::CopyAsset(original);
}

/// Adds a copy to its scene, where it may wake.
void Place(SceneObject& copy, const SceneObject& original, SceneObject* parent, Keep keep)
{
    // A copy of a copy points to the same template as its original, not to that original.
    copy._template = original.IsTemplate() ? Handle(original) : original._template;
    if (keep == Keep::World) {
        // The copy has no parent yet, so world values can be written as local ones.
        copy.SetLocalPosition(original.Position());
        copy.SetLocalRotation(original.Rotation());
        copy.SetLocalScale(original.Scale());
    }
    copy.EnterWorld(parent, keep);
}

SceneObject& Copy(const SceneObject& original, SceneObject* parent, Keep keep)
{
    SceneObject& copy = Copier().CopyBranch(original);
    Place(copy, original, parent, keep);
    return copy;
}

Component& CopyComponent(const Component& original, SceneObject* parent, Keep keep)
{
    Copier copier;
    SceneObject& copy = copier.CopyBranch(original.Object());
    // Looked up before Place, because code that wakes there may copy the same original again, and
    // its newer round would make this lookup return null.
    auto& component = static_cast<Component&>(*copier.CopyOf(original));
    Place(copy, original.Object(), parent, keep);
    return component;
}

} // namespace Engine
