#pragma once

#include "Rectangle.h"

namespace Engine {

/// Shows the graphics below it on the screen, later ones over earlier ones. The outermost canvas covers the screen
/// without a camera: positions in the world are pixels there.
class Canvas final : public Component {
    DESCRIBED_CLASS(Canvas, Component);

public:
    /// A sprite with so many pixels per unit has its pixels as units of the canvas.
    static constexpr float ReferencePixelsPerUnit = 100;

    /// Whether no other canvas lies above it.
    bool IsOutermost() const;

    /// Pixels per unit.
    float ScaleFactor() const { return Object().Scale().X; }

    /// Higher orders cover lower ones. An inner canvas has the order of the outer one until it overrides that.
    int SortingOrder() const { return _order; }
    void SetSortingOrder(int order) { _order = order; }
    bool OverridesSorting() const { return _overridesSorting; }
    void SetOverridesSorting(bool overrides) { _overridesSorting = overrides; }

    /// Covers the screen as it is now.
    void FitToScreen();

private:
    void OnAttached() override { Rectangle::Of(Object())->Found().Canvas = this; }
    void OnDetached() override { Rectangle::Of(Object())->Found().Canvas = nullptr; }
    /// Before anything below it wakes.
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

/// Chooses the scale of its canvas, so that the screen is as wide or as high as a screen that the interface was drawn
/// for.
class CanvasScaler : public Component {
    DESCRIBED_CLASS(CanvasScaler, Component);

public:
    Vector2 ReferenceResolution() const { return _reference; }
    /// Acts at once.
    void SetReferenceResolution(Vector2 resolution);
    void SetMatch(float match);

    /// Pixels per unit on a screen of that size.
    float ScaleFor(Vector2 screen) const;

protected:
    /// 0 makes the width the reference's, 1 the height.
    virtual float MatchFor([[maybe_unused]] Vector2 screen) const { return _match; }

private:
    void OnEnable() override { Fit(); }
    void OnDisable() override { Fit(); }
    void Fit() const;

    Vector2 _reference {1080, 2160};
    float _match = 0;
};

} // namespace Engine
