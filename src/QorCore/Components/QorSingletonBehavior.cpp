/*
 * Notes each class that has woken in a set that belongs to the world; the component that adds its
 * class gets its injection, later ones are destroyed.
 */
#include "QorCore/Components/QorSingletonBehavior.h"

#include "Engine/Core/SceneObject.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"

#include <unordered_set>

namespace QorCore {

DESCRIBE_CLASS(QorSingletonBehavior) { }

namespace {

struct KnownSingletonClasses {
    std::unordered_set<const Engine::ClassInfo*> Classes;
};

} // namespace

void QorSingletonBehavior::OnWake()
{
    auto& known = Engine::World::Current().Part<KnownSingletonClasses>();
    if (known.Classes.insert(&GetClass()).second)
        EnsureInjection();
    else
        Engine::DestroyNow(this);
}

} // namespace QorCore
