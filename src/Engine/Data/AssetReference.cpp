#include "AssetReference.h"

#include "Engine/Files/FilePath.h"

namespace Engine {

bool AssetReference::HasValidKey() const
{
    return IsPlainPath(_key);
}

Support::Ref<AsyncOperation> DownloadAssets(const std::vector<std::string>&)
{
    auto operation = Support::New<AsyncOperation>();
    World::RunOnMain([operation] { operation->Complete(); });
    return operation;
}

} // namespace Engine
