#pragma once

#include "Rectangle.h"

namespace Engine {

/// Draws the graphics below it on the screen, later ones over earlier ones. The outermost canvas covers the screen and
/// needs no camera: world positions below it are pixels.
class Canvas final : public Component {
    DESCRIBED_CLASS(Canvas, Component);

public:
    /// A sprite with this many pixels per unit has one pixel per unit of the canvas.
    static constexpr float ReferencePixelsPerUnit = 100;

    /// Whether no other canvas is above it in the tree.
    bool IsOutermost() const;

    /// Pixels per unit.
    float ScaleFactor() const { return Object().Scale().X; }

    /// Higher orders cover lower ones. A nested canvas has the outer one's order unless it overrides it.
    int SortingOrder() const { return _order; }
    void SetSortingOrder(int order) { _order = order; }
    bool OverridesSorting() const { return _overridesSorting; }
    void SetOverridesSorting(bool overrides) { _overridesSorting = overrides; }

    /// Adapts its size to the screen.
    void FitToScreen();

private:
    void OnAttached() override { Rectangle::Of(Object())->Found().Canvas = this; }
    void OnDetached() override { Rectangle::Of(Object())->Found().Canvas = nullptr; }
    /// Runs before anything below it wakes.
    void OnWake() override { FitToScreen(); }
    void OnEnable() override;
    void OnDisable() override;

    int _order = 0;
    bool _overridesSorting = false;
};

/// Lets pointers reach the graphics of its canvas.
class PointerRaycaster final : public Component {
    DESCRIBED_CLASS(PointerRaycaster, Component);

private:
    void OnEnable() override;
};

/// Sets the scale of its canvas so that the screen's width or height, in units, is the one for which the interface was
/// drawn.
class CanvasScaler : public Component {
    DESCRIBED_CLASS(CanvasScaler, Component);

public:
    Vector2 ReferenceResolution() const { return _reference; }
    /// Takes effect at once.
    void SetReferenceResolution(Vector2 resolution);
    void SetMatch(float match);

    /// Pixels per unit on a screen of that size.
    float ScaleFor(Vector2 screen) const;

protected:
    /// 0 fits the reference's width, 1 its height.
    virtual float MatchFor([[maybe_unused]] Vector2 screen) const { return _match; }

private:
    void OnEnable() override { Fit(); }
    void OnDisable() override { Fit(); }
    void Fit() const;

    Vector2 _reference {1080, 2160};
    float _match = 0;
};

} // namespace Engine
