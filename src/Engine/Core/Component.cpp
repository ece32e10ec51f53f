/*
 * Ties a component to its scene object, which lends it its name and activity, and passes changes
 * on to Life and RoutineRunner.
 */
#include "Component.h"

#include "Engine/Data/Describe.h"
#include "Life.h"
#include "Log.h"
#include "RoutineRunner.h"
#include "World.h"

namespace Engine {

DESCRIBE_CLASS(Component)
{
    describe.Field("enabled", &Component::_isEnabled);
}

SceneObject& Component::Object() const
{
    if (!_object)
        Support::ThrowNullReference();
    return *_object;
}

const std::string& Component::Name() const
{
    // Unlike SetName, this also works without an object and then gives the component's own name.
    return _object ? _object->Name() : EngineObject::Name();
}

void Component::SetName(std::string name)
{
    Object().SetName(std::move(name));
}

bool Component::IsActiveAndEnabled() const
{
    return _isEnabled && IsAlive() && _object && _object->IsActive();
}

void Component::SetEnabled(bool enabled)
{
    if (enabled == _isEnabled)
        return;
    _isEnabled = enabled;
    // Before the wake only the field changes, so code can configure a component without any hook
    // running.
    if (_isAwake)
        Life::Current().RefreshEnabled(*this);
}

StartedRoutine Component::StartRoutine(Routine routine)
{
    if (!IsAlive() || !Object().IsActive()) {
        Log::Warning("A routine was not started, since its object is inactive", this);
        return {};
    }
    // Lets StopAllRoutines return early for components that never started a routine.
    _hasRoutines = true;
    return World::Current().Part<RoutineRunner>().Start(*this, std::move(routine));
}

void Component::StopAllRoutines()
{
    if (!_hasRoutines)
        return;
    _hasRoutines = false;
    World::Current().Part<RoutineRunner>().StopAll(*this);
}

} // namespace Engine
