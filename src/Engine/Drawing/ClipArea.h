#pragma once

#include "Engine/Math/Rect.h"
#include "Engine/Math/Vector3.h"

#include <algorithm>
#include <array>
#include <span>

namespace Engine {

/// A rectangle with round corners that may be turned or askew. Shaders take it as it stands here.
struct ClipShape {
    Vector2 Middle;
    /// From there to each pair of edges, and the directions of these ways.
    Vector2 Reach;
    Vector2 Ways[2];
    float Radius = 0;
    float Unused[3] = {};

    /// How far a point lies outside; less than 0 inside.
    float DistanceTo(Vector2 point) const;

    bool operator==(const ClipShape&) const = default;
};

/// The part of the target that may be drawn to, in pixels: what lies inside of all its shapes.
class ClipArea {
public:
    static constexpr int MostShapes = 4;

    /// Cuts off what lies outside of the rectangle with these corners, which follow one another. Shapes that lie in
    /// each other become one; of those that cut each other's edges, only the first ones count.
    void Cut(std::array<Vector3, 4> corners, float radius = 0);

    /// An upright rectangle around all of it.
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
