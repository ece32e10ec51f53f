#pragma once

#include "Configuration/ResourceCache.h"
#include "Engine/Core/Asset.h"

#include <map>

namespace Client {

class BattleClientConfiguration;

/// The looks and sounds of one thing of the game. The record is named after the thing's id.
class ClientData : public Engine::DataAsset {
    DESCRIBED_CLASS(ClientData, Engine::DataAsset);

protected:
    friend class StandIns;

    /// Fills a new record for a thing that this version doesn't know, so that it can still be shown and played.
    virtual void UseStandIns(const BattleClientConfiguration& configuration) = 0;
};

/// The records of things that the server knows and this version doesn't. Each causes one warning.
class StandIns {
public:
    ClientData& Get(
        const std::string& id, const Engine::ClassInfo& neededClass, const BattleClientConfiguration& configuration);

private:
    std::map<std::pair<std::string, const Engine::ClassInfo*>, Engine::Handle<ClientData>> _made;
};

/// The records of all things of one kind.
template <typename TKey, typename TValue> class TypedResourceCache {
public:
    TypedResourceCache(std::string dataPath, int size) : _cache(std::move(dataPath), size) { }

    /// A stand-in if there is no record of that class.
    template <typename T>
    T& Get(const TKey& key, const BattleClientConfiguration& configuration,
        const Engine::ClassInfo& neededClass = T::Class())
    {
        static_assert(!std::is_abstract_v<T>, "A stand-in must be possible");
        if (TValue* const data = _cache.Get(key); data && data->GetClass().Is(neededClass))
            return dynamic_cast<T&>(*data);
        return dynamic_cast<T&>(_standIns.Get(key.ToString(), neededClass, configuration));
    }

private:
    ResourceCache<TKey, TValue> _cache;
    StandIns _standIns;
};

} // namespace Client
