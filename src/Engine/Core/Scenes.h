#pragma once

#include "AsyncOperation.h"
#include "Scene.h"

#include <memory>

namespace Engine {

/// The game's scenes by name and number, and those that are loaded.
class Scenes {
public:
    /// The templates' paths, in the order of the scenes' numbers. A scene's name is the last part of its path.
    void SetList(std::vector<std::string> paths) { _paths = std::move(paths); }

    /// Loads a scene beside the others. Its objects have woken when the operation is done.
    Support::Ref<AsyncOperation> Load(std::string_view name);
    Support::Ref<AsyncOperation> Load(int number);
    Support::Ref<AsyncOperation> Unload(std::string_view name);
    Support::Ref<AsyncOperation> Unload(int number);

    int LoadedCount() const { return int(_loaded.size()); }
    Scene* FindLoaded(std::string_view name) const;

    /// Holds objects that outlive every scene: roots made at run time and those marked by Survive.
    Scene& Lasting() { return *_lasting; }
    /// The loaded ones in the order of loading, then the lasting one.
    std::vector<Scene*> All() const;

    /// The first component of a class or interface in any scene, or null.
    template <typename T> T* Find(bool includeInactive = false) const;
    template <typename T> Support::List<T*> FindAll(bool includeInactive = false) const;
    /// The first active object of that name, or null.
    SceneObject* FindObject(std::string_view name) const;
    /// The first active object with that tag, or null.
    SceneObject* FindTagged(std::string_view tag) const;

    void DestroyAll();

private:
    const std::string& PathOf(std::string_view name) const;
    const std::string& PathOf(int number) const;
    Support::Ref<AsyncOperation> LoadPath(const std::string& path);
    Support::Ref<AsyncOperation> UnloadPath(const std::string& path);
    void UnloadNow(const std::string& path);

    std::vector<std::string> _paths;
    std::vector<std::unique_ptr<Scene>> _loaded;
    std::unique_ptr<Scene> _lasting = std::make_unique<Scene>("Lasting");
};

template <typename T> T* Scenes::Find(bool includeInactive) const
{
    for (const Scene* scene : All()) {
        if (T* found = scene->Find<T>(includeInactive))
            return found;
    }
    return nullptr;
}

template <typename T> Support::List<T*> Scenes::FindAll(bool includeInactive) const
{
    Support::List<T*> all;
    for (const Scene* scene : All())
        all.AddRange(scene->FindAll<T>(includeInactive));
    return all;
}

} // namespace Engine
