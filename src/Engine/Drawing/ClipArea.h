#pragma once

#include "Engine/Math/Rect.h"
#include "Engine/Math/Vector3.h"

#include <algorithm>
#include <array>
#include <span>

namespace Engine {

/// A rectangle with round corners that may be rotated or skewed. Its layout is the one that the shaders read.
struct ClipShape {
    Vector2 Middle;
    /// The distances from the middle to each pair of edges, and their directions.
    Vector2 Reach;
    Vector2 Ways[2];
    float Radius = 0;
    float Unused[3] = {};

    /// The distance from the shape's edge, negative inside.
    float DistanceTo(Vector2 point) const;

    bool operator==(const ClipShape&) const = default;
};

/// The drawable part of the target, in pixels: the intersection of all its shapes.
class ClipArea {
public:
    static constexpr int MostShapes = 4;

    /// Adds a rectangle by its corners, in order around it. Shapes inside each other are merged. Of shapes that cross
    /// each other's edges, only the first MostShapes count.
    void Cut(std::array<Vector3, 4> corners, float radius = 0);

    /// The smallest upright rectangle around it.
    const Rect& Bounds() const { return _bounds; }
    std::span<const ClipShape> Shapes() const { return {_shapes.data(), size_t(_count)}; }
    bool Contains(Vector2 point) const;

    bool operator==(const ClipArea& other) const { return std::ranges::equal(Shapes(), other.Shapes()); }

private:
    Rect _bounds {{-1e6f, -1e6f}, {2e6f, 2e6f}};
    std::array<ClipShape, MostShapes> _shapes;
    int _count = 0;
};

} // namespace Engine
