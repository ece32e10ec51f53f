#pragma once

#include "EngineObject.h"

#include <functional>
#include <memory>

namespace Engine {

/// The main thread's part of loading an asset whose files are read. It is called until it returns true; then the asset
/// is made, or null when the files don't describe one. It throws on failure.
using AssetMaker = std::function<bool(std::unique_ptr<EngineObject>& made)>;

/// For assets that are made in one short call.
template <typename Function> AssetMaker MakeAtOnce(Function make)
{
    return [make = std::move(make)](std::unique_ptr<EngineObject>& made) mutable {
        made = make();
        return true;
    };
}

/// Makes the assets of one kind from the content.
class AssetLoader {
public:
    virtual ~AssetLoader() = default;
    /// Reads and decodes what the path names; none when there is no asset of this kind. Any thread may call it, so it
    /// may only touch files. A load that reads ahead passes a list for the paths that the asset refers to.
    virtual AssetMaker Read(const std::string& path, std::vector<std::string>* needs) = 0;
};

} // namespace Engine
