/*
 * Fits outermost canvases to the screen and registers enabled ones with CanvasDrawer. FitToScreen
 * does the fitting: it runs on waking, on enabling, when the screen changes and when a scaler is
 * edited or switched. The scaler only computes the number of pixels per unit; the canvas applies
 * it. Nested canvases and templates keep the size and scale they have.
 */
#include "Canvas.h"

#include "CanvasDrawer.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Host/Screen.h"
#include "Engine/Pointer/Pointers.h"

namespace Engine {

DESCRIBE_CLASS(Canvas)
{
    describe.Field("order", &Canvas::_order)
        .Field("overridesSorting", &Canvas::_overridesSorting)
        .Requires<Rectangle>();
}

DESCRIBE_CLASS(PointerRaycaster) { }

DESCRIBE_CLASS(CanvasScaler)
{
    describe.Field("reference", &CanvasScaler::_reference).Field("match", &CanvasScaler::_match);
}

bool Canvas::IsOutermost() const
{
    for (Rectangle* above = Rectangle::Of(Object())->Outer(); above; above = above->Outer()) {
        if (above->Found().Canvas)
            return false;
    }
    return true;
}

void Canvas::FitToScreen()
{
    SceneObject& object = Object();
    if (object.IsTemplate() || !IsOutermost())
        return;
    const Vector2 screen = World::Current().Part<Screen>().Size();
    const auto* scaler = object.Get<CanvasScaler>();
    const float scale = scaler && scaler->IsEnabled() ? scaler->ScaleFor(screen) : 1;
    Rectangle& rectangle = *Rectangle::Of(object);
    rectangle.SetPivot({0.5f, 0.5f});
    // Size times scale gives the screen again. With a reference width of 1080 and match 0, a
    // screen of 540 x 1200 has scale 0.5, so the canvas becomes 1080 x 2400 units.
    rectangle.SetSize(screen / scale);
    object.SetLocalScale(Vector3::One * scale);
    object.SetPosition(screen * 0.5f);
}

void Canvas::OnEnable()
{
    // The screen may have changed while it was disabled.
    FitToScreen();
    World::Current().Part<CanvasDrawer>().Add(*this);
}

void Canvas::OnDisable()
{
    World::Current().Part<CanvasDrawer>().Remove(*this);
}

void PointerRaycaster::OnEnable()
{
    World::Current().Part<Pointers>();
}

void CanvasScaler::SetReferenceResolution(Vector2 resolution)
{
    _reference = resolution;
    Fit();
}

void CanvasScaler::SetMatch(float match)
{
    _match = match;
    Fit();
}

void CanvasScaler::Fit() const
{
    if (auto* canvas = Object().Get<Canvas>())
        canvas->FitToScreen();
}

float CanvasScaler::ScaleFor(Vector2 screen) const
{
    const Vector2 scales = screen / _reference;
    // Interpolates logarithmically.
    const float match = MatchFor(screen);
    // With the ratios 2 and 1, match 0 gives 2, match 1 gives 1 and match 0.5 gives about 1.41.
    const float scale = std::pow(scales.X, 1 - match) * std::pow(scales.Y, match);
    // A window's size can be 0.
    return scale > 0 && std::isfinite(scale) ? scale : 1;
}

} // namespace Engine
