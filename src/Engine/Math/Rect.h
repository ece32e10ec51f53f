#pragma once

#include "Vector2.h"

namespace Engine {

/// An upright rectangle by its lower left corner and its size.
struct Rect {
    Vector2 Min;
    Vector2 Size;

    static constexpr Rect Between(Vector2 min, Vector2 max) { return {min, max - min}; }

    constexpr Vector2 Max() const { return Min + Size; }
    constexpr Vector2 Center() const { return Min + Size * 0.5f; }
    constexpr float Width() const { return Size.X; }
    constexpr float Height() const { return Size.Y; }

    /// The lower and left edges belong to it, the upper and right ones don't.
    constexpr bool Contains(Vector2 point) const
    {
        return point.X >= Min.X && point.Y >= Min.Y && point.X < Max().X && point.Y < Max().Y;
    }
    constexpr bool Overlaps(const Rect& other) const
    {
        return Min.X < other.Max().X && other.Min.X < Max().X && Min.Y < other.Max().Y && other.Min.Y < Max().Y;
    }
    /// The part that both share; size 0 when there is none.
    constexpr Rect Intersection(const Rect& other) const
    {
        const Vector2 min {std::max(Min.X, other.Min.X), std::max(Min.Y, other.Min.Y)};
        const Vector2 max {std::min(Max().X, other.Max().X), std::min(Max().Y, other.Max().Y)};
        return Between(min, {std::max(min.X, max.X), std::max(min.Y, max.Y)});
    }
    constexpr bool operator==(const Rect&) const = default;
};

} // namespace Engine
