#include "Resources.h"

#include "Asset.h"
#include "Engine/Data/TemplateLoader.h"
#include "Life.h"
#include "Log.h"
#include "World.h"

#include <algorithm>

namespace Engine {

Resources::Resources()
{
    AddLoader(std::make_unique<TemplateLoader>(*this));
}

Resources::~Resources() = default;

TemplateLoader& Resources::Templates() const
{
    return static_cast<TemplateLoader&>(*_loaders.front());
}

std::optional<std::string> Resources::ReadFile(const std::string& file) const
{
    return _readFile ? _readFile(file) : std::nullopt;
}

EngineObject* Resources::Find(const std::string& path, const std::function<EngineObject*(EngineObject&)>& choose)
{
    std::vector<const AssetLoader*> asked;
    const auto [first, last] = _byPath.equal_range(path);
    for (auto entry = first; entry != last; ++entry) {
        EngineObject* object = entry->second.Object.Get();
        if (!object)
            continue;
        if (EngineObject* chosen = choose(*object))
            return chosen;
        asked.push_back(entry->second.Loader);
    }
    const size_t loaderCount = _loaders.size();
    for (size_t i = 1; i <= loaderCount; ++i) {
        AssetLoader* loader = _loaders[i % loaderCount].get();
        if (std::find(asked.begin(), asked.end(), loader) != asked.end())
            continue;
        std::unique_ptr<EngineObject> object;
        try {
            object = loader->Load(path);
        } catch (...) {
            Log::Error("The asset " + path + " is damaged: " + Support::FailureText(std::current_exception()));
        }
        if (!object)
            continue;
        EngineObject& loaded = Own(std::move(object));
        if (auto* asset = dynamic_cast<Asset*>(&loaded))
            asset->SetPath(path);
        _byPath.emplace(path, Entry {&loaded, loader});
        if (EngineObject* chosen = choose(loaded))
            return chosen;
    }
    return nullptr;
}

void Resources::Unload(EngineObject& object)
{
    auto owned = _owned.extract(&object);
    if (owned.empty())
        return;
    object.Retire();
    std::erase_if(_byPath, [](const auto& entry) { return !entry.second.Object; });
    Life::Current().Bury(std::move(owned.mapped()));
}

void Resources::DestroyAll()
{
    // Assets may hold others that they destroy themselves, so each one leaves the table first.
    while (!_owned.empty()) {
        const auto owned = _owned.extract(_owned.begin());
    }
    _byPath.clear();
}

} // namespace Engine
