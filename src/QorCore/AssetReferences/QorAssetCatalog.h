#pragma once

#include "Engine/Core/Asset.h"
#include "Engine/Core/Routine.h"
#include "Engine/Data/AssetReference.h"
#include "Support/List.h"

#include <unordered_map>

namespace QorCore {

/// Loads the assets that references name. Each is loaded once and stays until its last user has released it. References
/// without a valid key are ignored.
class QorAssetCatalog {
public:
    using References = Support::List<Engine::AssetReference>;

    /// Calls back once the asset is loaded, at once if it is already, and not if all users have released it meanwhile.
    /// A failure is logged.
    static void LoadAsset(
        const Engine::AssetReference& reference, std::function<void(Engine::DataAsset&)> onLoad = nullptr);
    /// Null until the asset is loaded.
    static Engine::DataAsset* GetAsset(const Engine::AssetReference& reference);
    /// Calls back with the asset before it may be unloaded, or with null while it is loading.
    static void ReleaseAsset(
        const Engine::AssetReference& reference, const std::function<void(Engine::DataAsset*)>& onRelease = nullptr);
    /// Ends when the asset is on the device or can't be downloaded.
    static Engine::Routine DownloadAsset(Engine::AssetReference reference);

    /// All assets that the fields of a record or component refer to, such as the sounds of a monster.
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
