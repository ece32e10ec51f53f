/*
 * Keeps the area left after cutting a target with several rectangles, which may be rotated or have
 * round corners. Cut turns corners into a ClipShape, narrows the bounds and drops stored shapes
 * that the new one makes needless. Contains then checks the signed distance to each shape left.
 */
#include "ClipArea.h"

#include <algorithm>

namespace Engine {

namespace {

// The order matters: ShapeOf takes corner 1 as the way up from corner 0 and corner 3 as the way
// right.
std::array<Vector3, 4> CornersOf(const Rect& area)
{
    const Vector2 min = area.Min, max = area.Max();
    return {min, Vector2 {min.X, max.Y}, max, Vector2 {max.X, min.Y}};
}

Rect BoundsOf(const std::array<Vector3, 4>& corners)
{
    const auto [left, right] = std::minmax({corners[0].X, corners[1].X, corners[2].X, corners[3].X});
    const auto [bottom, top] = std::minmax({corners[0].Y, corners[1].Y, corners[2].Y, corners[3].Y});
    return Rect::Between({left, bottom}, {right, top});
}

ClipShape ShapeOf(const std::array<Vector3, 4>& corners, float radius)
{
    const Vector2 first = corners[0].XY(), up = corners[1].XY() - first, right = corners[3].XY() - first;
    const Vector2 acrossUp = Vector2 {up.Y, -up.X}.Normalized(), acrossRight = Vector2 {-right.Y, right.X}.Normalized();
    // Half the distance between opposite edges, measured at right angles to them, so it holds for
    // skewed shapes. Corners 0,0 and 0,20 and 40,20 and 40,0 give a reach of 20, 10.
    const Vector2 reach {std::abs(Vector2::Dot(right, acrossUp)) / 2, std::abs(Vector2::Dot(up, acrossRight)) / 2};
    // A flat shape contains nothing, not even its edge.
    const bool isFlat = reach.X == 0 || reach.Y == 0;
    return {
        .Middle = (first + corners[2].XY()) / 2,
        .Reach = isFlat ? -Vector2::One : reach,
        .Ways = {acrossUp, acrossRight},
        .Radius = std::min({radius, reach.X, reach.Y}),
    };
}

/// Whether it is an upright rectangle without round corners.
bool IsPlain(const ClipShape& shape)
{
    // A product of 0 means that the direction lies along an axis, so a quarter turn is still
    // plain.
    return shape.Radius == 0 && shape.Ways[0].X * shape.Ways[0].Y == 0 && shape.Ways[1].X * shape.Ways[1].Y == 0;
}

} // namespace

float ClipShape::DistanceTo(Vector2 point) const
{
    const Vector2 way = point - Middle;
    // With reach 20, 10 and no radius, a point 30 to the right of the middle has x = 10 and y =
    // -10, so its distance is 10. The middle itself gives -10.
    const float x = std::abs(Vector2::Dot(way, Ways[0])) - Reach.X + Radius;
    const float y = std::abs(Vector2::Dot(way, Ways[1])) - Reach.Y + Radius;
    return std::hypot(std::max(x, 0.f), std::max(y, 0.f)) + std::min(std::max(x, y), 0.f) - Radius;
}

void ClipArea::Cut(std::array<Vector3, 4> corners, float radius)
{
    _bounds = _bounds.Intersection(BoundsOf(corners));
    ClipShape shape = ShapeOf(corners, radius);
    // The intersection of plain rectangles is one, too, so it replaces the earlier ones.
    if (IsPlain(shape)) {
        corners = CornersOf(_bounds);
        shape = ShapeOf(corners, 0);
    }
    const auto surrounds = [&corners](const ClipShape& older) {
        constexpr float Rounding = 0.01f;
        // The shapes are convex, so an older one that holds all corners holds the whole new shape
        // and adds nothing.
        return std::ranges::all_of(corners, [&](Vector3 corner) { return older.DistanceTo(corner.XY()) < Rounding; });
    };
    const auto end = std::remove_if(_shapes.begin(), _shapes.begin() + _count, surrounds);
    _count = int(end - _shapes.begin());
    if (_count < MostShapes)
        _shapes[size_t(_count++)] = shape;
}

bool ClipArea::Contains(Vector2 point) const
{
    // Without shapes, every point is inside.
    return std::ranges::all_of(Shapes(), [point](const ClipShape& shape) { return shape.DistanceTo(point) <= 0; });
}

} // namespace Engine
