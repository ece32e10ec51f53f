/*
 * Copies objects under a private camera and shows that camera's texture as the graphic's picture.
 * The camera and the container for the copies are made with the first copy. After that, each
 * change of copies, size or placement goes through Refresh, which first fits texture and camera to
 * the rectangle and then places the container, as the placement needs the camera's size.
 * TemplateImage builds on this to show one object at a time.
 */
#include "CommonUI/Pictures/ObjectImage.h"

#include "Engine/Core/Resources.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Interface/Canvas.h"

#include <algorithm>

namespace Client {

using Engine::SceneObject;
using Engine::Vector2;

DESCRIBE_CLASS(ObjectImage)
{
    describe.Field("anchor", &ObjectImage::_anchor)
        .Field("shift", &ObjectImage::_position)
        .Field("zoom", &ObjectImage::_scale)
        .Field("turn", &ObjectImage::_rotation);
}

static constexpr int CameraLayer = 10;

SceneObject& ObjectImage::InstantiateToImage(const SceneObject& thing)
{
    EnsureStructure();
    SceneObject& instance = Copy(thing, &*_adjustmentsContainer);
    instance.Visit([](SceneObject& object) {
        // The camera draws this layer alone, so an object left on its old layer would be missing
        // from the picture.
        object.SetLayer(CameraLayer);
        return true;
    });
    _instances.Add(instance);
    Refresh();
    return instance;
}

void ObjectImage::ClearInstances()
{
    // The list is emptied before the copies are destroyed, so Refresh finds no instances and turns
    // the camera off.
    for (const auto& instance : std::exchange(_instances, {}))
        DestroyNow(instance.Get());
    Refresh();
}

void ObjectImage::EnsureStructure()
{
    if (_camera)
        return;
    // The cameras are so far apart that none sees the objects of another.
    constexpr float Distance = 100;
    constexpr int Places = 11;
    SceneObject& eye = SceneObject::Create("ObjectImageCamera", &Object());
    // An id of 25 leaves 3 when divided by 11, which puts the camera at 400. Places run from 100
    // to 1100.
    eye.SetLocalPosition({0, 0, Distance * float(1 + eye.Id() % Places)});
    _camera = eye.Add<Engine::Camera>();
    _camera->SetLayerMask(1u << CameraLayer);
    _camera->SetDepthRange(-Distance / 4, Distance / 4);
    _camera->SetBackground({0, 0, 0, 0});
    _adjustmentsContainer = SceneObject::Create("AdjustmentsContainer", &eye);
}

void ObjectImage::Refresh()
{
    // Before the first copy there is nothing to fit. The setters just store their values, which
    // InstantiateToImage applies later.
    if (!_camera)
        return;
    RefreshTarget();
    RefreshTransforms();
}

void ObjectImage::RefreshTarget()
{
    const Vector2 size = GetRectangle().Size();
    const int width = int(size.X), height = int(size.Y), largest = std::max(width, height);
    // Above the limit the earlier texture and camera size stay in use.
    if (largest > Engine::RenderTexture::LargestSize)
        return;
    DestroyNow(_target.Get());
    // Sizes are cut to whole numbers, so a side of 0.8 counts as 0 and turns the camera off.
    _camera->SetEnabled(!_instances.IsEmpty() && std::min(width, height) > 0);
    SetAllDirty();
    if (!_camera->IsEnabled())
        return;
    _target = Engine::World::Current().Resources().Own(std::make_unique<Engine::RenderTexture>(width, height));
    _camera->SetTargetTexture(_target.Get());
    // The width of the reference screen, divided by its height.
    constexpr float TargetAspectRatio = 0.5625f, UnitsPerViewUnit = 50;
    // The shorter side shows the same extent whichever side it is. At a canvas scale of 1, 200 by
    // 100 gives 100 / 50 * 0.5625 = 1.125 for half the height; 100 by 200 gives 2.25, and so 1.125
    // for half the width.
    _camera->SetOrthographicSize(float(std::min(width, height)) / UnitsPerViewUnit
        * (TargetAspectRatio / std::min(_camera->Aspect(), 1.0f)) * CanvasScale());
}

/// Pixels per unit of the canvas, independent of a dialog's scale while it opens.
float ObjectImage::CanvasScale() const
{
    return GetCanvas()->Object().Scale().Y;
}

void ObjectImage::RefreshTransforms()
{
    constexpr float BottomAnchorPaddingFromEdge = 2;
    // The position is local, so the canvas scale that is part of the camera's size is divided out.
    // With a size of 4.5 at scale 1 the origin lies 2.5 below the middle, 2 above the edge.
    const float below = _anchor == ObjectImageAnchor::Bottom
        ? _camera->OrthographicSize() / CanvasScale() - BottomAnchorPaddingFromEdge
        : 0;
    _adjustmentsContainer->SetLocalPosition({_position.X, _position.Y - below, 1});
    _adjustmentsContainer->SetLocalScale({_scale.X, _scale.Y, 1});
    _adjustmentsContainer->SetLocalEulerAngles(_rotation);
}

void ObjectImage::SetPosition(Vector2 position)
{
    _position = position;
    Refresh();
}

void ObjectImage::SetScale(Vector2 scale)
{
    _scale = scale;
    Refresh();
}

void ObjectImage::SetRotation(Engine::Vector3 degrees)
{
    _rotation = degrees;
    Refresh();
}

void ObjectImage::FillMesh(Engine::Mesh& mesh)
{
    if (_target)
        Graphic::FillMesh(mesh);
}

void ObjectImage::OnDestroy()
{
    DestroyNow(_target.Get());
}

DESCRIBE_CLASS(TemplateImage)
{
    describe.Field("template", &TemplateImage::_template);
}

void TemplateImage::SetTemplate(const SceneObject* shown)
{
    _template = shown;
    Show();
}

void TemplateImage::Show()
{
    // SetTemplate may come before OnStart, which then finds the template already shown and does
    // not copy it again.
    if (_shown == _template.Get())
        return;
    ClearInstances();
    _shown = _template;
    if (_template)
        InstantiateToImage(*_template);
}

} // namespace Client
