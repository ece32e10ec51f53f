/*
 * Builds the tree of objects and components and moves it between scenes. An object owns its
 * components and children through raw pointers, and an object without a parent is listed by its
 * scene, so Create hands out only a reference. Waking, the refresh of the active state and
 * destruction are passed on to Life.
 */
#include "SceneObject.h"

#include "Engine/Data/ClassInfo.h"
#include "Life.h"
#include "Scenes.h"
#include "World.h"

#include <algorithm>

namespace Engine {

const ClassInfo& SceneObject::Class()
{
    static const ClassInfo info {.Name = "SceneObject"};
    return info;
}

SceneObject& SceneObject::Create(std::string name, SceneObject* parent)
{
    auto& object = *new SceneObject();
    object.SetName(std::move(name));
    object.EnterWorld(parent, Keep::Local);
    return object;
}

void SceneObject::EnterWorld(SceneObject* parent, Keep keep)
{
    if (parent) {
        EnterScene(parent->_scene);
        SetParent(parent, keep);
        return;
    }
    EnterScene(&World::Current().Scenes().Lasting());
    Siblings()->Add(this);
    Life::Current().RefreshActive(*this);
}

SceneObject::~SceneObject()
{
    for (Component* component : _components)
        delete component;
    for (SceneObject* child : _children)
        delete child;
}

void SceneObject::SetLayer(int layer)
{
    // Checked before the cast to int8_t, which would turn 300 into 44.
    if (layer < 0 || layer > 31)
        throw Support::ArgumentOutOfRangeException("Layer " + std::to_string(layer));
    _layer = int8_t(layer);
}

void SceneObject::SetActive(bool active)
{
    if (active == _isActiveSelf)
        return;
    _isActiveSelf = active;
    if (_parent && _parent->GetPlacementListener())
        _parent->GetPlacementListener()->OnChildrenChanged();
    Life::Current().RefreshActive(*this);
}

void SceneObject::Survive()
{
    SetParent(nullptr);
    Scene& lasting = World::Current().Scenes().Lasting();
    if (!_scene || _scene == &lasting)
        return;
    // Siblings() goes by the current scene, so the object leaves the old list before EnterScene
    // and joins the new one after it.
    Siblings()->Remove(this);
    EnterScene(&lasting);
    Siblings()->Add(this);
}

void SceneObject::EnterScene(Scene* scene)
{
    // Only the scene pointers change here; moving a root between the lists of two scenes is left
    // to the caller.
    _scene = scene;
    for (SceneObject* child : _children)
        child->EnterScene(scene);
}

Component& SceneObject::Attach(const ClassInfo& componentClass)
{
    if (!componentClass.Create)
        throw Support::ArgumentException(std::string(componentClass.Name) + " can't be added to an object");
    // Required components go through Add, so they are attached, and woken if the object is active,
    // before this one is created. One that is already there isn't added again.
    for (const ClassInfo* required : componentClass.Required) {
        const bool isThere = std::any_of(_components.begin(), _components.end(),
            [required](const Component* component) { return component->GetClass().Is(*required); });
        if (!isThere)
            Add(*required);
    }
    auto* component = dynamic_cast<Component*>(componentClass.Create());
    // Linked and listed before OnAttached, so that the callback can already reach its object.
    component->_object = this;
    _components.push_back(component);
    component->OnAttached();
    return *component;
}

Component& SceneObject::Add(const ClassInfo& componentClass)
{
    Component& component = Attach(componentClass);
    if (_isActive)
        Life::Current().WakeAdded(component);
    return component;
}

const char* SceneObject::NameOf(const ClassInfo& info)
{
    return info.Name;
}

void SceneObject::ThrowMissing(const char* className) const
{
    throw Support::KeyNotFoundException(std::string("No component of type ") + className + " in object " + Name());
}

std::string PathOf(const EngineObject& target)
{
    const auto* component = dynamic_cast<const Component*>(&target);
    const auto* object = component ? &component->Object() : dynamic_cast<const SceneObject*>(&target);
    std::string path = object ? "" : target.GetClass().Name;
    // Builds from the bottom up: "Buy", then "Offer/Buy", and for a component on it "Offer/Buy
    // BuyButton". Something that is neither an object in a scene tree nor a component goes by its
    // class name.
    for (; object; object = object->Parent())
        path = object->Name() + (path.empty() ? "" : "/" + path);
    return component ? path + " " + component->GetClass().Name : path;
}

void Destroy(EngineObject* object)
{
    // Null and objects that are no longer alive are ignored, here and in DestroyNow.
    if (object && object->IsAlive())
        Life::Current().DestroyLater(*object);
}

void DestroyNow(EngineObject* object)
{
    if (object && object->IsAlive())
        Life::Current().DestroyNow(*object);
}

} // namespace Engine
