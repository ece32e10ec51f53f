#pragma once

#include "Engine/Core/AsyncOperation.h"
#include "Engine/Core/Resources.h"
#include "Engine/Core/World.h"
#include "ValueTypes.h"

namespace Engine {

/// Refers to an asset by its key, which templates write: "sounds/click". The asset is loaded on demand. A server may
/// have to deliver it first; so far every asset ships with the game.
class AssetReference {
public:
    AssetReference() = default;
    explicit AssetReference(std::string key) : _key(std::move(key)) { }

    const std::string& Key() const { return _key; }
    bool HasValidKey() const;

    /// Fails when there is no such asset of that class. The asset may be unloaded once nobody holds the operation.
    template <typename T> Support::Ref<AsyncResult<Handle<T>>> Load() const;

private:
    template <typename T> friend class AssetReferenceType;

    std::string _key;
};

/// Downloads what isn't on the device; fails when there is no such asset.
Support::Ref<AsyncOperation> DownloadAssets(const std::vector<std::string>& keys);

template <typename T> Support::Ref<AsyncResult<Handle<T>>> AssetReference::Load() const
{
    auto operation = Support::New<AsyncResult<Handle<T>>>();
    Resources& resources = World::Current().Resources();
    resources.LoadBeside(operation, _key, [&resources, operation = operation.Get(), key = _key] {
        if (T* asset = resources.Load<T>(key))
            operation->Complete(asset);
        else
            operation->Fail(std::make_exception_ptr(Support::KeyNotFoundException("There is no asset " + key)));
    });
    return operation;
}

/// The value type of AssetReference and classes derived from it. Visiting the values of AssetReference finds the
/// derived ones, too.
template <typename T> class AssetReferenceType final : public PlainType<T> {
public:
    void Read(void* value, const TemplateValue& source, TemplateBuilder& builder) const override
    {
        TypeOf<std::string>().Read(&static_cast<T*>(value)->AssetReference::_key, source, builder);
    }
    void Visit(void* value, const ValueType& type, const std::function<void(void*)>& function) const override
    {
        if (&type == this)
            function(value);
        else if (&type == &TypeOf<AssetReference>())
            function(static_cast<AssetReference*>(static_cast<T*>(value)));
    }
};

template <std::derived_from<AssetReference> T> struct ValueTypeFor<T> {
    using Type = AssetReferenceType<T>;
};

} // namespace Engine
