/*
 * Places one rectangle over another and measures or checks whole branches. Both kinds of bounds
 * share one loop over the corners and differ only in the space to which a corner is converted.
 */
#include "CommonUI/Layout/RectangleExtensions.h"

namespace Client {

using Engine::Rect;
using Engine::Rectangle;
using Engine::SceneObject;
using Engine::Vector2;
using Engine::Vector3;

template <typename Function> static Rect BoundsOf(const Rectangle& rectangle, Function convert)
{
    // Starting from infinities, the first corner replaces both limits. Corners are converted one
    // by one before they are compared, so a rotated part is enclosed in the target space.
    Vector2 min {INFINITY, INFINITY}, max {-INFINITY, -INFINITY};
    for (const Rectangle* part : rectangle.Object().GetAllInChildren<Rectangle>()) {
        for (const Vector3& corner : part->WorldCorners()) {
            const Vector3 point = convert(corner);
            min = {std::min(min.X, point.X), std::min(min.Y, point.Y)};
            max = {std::max(max.X, point.X), std::max(max.Y, point.Y)};
        }
    }
    return Rect::Between(min, max);
}

void RectangleExtensions::CopyLayout(Rectangle& rectangle, const Rectangle& source, const SceneObject& root)
{
    SetAnchorToCenter(rectangle);
    rectangle.SetSize(source.Size());
    rectangle.SetPivot(source.Pivot());
    // The source may have another parent, so its world position is converted into the space of the
    // root.
    rectangle.Object().SetLocalPosition(root.ToLocal(source.Object().Position()));
}

Rect RectangleExtensions::GetLocalBounds(const Rectangle& rectangle, const SceneObject& parent)
{
    return BoundsOf(rectangle, [&](const Vector3& corner) { return parent.ToLocal(corner); });
}

Rect RectangleExtensions::GetWorldBounds(const Rectangle& rectangle)
{
    return BoundsOf(rectangle, [](const Vector3& corner) { return corner; });
}

bool RectangleExtensions::HasNanValue(const SceneObject& branch)
{
    // A sum that contains a NaN is NaN, so one test covers three coordinates. Rotations are not
    // looked at.
    const auto isSound = [](const Vector3& value) { return !std::isnan(value.X + value.Y + value.Z); };
    return !branch.Visit(
        [&](const SceneObject& object) { return isSound(object.LocalPosition()) && isSound(object.LocalScale()); });
}

} // namespace Client
