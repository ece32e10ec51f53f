#pragma once

#include "Engine/Math/Vector2.h"
#include "Support/Enum.h"

namespace Engine {

enum class Axis { Horizontal, Vertical };

/// An edge of a rectangle.
DEFINE_ENUM(Edge, Left, Bottom, Right, Top);

constexpr Axis AxisOf(Edge edge)
{
    return edge == Edge::Left || edge == Edge::Right ? Axis::Horizontal : Axis::Vertical;
}

constexpr Axis Across(Axis axis)
{
    return axis == Axis::Horizontal ? Axis::Vertical : Axis::Horizontal;
}

/// The part of a point or size along the axis.
constexpr float& Along(Vector2& vector, Axis axis)
{
    return axis == Axis::Horizontal ? vector.X : vector.Y;
}
constexpr float Along(const Vector2& vector, Axis axis)
{
    return axis == Axis::Horizontal ? vector.X : vector.Y;
}

} // namespace Engine
