/*
 * Drives scene objects and components through waking, enabling, starting, stepping, disabling and
 * destruction. A change of active state gathers the affected components in _changing and calls
 * them in passes. Waking can put a component in _stepped and enabling can put it in _toStart, the
 * two lists that RunSteps works through. Destruction calls the components first, then empties the
 * handles and buries the memory until FreeDestroyed. State flags are set before their callbacks,
 * so a callback that leads back here meets the new state.
 */
#include "Life.h"

#include "Engine/Data/ClassInfo.h"
#include "Log.h"
#include "Resources.h"
#include "RoutineRunner.h"
#include "Scene.h"
#include "World.h"

#include <algorithm>

namespace Engine {

namespace {

Life* current = nullptr;

/// Whether another component of the object requires this one, the last of its class.
bool IsNeeded(const Component& component)
{
    const auto components = component.Object().Components();
    // If one component requires a class and the object has two of it, the count is 2 and either
    // may go. Once one is left, the count is 1 and it is needed.
    const auto isLast = [&](const ClassInfo* required) {
        const auto isOne = [&](const Component* other) { return other->GetClass().Is(*required); };
        return isOne(&component) && std::count_if(components.begin(), components.end(), isOne) == 1;
    };
    return std::any_of(components.begin(), components.end(), [&](const Component* other) {
        const auto& required = other->GetClass().Required;
        return other != &component && std::any_of(required.begin(), required.end(), isLast);
    });
}

} // namespace

Life::Life()
{
    current = this;
}

Life::~Life()
{
    FreeDestroyed();
    current = nullptr;
}

Life& Life::Current()
{
    if (!current)
        throw Support::InvalidOperationException("Scene objects need a running world");
    return *current;
}

void Life::RefreshActive(SceneObject& branch)
{
    const SceneObject* parent = branch.Parent();
    // _isDying alone makes the branch inactive, by which DestroyObject gets it disabled while it
    // is still in its place.
    const bool isActive = branch._isActiveSelf && branch._scene && !branch._isDying && (!parent || parent->_isActive);
    if (isActive == branch._isActive)
        return;
    // Callbacks may change other branches and so append to _changing. Each call works from its own
    // start and cuts the list back to it, which leaves the part of an outer call untouched.
    const size_t first = _changing.size();
    CollectChanging(branch, isActive);
    if (isActive)
        Activate(first);
    else
        Deactivate(first);
    _changing.resize(first);
}

void Life::Enter(const std::vector<SceneObject*>& roots)
{
    const size_t first = _changing.size();
    for (SceneObject* root : roots) {
        if (root->_isActiveSelf)
            CollectChanging(*root, true);
    }
    // One batch for all roots: a separate activation for each would enable the first root before
    // the second has woken.
    Activate(first);
    _changing.resize(first);
}

/// Sets the flags of the whole branch before any callback runs.
void Life::CollectChanging(SceneObject& branch, bool isActive)
{
    branch._isActive = isActive;
    _changing.insert(_changing.end(), branch._components.begin(), branch._components.end());
    for (SceneObject* child : branch._children) {
        // Going active stops at children that are switched off or dying; going inactive follows
        // those that were active. If a child is on and its own child is off, only the first of
        // them becomes active.
        if (isActive ? child->_isActiveSelf && !child->_isDying : child->_isActive)
            CollectChanging(*child, isActive);
    }
}

void Life::Activate(size_t first)
{
    const size_t last = _changing.size();
    // Makes RefreshEnabled ignore the component until the last pass, even if some OnWake switches
    // it on or off.
    for (size_t i = first; i < last; ++i)
        _changing[i]->_awaitsEnable = true;
    for (size_t i = first; i < last; ++i) {
        Component& component = *_changing[i];
        if (component.IsAlive() && component._object->_isActive)
            Wake(component);
    }
    for (size_t i = first; i < last; ++i) {
        Component& component = *_changing[i];
        // A nested activation has already dealt with this component and cleared the flag.
        if (!component._awaitsEnable)
            continue;
        component._awaitsEnable = false;
        RefreshEnabled(component);
    }
}

void Life::Deactivate(size_t first)
{
    const size_t last = _changing.size();
    // The routines of the whole branch stop before the first OnDisable runs.
    for (size_t i = first; i < last; ++i) {
        if (_changing[i]->_hasRoutines)
            _changing[i]->StopAllRoutines();
    }
    for (size_t i = first; i < last; ++i)
        RefreshEnabled(*_changing[i]);
}

void Life::WakeAdded(Component& component)
{
    const size_t first = _changing.size();
    _changing.push_back(&component);
    Activate(first);
    _changing.resize(first);
}

void Life::Wake(Component& component)
{
    if (component._isAwake)
        return;
    // Set before the callback, so that neither OnWake nor the entry in _stepped comes twice if the
    // callback leads back here.
    component._isAwake = true;
    if (component.GetClass().HasFrame)
        _stepped.push_back(&component);
    Guarded(&component, [&] { component.OnWake(); });
}

void Life::RefreshEnabled(Component& component)
{
    if (!component.IsAlive() || !component._isAwake || component._awaitsEnable)
        return;
    const bool isLive = component._isEnabled && component._object->_isActive;
    if (isLive == component._isLive)
        return;
    component._isLive = isLive;
    if (!isLive) {
        Guarded(&component, [&] { component.OnDisable(); });
        return;
    }
    // Enabled during round 5, a component is marked 5 and first takes part in round 6. Enabled
    // between rounds, it gets 0 and takes part in the next one.
    component._enabledInRound = _isStepping ? _round : 0;
    // A component enabled twice before its first round is queued twice; RunSteps skips the second
    // entry by _hasStarted.
    if (!component._hasStarted && component.GetClass().HasStart)
        _toStart.push_back(&component);
    Guarded(&component, [&] { component.OnEnable(); });
}

void Life::RunSteps()
{
    ++_round;
    _isStepping = true;
    const auto takesPart = [this](const Component& component) {
        return component._isLive && component.IsAlive() && component._enabledInRound != _round;
    };

    // Entries that OnStart adds lie behind this count and stay for the next round. A component
    // that isn't live loses its entry here and gets a new one when it is enabled again.
    const size_t startCount = _toStart.size();
    for (size_t i = 0; i < startCount; ++i) {
        Component& component = *_toStart[i];
        if (!takesPart(component) || component._hasStarted)
            continue;
        component._hasStarted = true;
        Guarded(&component, [&] { component.OnStart(); });
    }
    _toStart.erase(_toStart.begin(), _toStart.begin() + ptrdiff_t(startCount));

    const size_t stepCount = _stepped.size();
    for (size_t i = 0; i < stepCount; ++i) {
        Component& component = *_stepped[i];
        if (takesPart(component))
            Guarded(&component, [&] { component.OnFrame(); });
    }
    _isStepping = false;
}

void Life::DestroyLater(EngineObject& object)
{
    // Stored as a handle, so the entry is empty and skipped if the object is destroyed before
    // Sweep reaches it.
    _doomed.push_back(&object);
}

void Life::Sweep()
{
    // By index, since callbacks may add more.
    for (size_t i = 0; i < _doomed.size(); ++i) {
        if (EngineObject* object = _doomed[i].Get())
            DestroyNow(*object);
    }
    _doomed.clear();
}

void Life::DestroyNow(EngineObject& object)
{
    if (auto* sceneObject = dynamic_cast<SceneObject*>(&object))
        DestroyObject(*sceneObject);
    else if (auto* component = dynamic_cast<Component*>(&object))
        DestroyComponent(*component);
    else
        World::Current().Resources().Unload(object);
}

void Life::DestroyObject(SceneObject& object)
{
    // The object's own OnDisable or OnDestroy may call this again.
    if (object._isDying)
        return;
    object._isDying = true;
    RefreshActive(object);

    TellDestroyed(object);
    // A callback may have destroyed the parent, with this object.
    if (!object.IsAlive())
        return;

    SceneObject* parent = object.Parent();
    if (auto* siblings = object.Siblings())
        siblings->Remove(&object);
    object._parent = nullptr;
    Retire(object);
    if (object._scene || parent)
        Bury(std::unique_ptr<EngineObject>(&object));
    else
        World::Current().Resources().Unload(object);
    if (parent && parent->GetPlacementListener())
        parent->GetPlacementListener()->OnChildrenChanged();
}

void Life::DestroyComponent(Component& component)
{
    // Checked only here: when a whole object is destroyed, its components go together, whatever
    // they require.
    if (IsNeeded(component)) {
        Log::Error("Another component of the object needs it, so it stays", &component);
        return;
    }
    component._isEnabled = false;
    RefreshEnabled(component);
    TellDestroyed(component);
    if (!component.IsAlive())
        return;
    // Including routines that OnDisable has started.
    component.StopAllRoutines();
    std::erase(component._object->_components, &component);
    component.OnDetached();
    component.Retire();
    Bury(std::unique_ptr<EngineObject>(&component));
}

void Life::TellDestroyed(SceneObject& branch)
{
    const size_t first = _changing.size();
    size_t last = first;
    // Callbacks may add objects to the branch, which need their callbacks, too.
    do {
        _changing.resize(first);
        branch.Visit([this](const SceneObject& object) {
            std::copy_if(object._components.begin(), object._components.end(), std::back_inserter(_changing),
                [](const Component* component) { return component->_isAwake; });
            return true;
        });
        // Calling a component clears its _isAwake, so the next pass finds only what is still
        // awake. The pass that finds nothing ends the loop and leaves _changing at its old length.
        last = _changing.size();
        for (size_t i = first; i < last; ++i) {
            // Callbacks may also move objects out of the branch.
            if (_changing[i]->IsAlive() && _changing[i]->_object->IsChildOf(branch))
                TellDestroyed(*_changing[i]);
        }
    } while (last > first);
}

void Life::TellDestroyed(Component& component)
{
    if (!component._isAwake)
        return;
    // Cleared first, so that OnDestroy can't be repeated from within itself. A component that
    // never woke gets no OnDestroy.
    component._isAwake = false;
    Guarded(&component, [&] { component.OnDestroy(); });
}

void Life::Retire(SceneObject& branch)
{
    branch.Visit([](SceneObject& object) {
        for (Component* component : object._components)
            component->Retire();
        object.Retire();
        return true;
    });
}

void Life::FreeDestroyed()
{
    if (_destroyed.empty())
        return;
    // Both lists hold plain pointers, so the dead must leave them before their memory is freed.
    // _changing isn't cleaned, hence no activation may be in progress.
    std::erase_if(_stepped, [](const Component* component) { return !component->IsAlive(); });
    std::erase_if(_toStart, [](const Component* component) { return !component->IsAlive(); });
    // Destructors may destroy more objects, which are freed in the next frame.
    const auto destroyed = std::exchange(_destroyed, {});
}

} // namespace Engine
