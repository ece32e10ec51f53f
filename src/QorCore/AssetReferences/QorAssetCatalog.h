#pragma once

#include "Engine/Core/Asset.h"
#include "Engine/Data/AssetReference.h"

#include <unordered_map>

namespace QorCore {

/// Loads the assets that references name: once for all who use one, until the last of them releases it. References
/// without a valid key are left alone.
class QorAssetCatalog {
public:
    /// Calls back when the asset is there; at once, if it is already. When it can't be loaded, that is logged.
    static void LoadAsset(
        const Engine::AssetReference& reference, std::function<void(Engine::DataAsset&)> onLoad = nullptr);
    /// Null as long as the asset is not there.
    static Engine::DataAsset* GetAsset(const Engine::AssetReference& reference);
    static void ReleaseAsset(const Engine::AssetReference& reference);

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
