#pragma once

#include "Rectangle.h"

namespace Engine {

/// Fades everything below its object as one, and can let pointers through.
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

/// Shows of the maskable graphics below its object only what lies in its rectangle; pointers meet no more than that.
class Mask final : public Component {
    DESCRIBED_CLASS(Mask, Component);

public:
    /// Of the corners, in units.
    float Radius() const { return _radius; }
    void SetRadius(float radius) { _radius = radius; }

private:
    void OnAttached() override { Rectangle::Of(Object())->Found().Mask = this; }
    void OnDetached() override { Rectangle::Of(Object())->Found().Mask = nullptr; }

    float _radius = 0;
};

} // namespace Engine
