#pragma once

#include "SceneObject.h"

#include <memory>

namespace Engine {

/// A loaded scene: the objects that live and die together.
class Scene {
public:
    explicit Scene(std::string name) : _name(std::move(name)) { }

    const std::string& Name() const { return _name; }

    /// The first component of a class or interface, depth first, or null.
    template <typename T> T* Find(bool includeInactive = false) const;
    template <typename T> Support::List<T*> FindAll(bool includeInactive = false) const;

    template <typename Function> bool Visit(Function&& function) const
    {
        for (int i = 0; i < _roots.Count(); ++i) {
            if (!_roots[i]->Visit(function))
                return false;
        }
        return true;
    }

    /// Takes over the objects of its file and wakes them.
    void Enter(std::vector<std::unique_ptr<SceneObject>> roots);
    void DestroyObjects();

private:
    friend Transform;

    std::string _name;
    /// The objects without a parent. Iterate by index when the loop may add or remove some.
    Support::List<SceneObject*> _roots;
};

template <typename T> T* Scene::Find(bool includeInactive) const
{
    T* found = nullptr;
    Visit([&](const SceneObject& object) {
        return !(includeInactive || object.IsActive()) || !(found = object.Get<T>());
    });
    return found;
}

template <typename T> Support::List<T*> Scene::FindAll(bool includeInactive) const
{
    Support::List<T*> all;
    Visit([&](const SceneObject& object) {
        if (includeInactive || object.IsActive())
            all.AddRange(object.GetAll<T>());
        return true;
    });
    return all;
}

} // namespace Engine
