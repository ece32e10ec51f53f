#pragma once

#include "Engine/Core/Resources.h"
#include "Engine/Core/Routine.h"
#include "Engine/Core/World.h"
#include "Engine/Drawing/Sprite.h"
#include "Support/ToText.h"

#include <algorithm>

namespace Client {

/// The assets of one kind, which lie in one folder and are named after the ids of their things. The last used ones are
/// kept.
template <typename TKey, typename TValue> class ResourceCache {
public:
    /// The path ends in a slash.
    ResourceCache(std::string dataPath, int size) : _dataPath(std::move(dataPath)), _cacheSize(size) { }

    /// Null when there is no such asset.
    TValue* Get(const TKey& key)
    {
        if (TValue* const cached = Retrieve(key))
            return cached;
        return Store(key, Engine::World::Current().Resources().Load<TValue>(PathOf(key)));
    }

    /// The same in a later frame. The cache must outlive the routine.
    Engine::Routine GetAsync(TKey key, Engine::RoutineFunction<void(TValue*)> onSuccess)
    {
        TValue* asset = Retrieve(key);
        if (!asset) {
            const auto load = Engine::World::Current().Resources().LoadAsync<TValue>(PathOf(key));
            co_yield load;
            asset = Store(key, load->Result().Get());
        }
        onSuccess(asset);
    }

    bool IsCached(const TKey& key) const
    {
        return std::ranges::any_of(_cachedData, [&](const Entry& entry) { return entry.first == key; });
    }
    void Clear() { _cachedData.clear(); }

private:
    using Entry = std::pair<TKey, Engine::Handle<TValue>>;

    std::string PathOf(const TKey& key) const { return _dataPath + Support::ToText(key); }

    TValue* Retrieve(const TKey& key)
    {
        const auto found = std::ranges::find(_cachedData, key, &Entry::first);
        if (found == _cachedData.end())
            return nullptr;
        std::rotate(_cachedData.begin(), found, found + 1);
        return _cachedData.front().second.Get();
    }

    TValue* Store(const TKey& key, TValue* asset)
    {
        if (!asset)
            return nullptr;
        std::erase_if(_cachedData, [&](const Entry& entry) { return entry.first == key; });
        _cachedData.insert(_cachedData.begin(), Entry(key, asset));
        if (_cachedData.size() > _cacheSize)
            _cachedData.pop_back();
        return asset;
    }

    std::string _dataPath;
    size_t _cacheSize;
    /// The last used one comes first.
    std::vector<Entry> _cachedData;
};

/// The same for pictures.
using SpriteResourceCache = ResourceCache<std::string, Engine::Sprite>;

} // namespace Client
