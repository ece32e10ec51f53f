#pragma once

#include "Engine/Interface/Rectangle.h"

namespace Client {

/// Where a rectangle lies in its parent, in one word.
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

    /// Puts it over another one, as a child of the root that it lies in.
    static void CopyLayout(Rectangle& rectangle, const Rectangle& source, const Engine::SceneObject& root);
    /// The upright rectangle around everything in the branch, inactive things included, as the parent sees it.
    static Engine::Rect GetLocalBounds(const Rectangle& rectangle, const Engine::SceneObject& parent);
    static Engine::Rect GetWorldBounds(const Rectangle& rectangle);
    /// Whether anything in the branch has lost its place or its scale.
    static bool HasNanValue(const Engine::SceneObject& branch);
};

} // namespace Client
