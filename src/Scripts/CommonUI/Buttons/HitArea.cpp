/*
 * Decides whether a screen point hits a graphic that draws nothing: every point it is asked about,
 * or just those in the ellipse inside its rectangle.
 */
#include "CommonUI/Buttons/HitArea.h"

#include "Engine/Data/Describe.h"

namespace Client {

using Engine::Vector2;

DESCRIBE_CLASS(HitArea)
{
    describe.Field("elliptic", &HitArea::Elliptic);
}

bool HitArea::IsHit(Vector2 screenPoint) const
{
    const Engine::Rect& area = GetRectangle().Area();
    const std::optional<Vector2> point = Object().PlanePointAt(screenPoint);
    if (!Elliptic)
        return true;
    if (!point || area.Width() <= 0 || area.Height() <= 0)
        return false;
    // Scaled so that the sides lie at -1 and 1: with a width of 200, 50 right of the middle gives
    // 0.5.
    const Vector2 fromMiddle = (*point - area.Center()) / area.Size * 2;
    return fromMiddle.X * fromMiddle.X + fromMiddle.Y * fromMiddle.Y <= 1;
}

} // namespace Client
