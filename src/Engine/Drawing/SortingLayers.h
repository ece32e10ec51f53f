#pragma once

#include "Engine/Core/Asset.h"

#include <vector>

namespace Engine {

/// The world's sorting layers from the lowest to the highest, from the asset "sorting-layers". Everything in a higher
/// layer covers everything in a lower one.
class SortingLayers final : public DataAsset {
    DESCRIBED_CLASS(SortingLayers, DataAsset);

public:
    /// The layer's index; 0, the lowest, for an unknown name, which is logged.
    static int Find(const std::string& name);

private:
    std::vector<std::string> _names;
};

} // namespace Engine
