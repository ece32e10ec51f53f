/*
 * Finds the objects that components get injected in one list that lasts for the run. Instance
 * fills it from the first registry's own entries; registries of later scenes add theirs in
 * OnRestored and destroy themselves in OnWake. Get searches it in order and remembers the answer
 * for each requested type.
 */
#include "QorCore/Components/Registry.h"

#include "Engine/Core/Scenes.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "QorCore/Tools/ListUtils.h"
#include "Support/QorLog.h"

namespace QorCore {

using Engine::EngineObject;
using Engine::Handle;
using Engine::ReferenceType;

DESCRIBE_CLASS(Registry)
{
    describe.Field("components", &Registry::_staticComponents);
}

Handle<Registry> Registry::_instance;

Registry& Registry::Instance()
{
    if (!_instance)
        _instance = Engine::World::Current().Scenes().Find<Registry>();
    if (!_instance)
        throw Support::InvalidOperationException("No scene has a registry");
    // The flag is set before the list is added, so the registry's own entries go in once, however
    // often this is called.
    if (!std::exchange(_instance->_staticComponentsAdded, true))
        _instance->AddStaticComponents(*_instance);
    return *_instance;
}

/// Runs before anything in its scene wakes, so that all of it finds what the scene lists.
void Registry::OnRestored()
{
    // Without a current registry this one keeps its list to itself until Instance finds it.
    if (!_instance || _instance == this)
        return;
    _instance->AddStaticComponents(*this);
    _selfDestruct = true;
}

void Registry::OnWake()
{
    if (_selfDestruct)
        return Engine::DestroyNow(this);
    Object().Survive();
    Instance();
}

void Registry::AddStaticComponents(const Registry& source)
{
    for (const Handle<EngineObject>& listed : source._staticComponents) {
        const auto* object = dynamic_cast<const Engine::SceneObject*>(listed.Get());
        // Assets and single components go in as they are. An empty entry fails both tests and is
        // skipped.
        if (!object && listed)
            RegisterComponent(*listed);
        else if (object) {
            for (Engine::Component* component : object->Components())
                RegisterComponent(*component);
        }
    }
}

EngineObject& Registry::Get(const ReferenceType& type)
{
    // When nothing is found this entry stays empty, so the next request searches again and can
    // find what a later scene has added.
    Handle<EngineObject>& known = _componentsByType[&type];
    if (known)
        return *known;
    EngineObject* found = Find(type);
    if (const auto* asset = dynamic_cast<const Engine::DataAsset*>(found))
        found = &Engine::CopyAsset(*asset);
    if (!found) {
        Support::QorLog::Error("Persisted component name to type: \n" + Print());
        const std::string name = type.TargetClass() ? type.TargetClass()->Name : "an interface";
        throw Support::Exception("Asked for unregistered object of type " + name);
    }
    known = found;
    return *found;
}

EngineObject* Registry::Find(const ReferenceType& type) const
{
    for (const Handle<EngineObject>& component : _components) {
        if (component && type.Accepts(*component))
            return component.Get();
    }
    return nullptr;
}

std::string Registry::Print() const
{
    return ListUtils::Print(_components, [](const Handle<EngineObject>& component) {
        return component ? component->Name() + "->" + component->GetClass().Name + "\n" : "";
    });
}

} // namespace QorCore
