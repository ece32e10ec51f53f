/*
 * Describes the asset base classes, which list no fields, and names assets after their paths.
 */
#include "Asset.h"

#include "Engine/Data/Describe.h"

namespace Engine {

DESCRIBE_CLASS(Asset) { }

DESCRIBE_CLASS(DataAsset) { }

void Asset::SetPath(std::string path)
{
    // Without a slash, npos + 1 wraps to 0 and the whole path is the name.
    SetName(path.substr(path.rfind('/') + 1));
    _path = std::move(path);
}

} // namespace Engine
