#pragma once

#include "Engine/Core/Component.h"
#include "Engine/Math/Color.h"
#include "Engine/Math/Matrix4.h"
#include "RenderTexture.h"

namespace Engine {

/// An orthographic camera at its object's position, which draws to the screen or a texture. The object's scale has no
/// effect.
class Camera final : public Component {
    DESCRIBED_CLASS(Camera, Component);

public:
    /// Half the height of what it sees, in units of the world.
    float OrthographicSize() const { return _size; }
    void SetOrthographicSize(float size) { _size = size; }
    /// The target's width divided by its height.
    float Aspect() const;

    /// A bit for each layer of scene objects that it draws.
    uint32_t LayerMask() const { return _layerMask; }
    void SetLayerMask(uint32_t mask) { _layerMask = mask; }

    /// The range of distances that it draws.
    float Near() const { return _near; }
    float Far() const { return _far; }
    void SetDepthRange(float near, float far);

    /// The colour of the background. A transparent one leaves what earlier cameras drew to the screen.
    const Color& Background() const { return _background; }
    void SetBackground(const Color& color) { _background = color; }

    /// Cameras with a higher order draw later.
    int Order() const { return _order; }

    /// Null is the screen. A camera whose texture was destroyed draws nothing until it gets a new target.
    RenderTexture* TargetTexture() const { return _target.Get(); }
    void SetTargetTexture(RenderTexture* texture);
    bool LooksToScreen() const { return _looksToScreen; }

    // Viewport points go from 0, 0 at the lower left corner of the target to 1, 1.
    Vector3 WorldToScreen(Vector3 point) const { return WorldToPixels().TransformPoint(point); }
    Vector3 ScreenToWorld(Vector3 point) const { return WorldToPixels().Inverse().TransformPoint(point); }
    Vector3 WorldToViewport(Vector3 point) const;
    Vector3 ViewportToWorld(Vector3 point) const;

    /// The third coordinate is the distance from the camera.
    Matrix4 WorldToPixels() const;
    Vector2 TargetSize() const;

private:
    void OnEnable() override;
    void OnDisable() override;

    float _size = 5;
    uint32_t _layerMask = 0xFFFFFFFF;
    float _near = -1000;
    float _far = 1000;
    int _order = 0;
    Color _background = Color::Black;
    Handle<RenderTexture> _target;
    bool _looksToScreen = true;
};

} // namespace Engine
