/*
 * Converts points between the world, the target's pixels and viewport fractions, and keeps the
 * camera registered with the SceneDrawer while it is enabled. The conversions all rest on
 * WorldToPixels or its inverse; the viewport ones also scale by TargetSize.
 */
#include "Camera.h"

#include "Engine/Core/SceneObject.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Host/Screen.h"
#include "SceneDrawer.h"

namespace Engine {

DESCRIBE_CLASS(Camera)
{
    describe.Field("size", &Camera::_size)
        .Field("layers", &Camera::_layerMask)
        .Field("near", &Camera::_near)
        .Field("far", &Camera::_far)
        .Field("order", &Camera::_order)
        .Field("background", &Camera::_background);
}

void Camera::OnEnable()
{
    World::Current().Part<SceneDrawer>().Add(*this);
}

void Camera::OnDisable()
{
    World::Current().Part<SceneDrawer>().Remove(*this);
}

void Camera::SetDepthRange(float near, float far)
{
    _near = near;
    _far = far;
}

void Camera::SetTargetTexture(RenderTexture* texture)
{
    _target = texture;
    // Kept apart from the handle, because a destroyed texture also reads as null and must not be
    // taken for the screen.
    _looksToScreen = !texture;
}

Vector2 Camera::TargetSize() const
{
    const Vector2 size = _target ? _target->Size() : World::Current().Part<Screen>().Size();
    // A window's size can be 0.
    return {std::max(size.X, 1.f), std::max(size.Y, 1.f)};
}

float Camera::Aspect() const
{
    const Vector2 size = TargetSize();
    return size.X / size.Y;
}

Matrix4 Camera::WorldToPixels() const
{
    const Vector2 target = TargetSize();
    // Avoids infinite values for a camera of size 0.
    const float pixelsPerUnit = target.Y / 2 / std::max(_size, 1e-6f);
    // For a target of 1920 x 1080 and a size of 5, a unit is 1080 / 2 / 5 = 108 pixels and the
    // camera's position lands at 960, 540. Depth keeps its scale of 1.
    const Matrix4 toPixels
        = Matrix4::FromPlacement(target * 0.5f, Quaternion::Identity, {pixelsPerUnit, pixelsPerUnit, 1});
    // The right matrix applies first: world to camera, then camera to pixels.
    return toPixels * Matrix4::FromPlacement(Object().Position(), Object().Rotation(), Vector3::One).Inverse();
}

Vector3 Camera::WorldToViewport(Vector3 point) const
{
    const Vector3 pixels = WorldToScreen(point);
    return {pixels.X / TargetSize().X, pixels.Y / TargetSize().Y, pixels.Z};
}

Vector3 Camera::ViewportToWorld(Vector3 point) const
{
    return ScreenToWorld({point.X * TargetSize().X, point.Y * TargetSize().Y, point.Z});
}

} // namespace Engine
