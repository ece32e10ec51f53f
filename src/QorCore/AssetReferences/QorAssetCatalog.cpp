/*
 * Keeps one table entry per asset key, with the shared load and the number of its users. LoadAsset
 * adds a user and ReleaseAsset removes one, so each load needs a matching release; GetAsset only
 * looks. Callbacks may call the catalog again and change the table, so the methods hold the load
 * themselves or look the entry up anew.
 */
#include "QorCore/AssetReferences/QorAssetCatalog.h"

#include "Support/QorLog.h"

namespace QorCore {

using Support::QorLog;

void QorAssetCatalog::LoadAsset(const Engine::AssetReference& reference, std::function<void(Engine::DataAsset&)> onLoad)
{
    if (!reference.HasValidKey())
        return;
    // A new entry starts with 0 uses, so the first caller sees 0 and starts the load. A second
    // caller raises the count from 1 to 2 and shares that load.
    Entry& entry = Instance()._loadedAssetsData[reference.Key()];
    const bool isFirst = entry.UseCount++ == 0;
    if (isFirst)
        entry.Load = reference.Load<Engine::DataAsset>();
    // This copy keeps the load alive if onLoad releases the asset and so erases the entry.
    const Support::Ref<Operation> load = entry.Load;
    if (load->IsDone()) {
        if (onLoad && !load->HasFailed())
            onLoad(*load->Result());
        return;
    }
    // The load holds this callback, which therefore must not hold the load. The asset may be released before it is
    // loaded.
    load->OnCompleted([awaited = &*load, isFirst, key = reference.Key(), onLoad] {
        const auto entry = Instance()._loadedAssetsData.find(key);
        // After a release and a new load, the key leads to another operation, while this callback
        // belongs to the old one. The addresses are compared first, so awaited is dereferenced
        // only while the table holds it.
        if (entry == Instance()._loadedAssetsData.end() || &*entry->second.Load != awaited || !awaited->IsDone())
            return;
        const Support::Ref<Operation> load = entry->second.Load;
        if (!load->HasFailed() && onLoad)
            onLoad(*load->Result());
        // Gives one warning per load, however many users wait for it.
        if (load->HasFailed() && isFirst) {
            QorLog::Warn(
                "Failed to load asset reference (key:" + key + "). Reason: " + Support::FailureText(load->Failure()));
        }
    });
}

Engine::DataAsset* QorAssetCatalog::GetAsset(const Engine::AssetReference& reference)
{
    if (!reference.HasValidKey())
        return nullptr;
    const auto& loaded = Instance()._loadedAssetsData;
    const auto entry = loaded.find(reference.Key());
    if (entry == loaded.end()) {
        QorLog::Warn(
            "Failed to retrieve asset from asset reference (key:" + reference.Key() + ") as it was not loaded");
        return nullptr;
    }
    const Operation& load = *entry->second.Load;
    // Null without a warning while the asset is loading or after it has failed.
    return load.IsDone() && !load.HasFailed() ? load.Result().Get() : nullptr;
}

void QorAssetCatalog::ReleaseAsset(
    const Engine::AssetReference& reference, const std::function<void(Engine::DataAsset*)>& onRelease)
{
    if (!reference.HasValidKey())
        return;
    auto& loaded = Instance()._loadedAssetsData;
    if (!loaded.contains(reference.Key())) {
        QorLog::Warn("Failed to release asset reference (key:" + reference.Key() + ") as it was not loaded");
        return;
    }
    if (onRelease)
        onRelease(GetAsset(reference));
    // The callback may have changed the table.
    const auto entry = loaded.find(reference.Key());
    // Going from 2 to 1 keeps the asset for the other user.
    if (entry != loaded.end() && --entry->second.UseCount == 0)
        loaded.erase(entry);
}

Engine::Routine QorAssetCatalog::DownloadAsset(Engine::AssetReference reference)
{
    // The reference is a copy, since the routine may run on after the caller's own is gone.
    const std::vector<std::string> keys(1, reference.Key());
    if (reference.HasValidKey())
        co_yield Engine::DownloadAssets(keys);
}

QorAssetCatalog::References QorAssetCatalog::GetAllAssetReferences(Engine::EngineObject& object)
{
    References references;
    Engine::VisitValues(object, Engine::TypeOf<Engine::AssetReference>(), [&](void* value) {
        const auto& reference = *static_cast<const Engine::AssetReference*>(value);
        if (reference.HasValidKey())
            references.Add(reference);
    });
    return references;
}

// Adds a use for each entry of the list, so ReleaseAll needs the same list.
void QorAssetCatalog::LoadAll(const References& references)
{
    for (const Engine::AssetReference& reference : references)
        LoadAsset(reference);
}

void QorAssetCatalog::ReleaseAll(const References& references)
{
    for (const Engine::AssetReference& reference : references)
        ReleaseAsset(reference);
}

} // namespace QorCore
