#pragma once

#include "Engine/Core/Scenes.h"
#include "Engine/Core/World.h"

namespace QorCore {

/// The one component of its class: the one that is held, else one of a scene, else a new one that outlives all scenes.
template <typename T> T& EnsureSingleton(Engine::Handle<T>& holder)
{
    if (!holder)
        holder = Engine::World::Current().Scenes().Find<T>();
    if (!holder)
        holder = Engine::SceneObject::Create(T::Class().Name).template Add<T>();
    return *holder;
}

} // namespace QorCore
