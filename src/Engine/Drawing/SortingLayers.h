#pragma once

#include "Engine/Core/Asset.h"

#include <vector>

namespace Engine {

/// The layers of the world from the lowest to the highest, from the asset "sorting-layers". What is in a higher one
/// covers all that is in a lower one.
class SortingLayers final : public DataAsset {
    DESCRIBED_CLASS(SortingLayers, DataAsset);

public:
    /// The layer's number; 0, the lowest, for an unknown name, which is logged.
    static int Find(const std::string& name);

private:
    std::vector<std::string> _names;
};

} // namespace Engine
