#pragma once

#include "Engine/Core/Asset.h"
#include "Engine/Core/Routine.h"
#include "Engine/Data/AssetReference.h"
#include "Support/List.h"

#include <unordered_map>

namespace QorCore {

/// Loads the assets that references name: once for all who use one, until the last of them releases it. References
/// without a valid key are left alone.
class QorAssetCatalog {
public:
    using References = Support::List<Engine::AssetReference>;

    /// Calls back when the asset is there; at once, if it is already. Not when all have released it by then. When it
    /// can't be loaded, that is logged.
    static void LoadAsset(
        const Engine::AssetReference& reference, std::function<void(Engine::DataAsset&)> onLoad = nullptr);
    /// Null as long as the asset is not there.
    static Engine::DataAsset* GetAsset(const Engine::AssetReference& reference);
    /// Calls back before it lets go of the asset, with null when that isn't there yet.
    static void ReleaseAsset(
        const Engine::AssetReference& reference, const std::function<void(Engine::DataAsset*)>& onRelease = nullptr);
    /// Ends when the asset is on the device, or can't be had.
    static Engine::Routine DownloadAsset(Engine::AssetReference reference);

    /// All assets that the fields of a record or component refer to: the sounds of a monster.
    static References GetAllAssetReferences(Engine::EngineObject& object);
    static void LoadAll(const References& references);
    static void ReleaseAll(const References& references);

private:
    using Operation = Engine::AsyncResult<Engine::Handle<Engine::DataAsset>>;

    struct Entry {
        int UseCount = 0;
        Support::Ref<Operation> Load;
    };

    static QorAssetCatalog& Instance() { return Engine::World::Current().Part<QorAssetCatalog>(); }

    std::unordered_map<std::string, Entry> _loadedAssetsData;
};

} // namespace QorCore
