/*
 * Turns scene names and numbers into paths, and queues loads and unloads with the resources, so
 * callers get an operation back at once. A load reads the roots first, then its finishing step
 * makes the Scene and lets them enter. Unloading and teardown take a scene off the list before
 * destroying its objects. Searches go through All, which puts the lasting scene last.
 */
#include "Scenes.h"

#include "Engine/Data/TemplateLoader.h"
#include "Life.h"
#include "LoadQueue.h"
#include "World.h"

#include <algorithm>

namespace Engine {

// Without a slash, rfind gives npos, and adding 1 wraps it to 0, so the whole path is the name.
// "scenes/Shop" gives "Shop".
static std::string_view NameOf(std::string_view path)
{
    return path.substr(path.rfind('/') + 1);
}

const std::string& Scenes::PathOf(std::string_view name) const
{
    // When two paths end in the same name, the one with the lower number wins.
    for (const std::string& path : _paths) {
        if (NameOf(path) == name)
            return path;
    }
    throw Support::KeyNotFoundException("There is no scene " + std::string(name));
}

const std::string& Scenes::PathOf(int number) const
{
    if (number < 0 || size_t(number) >= _paths.size())
        throw Support::KeyNotFoundException("There is no scene number " + std::to_string(number));
    return _paths[size_t(number)];
}

Support::Ref<AsyncOperation> Scenes::Load(std::string_view name)
{
    return LoadPath(PathOf(name));
}

Support::Ref<AsyncOperation> Scenes::Load(int number)
{
    return LoadPath(PathOf(number));
}

Support::Ref<AsyncOperation> Scenes::Unload(std::string_view name)
{
    return UnloadPath(PathOf(name));
}

Support::Ref<AsyncOperation> Scenes::Unload(int number)
{
    return UnloadPath(PathOf(number));
}

Support::Ref<AsyncOperation> Scenes::LoadPath(const std::string& path)
{
    auto operation = Support::New<AsyncOperation>();
    Resources& resources = World::Current().Resources();
    // Read fills the roots and Finish moves them out, so both closures share them. Each also has
    // its own copy of the path, so SetList may replace the list meanwhile.
    const auto roots = std::make_shared<TemplateLoader::SceneRoots>();
    resources.Queue().Add({
        .Operation = operation,
        // The default font.
        .Needs = {"fonts/text"},
        .Read = [&templates = resources.Templates(), path, roots](
                    std::vector<std::string>& needs) { return templates.ReadScene(path, roots, needs); },
        .Finish =
            [this, path, roots] {
                // Listed before its objects enter, so that a lookup made during Enter finds the
                // scene.
                _loaded.push_back(std::make_unique<Scene>(std::string(NameOf(path))));
                _loaded.back()->Enter(std::move(*roots));
            },
        .KeepsOrder = true,
    });
    return operation;
}

Support::Ref<AsyncOperation> Scenes::UnloadPath(const std::string& path)
{
    auto operation = Support::New<AsyncOperation>();
    // Whether the scene is loaded is checked only when the queue runs this, so a known scene that
    // isn't loaded doesn't throw here.
    World::Current().Resources().Queue().Add(
        {.Operation = operation, .Finish = [this, path] { UnloadNow(path); }, .KeepsOrder = true});
    return operation;
}

void Scenes::UnloadNow(const std::string& path)
{
    const auto found = std::find_if(
        _loaded.begin(), _loaded.end(), [&](const auto& scene) { return scene->Name() == NameOf(path); });
    if (found == _loaded.end())
        throw Support::InvalidOperationException("The scene " + path + " is not loaded");
    // Callbacks may load other scenes, so this one leaves the list first. It stays in memory until its objects are
    // destroyed.
    const std::unique_ptr<Scene> scene = std::move(*found);
    // The move left a null pointer in the list, which FindLoaded would dereference.
    _loaded.erase(found);
    scene->DestroyObjects();
}

void Scenes::DestroyAll()
{
    // The list is read anew in each round, since callbacks may change it. The scene loaded last
    // goes first.
    while (!_loaded.empty()) {
        const std::unique_ptr<Scene> scene = std::move(_loaded.back());
        _loaded.pop_back();
        scene->DestroyObjects();
    }
    _lasting->DestroyObjects();
}

Scene* Scenes::FindLoaded(std::string_view name) const
{
    for (const auto& scene : _loaded) {
        if (scene->Name() == name)
            return scene.get();
    }
    return nullptr;
}

std::vector<Scene*> Scenes::All() const
{
    std::vector<Scene*> all;
    for (const auto& scene : _loaded)
        all.push_back(scene.get());
    all.push_back(_lasting.get());
    return all;
}

template <typename Condition> static SceneObject* FindActive(const Scenes& scenes, Condition condition)
{
    SceneObject* found = nullptr;
    for (const Scene* scene : scenes.All()) {
        scene->Visit([&](SceneObject& object) {
            if (object.IsActive() && condition(object))
                found = &object;
            return !found;
        });
        if (found)
            break;
    }
    return found;
}

SceneObject* Scenes::FindObject(std::string_view name) const
{
    return FindActive(*this, [name](const SceneObject& object) { return object.Name() == name; });
}

SceneObject* Scenes::FindTagged(std::string_view tag) const
{
    return FindActive(*this, [tag](const SceneObject& object) { return object.Tag() == tag; });
}

} // namespace Engine
