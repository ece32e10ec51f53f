#pragma once

#include "Engine/Core/Component.h"

namespace Engine {

/// Something with a place in the world's drawing order: by sorting layer, then by order, then by height on the field
/// (lower things are in front), then by tree order.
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

/// Sorts everything below its object as one thing, by the group's own place.
class SortingGroup final : public Sorted {
    DESCRIBED_CLASS(SortingGroup, Sorted);

private:
    void OnEnable() override;
    void OnDisable() override;
};

} // namespace Engine
