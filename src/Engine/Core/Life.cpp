#include "Life.h"

#include "Engine/Data/ClassInfo.h"
#include "Log.h"
#include "Resources.h"
#include "RoutineRunner.h"
#include "Scene.h"
#include "World.h"

namespace Engine {

static Life* current = nullptr;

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
    const bool isActive = branch._isActiveSelf && branch._scene && !branch._isDying && (!parent || parent->_isActive);
    if (isActive == branch._isActive)
        return;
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
    Activate(first);
    _changing.resize(first);
}

/// Sets the flags of the whole branch before any callback runs.
void Life::CollectChanging(SceneObject& branch, bool isActive)
{
    branch._isActive = isActive;
    _changing.insert(_changing.end(), branch._components.begin(), branch._components.end());
    for (SceneObject* child : branch._children) {
        if (isActive ? child->_isActiveSelf && !child->_isDying : child->_isActive)
            CollectChanging(*child, isActive);
    }
}

void Life::Activate(size_t first)
{
    const size_t last = _changing.size();
    for (size_t i = first; i < last; ++i)
        _changing[i]->_awaitsEnable = true;
    for (size_t i = first; i < last; ++i) {
        Component& component = *_changing[i];
        if (component.IsAlive() && component._object->_isActive)
            Wake(component);
    }
    for (size_t i = first; i < last; ++i) {
        Component& component = *_changing[i];
        if (!component._awaitsEnable)
            continue;
        component._awaitsEnable = false;
        RefreshEnabled(component);
    }
}

void Life::Deactivate(size_t first)
{
    const size_t last = _changing.size();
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
    component._enabledInRound = _isStepping ? _round : 0;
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
    _doomed.push_back(&object);
}

void Life::Sweep()
{
    // Callbacks may mark more on the way.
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
    // True when a callback of its own destruction comes back to here.
    if (object._isDying)
        return;
    object._isDying = true;
    RefreshActive(object);

    const size_t first = _changing.size();
    object.Visit([this](const SceneObject& member) {
        _changing.insert(_changing.end(), member._components.begin(), member._components.end());
        return true;
    });
    const size_t last = _changing.size();
    for (size_t i = first; i < last; ++i) {
        // A callback may have saved a part of the branch by giving it another parent.
        if (_changing[i]->IsAlive() && _changing[i]->_object->IsChildOf(object))
            TellDestroyed(*_changing[i]);
    }
    _changing.resize(first);
    // A callback may have destroyed the parent, with this object.
    if (!object.IsAlive())
        return;

    SceneObject* parent = object.Parent();
    if (auto* siblings = object.Siblings())
        siblings->Remove(&object);
    object._parent = nullptr;
    RetireBranch(object);
    if (object._scene || parent)
        Bury(std::unique_ptr<EngineObject>(&object));
    else
        World::Current().Resources().Unload(object);
    if (parent && parent->GetPlacementListener())
        parent->GetPlacementListener()->OnChildrenChanged();
}

void Life::DestroyComponent(Component& component)
{
    if (component._hasRoutines)
        component.StopAllRoutines();
    component._isEnabled = false;
    RefreshEnabled(component);
    TellDestroyed(component);
    if (!component.IsAlive())
        return;
    std::erase(component._object->_components, &component);
    component.OnDetached();
    component.Retire();
    Bury(std::unique_ptr<EngineObject>(&component));
}

void Life::TellDestroyed(Component& component)
{
    if (!component._isAwake)
        return;
    component._isAwake = false;
    Guarded(&component, [&] { component.OnDestroy(); });
}

void Life::RetireBranch(SceneObject& branch)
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
    std::erase_if(_stepped, [](const Component* component) { return !component->IsAlive(); });
    std::erase_if(_toStart, [](const Component* component) { return !component->IsAlive(); });
    // Destructors may destroy assets and the like, which then wait for the next frame.
    const auto destroyed = std::exchange(_destroyed, {});
}

} // namespace Engine
