/*
 * Checks keys as paths and hands downloads to the resource queue; the caller gets the operation at
 * once and learns the outcome from it.
 */
#include "AssetReference.h"

#include "Engine/Core/LoadQueue.h"
#include "Engine/Files/FilePath.h"

namespace Engine {

bool AssetReference::HasValidKey() const
{
    return IsPlainPath(_key);
}

Support::Ref<AsyncOperation> DownloadAssets(const std::vector<std::string>& keys)
{
    auto operation = Support::New<AsyncOperation>();
    World::Current().Resources().Queue().Add({.Operation = operation, .Needs = keys, .OnlyLooks = true});
    return operation;
}

} // namespace Engine
