/*
 * Turns a layer's name into its position in the list from the "sorting-layers" asset.
 */
#include "SortingLayers.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/Resources.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"

#include <algorithm>

namespace Engine {

DESCRIBE_CLASS(SortingLayers)
{
    describe.Field("names", &SortingLayers::_names);
}

int SortingLayers::Find(const std::string& name)
{
    // No name means the lowest layer, without a warning.
    if (name.empty())
        return 0;
    const SortingLayers* layers = World::Current().Resources().LoadForGood<SortingLayers>("sorting-layers");
    // Takes the list's place when the asset is missing; a name then ends in the warning and 0.
    const std::vector<std::string> none;
    const std::vector<std::string>& names = layers ? layers->_names : none;
    const auto found = std::find(names.begin(), names.end(), name);
    if (found != names.end())
        return int(found - names.begin());
    Log::Warning("There is no sorting layer \"" + name + "\"");
    return 0;
}

} // namespace Engine
