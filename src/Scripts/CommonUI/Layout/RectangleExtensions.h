#pragma once

#include "Engine/Interface/Rectangle.h"

namespace Client {

/// Common placements of a rectangle in its parent.
class RectangleExtensions {
public:
    using Rectangle = Engine::Rectangle;
    using Vector2 = Engine::Vector2;

    static void SetAnchorToCenter(Rectangle& rectangle) { rectangle.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f}); }
    static void SetAnchorToLeft(Rectangle& rectangle) { rectangle.SetAnchors({0, 0.5f}, {0, 0.5f}); }
    static void SetAnchorToStretch(Rectangle& rectangle) { rectangle.SetAnchors({0, 0}, {1, 1}); }
    static void SetOffset(Rectangle& rectangle, Vector2 offsetMin, Vector2 offsetMax)
    {
        rectangle.SetOffsetMin(offsetMin);
        rectangle.SetOffsetMax(offsetMax);
    }
    static void SetZeroOffset(Rectangle& rectangle) { SetOffset(rectangle, {}, {}); }
    /// Covers the parent.
    static void SetToFill(Rectangle& rectangle)
    {
        SetAnchorToStretch(rectangle);
        SetZeroOffset(rectangle);
    }

    /// Places it over another rectangle. It is a child of the root.
    static void CopyLayout(Rectangle& rectangle, const Rectangle& source, const Engine::SceneObject& root);
    /// The bounds of the whole branch, inactive objects included, in the parent's space.
    static Engine::Rect GetLocalBounds(const Rectangle& rectangle, const Engine::SceneObject& parent);
    static Engine::Rect GetWorldBounds(const Rectangle& rectangle);
    /// Whether a position or scale in the branch is not a number.
    static bool HasNanValue(const Engine::SceneObject& branch);
};

} // namespace Client
