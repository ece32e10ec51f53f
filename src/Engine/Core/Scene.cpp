#include "Scene.h"

#include "Life.h"

namespace Engine {

void Scene::Enter(std::vector<std::unique_ptr<SceneObject>> roots)
{
    const int first = _roots.Count();
    for (auto& root : roots) {
        root->EnterScene(this);
        _roots.Add(root.release());
    }
    const std::vector<SceneObject*> entered(_roots.begin() + first, _roots.end());
    Life::Current().Enter(entered);
}

void Scene::DestroyObjects()
{
    // Callbacks may create new objects. Whatever is left after some rounds is destroyed without callbacks.
    for (int round = 0; round < 8 && !_roots.IsEmpty(); ++round) {
        const std::vector<Handle<SceneObject>> roots(_roots.begin(), _roots.end());
        for (const auto& root : roots)
            DestroyNow(root.Get());
    }
    for (SceneObject* root : std::exchange(_roots, {})) {
        Life::Retire(*root);
        Life::Current().Bury(std::unique_ptr<EngineObject>(root));
    }
}

} // namespace Engine
