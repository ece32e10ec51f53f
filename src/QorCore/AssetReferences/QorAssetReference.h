#pragma once

#include "QorCore/AssetReferences/QorAssetCatalog.h"

namespace QorCore {

/// Names an asset of one class. Users load it before they need it and release it afterwards; the catalog does so for
/// many at once.
template <typename T> class QorAssetReference : public Engine::AssetReference {
public:
    using AssetReference::AssetReference;

    void Load(std::function<void(T&)> onLoad = nullptr) const
    {
        QorAssetCatalog::LoadAsset(*this, [onLoad](Engine::DataAsset& asset) {
            T& found = Cast(asset);
            if (onLoad)
                onLoad(found);
        });
    }
    /// Null until it is loaded.
    T* Get() const
    {
        Engine::DataAsset* const asset = QorAssetCatalog::GetAsset(*this);
        return asset ? &Cast(*asset) : nullptr;
    }
    void Release() const { QorAssetCatalog::ReleaseAsset(*this); }
    /// Calls back with the asset before it may be unloaded, or with null while it is loading.
    void Release(const std::function<void(T*)>& onRelease) const
    {
        QorAssetCatalog::ReleaseAsset(
            *this, [&](Engine::DataAsset* asset) { onRelease(asset ? &Cast(*asset) : nullptr); });
    }

private:
    static T& Cast(Engine::DataAsset& asset)
    {
        if (T* const found = dynamic_cast<T*>(&asset))
            return *found;
        throw Support::InvalidCastException(asset.ToString() + " is no " + T::Class().Name);
    }
};

} // namespace QorCore
