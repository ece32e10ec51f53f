#pragma once

#include "EngineObject.h"

#include <functional>
#include <memory>

namespace Engine {

/// What remains to be done for an asset once its files are read. The main thread calls it until it answers true; then
/// the asset is made, or stays null because its files don't describe one. A failure is thrown.
using AssetMaker = std::function<bool(std::unique_ptr<EngineObject>& made)>;

/// For assets that are quickly made.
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
    /// touches nothing but files. Whoever reads ahead also wants to know the paths that the asset refers to.
    virtual AssetMaker Read(const std::string& path, std::vector<std::string>* needs) = 0;
};

} // namespace Engine
