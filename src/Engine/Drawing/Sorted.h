#pragma once

#include "Engine/Core/Component.h"

namespace Engine {

/// What has a place among the things of the world: first comes the sorting layer, then the order, then the height on
/// the field (lower things stand in front), then the tree.
class Sorted : public Component {
    DESCRIBED_CLASS(Sorted, Component);

public:
    int SortingLayer() const;
    const std::string& SortingLayerName() const { return _layerName; }
    void SetSortingLayer(int layer) { _layer = layer; }
    void SetSortingLayer(std::string name);

    int SortingOrder() const { return _order; }
    void SetSortingOrder(int order) { _order = order; }

private:
    std::string _layerName;
    int _order = 0;
    /// -1 until the name has been looked up.
    mutable int _layer = -1;
};

/// Draws everything below its object as one thing, in the place that the group has.
class SortingGroup final : public Sorted {
    DESCRIBED_CLASS(SortingGroup, Sorted);

private:
    void OnEnable() override;
    void OnDisable() override;
};

} // namespace Engine
