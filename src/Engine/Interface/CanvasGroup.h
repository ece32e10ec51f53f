#pragma once

#include "Rectangle.h"

namespace Engine {

/// Multiplies the alpha of everything below its object, and can let pointers through.
class CanvasGroup final : public Component {
    DESCRIBED_CLASS(CanvasGroup, Component);

public:
    float Alpha() const { return _alpha; }
    void SetAlpha(float alpha) { _alpha = alpha; }

    /// Whether the graphics below stop pointers.
    bool BlocksPointers() const { return _blocksPointers; }
    void SetBlocksPointers(bool blocks) { _blocksPointers = blocks; }

private:
    void OnAttached() override { Rectangle::Of(Object())->Found().CanvasGroup = this; }
    void OnDetached() override { Rectangle::Of(Object())->Found().CanvasGroup = nullptr; }

    float _alpha = 1;
    bool _blocksPointers = true;
};

/// Clips the maskable graphics below its object to its rectangle, for pointers too.
class Mask final : public Component {
    DESCRIBED_CLASS(Mask, Component);

public:
    /// The radius of the corners, in units.
    float Radius() const { return _radius; }
    void SetRadius(float radius) { _radius = radius; }

private:
    void OnAttached() override { Rectangle::Of(Object())->Found().Mask = this; }
    void OnDetached() override { Rectangle::Of(Object())->Found().Mask = nullptr; }

    float _radius = 0;
};

} // namespace Engine
