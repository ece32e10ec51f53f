#pragma once

#include "Component.h"
#include "Transform.h"

#include <span>
#include <typeinfo>

namespace Engine {

class Scene;

/// A node of a scene: a name, a transform and components. Templates are scene objects that never wake.
class SceneObject final : public Transform {
    DESCRIBED_CLASS(SceneObject, Transform);

public:
    ~SceneObject() override;

    /// Makes an object at run time. Without a parent it outlives all scenes.
    static SceneObject& Create(std::string name, SceneObject* parent = nullptr);

    const std::string& Tag() const { return _tag; }
    void SetTag(std::string tag) { _tag = std::move(tag); }
    /// From 0 to 31; cameras choose what they show by layer.
    int Layer() const { return _layer; }
    void SetLayer(int layer);

    /// The object's own switch.
    bool IsActiveSelf() const { return _isActiveSelf; }
    /// Whether it and all its ancestors are switched on, in a scene.
    bool IsActive() const { return _isActive; }
    /// Components that this wakes, enables or disables are called before it returns.
    void SetActive(bool active);

    /// The scene that it lives in, or null for templates.
    Scene* GetScene() const { return _scene; }
    bool IsTemplate() const { return !_scene; }
    /// Lets the object and everything below it outlive its scene. It becomes a root.
    void Survive();

    /// Adds a component. On an active object it wakes and is enabled at once.
    template <std::derived_from<Component> T> T& Add() { return static_cast<T&>(Add(ClassOf<T>())); }
    Component& Add(const ClassInfo& componentClass);

    /// The first component of a class or interface, or null.
    template <typename T> T* Get() const;
    /// Throws when there is none.
    template <typename T> T& Require() const;
    template <typename T> Support::List<T*> GetAll() const;
    /// In the object and its descendants, depth first, inactive ones included.
    template <typename T> T* GetInChildren() const;
    template <typename T> Support::List<T*> GetAllInChildren() const;
    /// In the object and its ancestors, the nearest first.
    template <typename T> T* GetInParents() const;

    std::span<Component* const> Components() const { return _components; }

    /// Calls the function with the object and each descendant, depth first, until it returns false.
    template <typename Function> bool Visit(Function&& function) const;

private:
    friend Transform;
    friend class Copier;
    friend class Life;
    friend class Scene;
    friend class TemplateBuilder;
    friend void Place(SceneObject& copy, const SceneObject& original, SceneObject* parent, Keep keep);

    SceneObject() = default;

    template <typename T> static const ClassInfo& ClassOf()
    {
        static_assert(std::same_as<typename T::Self, T>, "The class lacks its DESCRIBED_CLASS line");
        return T::Class();
    }
    static const char* NameOf(const ClassInfo& info);
    [[noreturn]] void ThrowMissing(const char* className) const;
    void EnterScene(Scene* scene);
    /// Sets a new object's first parent; without one it outlives all scenes.
    void EnterWorld(SceneObject* parent, Keep keep);
    /// Adds a component without waking it.
    Component& Attach(const ClassInfo& componentClass);

    std::vector<Component*> _components;
    std::string _tag;
    Scene* _scene = nullptr;
    /// Keeps the template loaded that it was copied from, since more copies are likely.
    Handle<const SceneObject> _template;
    int8_t _layer = 0;
    bool _isActiveSelf = true;
    bool _isActive = false;
    /// Whether it is being destroyed.
    bool _isDying = false;
};

/// Copies a scene object with everything below it; for a component, the object that has it. The copy takes over the
/// current saved fields, the name and the active flag. References inside the original point into the copy. With an
/// active parent the copy wakes before the call returns; without a parent it outlives all scenes.
SceneObject& Copy(const SceneObject& original, SceneObject* parent = nullptr, Keep keep = Keep::Local);
Component& CopyComponent(const Component& original, SceneObject* parent, Keep keep);
template <std::derived_from<Component> T>
T& Copy(const T& original, SceneObject* parent = nullptr, Keep keep = Keep::Local)
{
    return static_cast<T&>(CopyComponent(original, parent, keep));
}

/// The path from the root to an object, with a component's class, for messages: "Offer/Buy BuyButton".
std::string PathOf(const EngineObject& target);

/// Destroys a scene object with everything below it, a single component or an asset, later in the frame. Until then it
/// lives and can be found. Does nothing for null or a destroyed object.
void Destroy(EngineObject* object);
/// Destroys at once: when the call returns, every handle to it is empty.
void DestroyNow(EngineObject* object);

template <typename T> T* SceneObject::Get() const
{
    for (Component* component : _components) {
        if (auto* found = dynamic_cast<T*>(component))
            return found;
    }
    return nullptr;
}

template <typename T> T& SceneObject::Require() const
{
    if (T* found = Get<T>())
        return *found;
    if constexpr (std::derived_from<T, Component>)
        ThrowMissing(NameOf(T::Class()));
    else
        ThrowMissing(typeid(T).name());
}

template <typename T> Support::List<T*> SceneObject::GetAll() const
{
    Support::List<T*> all;
    for (Component* component : _components) {
        if (auto* found = dynamic_cast<T*>(component))
            all.Add(found);
    }
    return all;
}

template <typename Function> bool SceneObject::Visit(Function&& function) const
{
    if (!function(const_cast<SceneObject&>(*this)))
        return false;
    for (int i = 0; i < ChildCount(); ++i) {
        if (!Child(i).Visit(function))
            return false;
    }
    return true;
}

template <typename T> T* SceneObject::GetInChildren() const
{
    T* found = nullptr;
    Visit([&](const SceneObject& object) { return !(found = object.Get<T>()); });
    return found;
}

template <typename T> Support::List<T*> SceneObject::GetAllInChildren() const
{
    Support::List<T*> all;
    Visit([&](const SceneObject& object) {
        all.AddRange(object.GetAll<T>());
        return true;
    });
    return all;
}

template <typename T> T* SceneObject::GetInParents() const
{
    for (const SceneObject* object = this; object; object = object->Parent()) {
        if (T* found = object->Get<T>())
            return found;
    }
    return nullptr;
}

} // namespace Engine
