/*
 * Collects simple figures during a frame and draws them when the scene drawer calls back. Fill,
 * Label, Picture and Button add to one list, which is drawn in the order of the calls and emptied
 * at the end of the frame. Areas stay in units until they are drawn or compared with the pointer.
 */
#include "Overlay.h"

#include "Engine/Core/Resources.h"
#include "Engine/Core/World.h"
#include "Engine/Drawing/SceneDrawer.h"
#include "Engine/Host/Input.h"
#include "Engine/Host/Screen.h"
#include "TextLayout.h"

#include <algorithm>
#include <climits>

namespace Engine {

namespace {

constexpr float TextSize = 13;
constexpr Color ButtonColor {0.25f, 0.25f, 0.25f, 0.9f};

} // namespace

Overlay::Overlay(World& world) : _world(world)
{
    // Both callbacks keep this object's address, so it must not move or be destroyed while they
    // can run.
    world.Part<SceneDrawer>().AddOverlay(INT_MAX, [this](Painter& painter) { Draw(painter); });
    world.OnPhase(FramePhase::End, [this] { _figures.clear(); });
}

void Overlay::Fill(const Rect& area, const Color& color)
{
    _figures.push_back({area, color, {}, ""});
}

void Overlay::Label(const Rect& area, const std::string& text)
{
    _figures.push_back({area, Color::Clear, {}, text});
}

void Overlay::Picture(const Rect& area, Texture& texture)
{
    _figures.push_back({area, Color::White, texture, ""});
}

bool Overlay::Button(const Rect& area, const std::string& text)
{
    Fill(area, ButtonColor);
    Label(area, text);
    const Input& input = _world.Part<Input>();
    const auto isPressed = [place = FromBottom(area)](const InputEvent& event) {
        return event.What == InputEvent::Kind::PointerDown && place.Contains(event.Position);
    };
    return std::any_of(input.Events().begin(), input.Events().end(), isPressed);
}

float Overlay::Unit() const
{
    constexpr float MostUnits = 720;
    // A screen 1440 pixels wide has 2 pixels to a unit and 720 units; one 600 pixels wide has 1
    // pixel to a unit and 600 units.
    return std::max(1.0f, _world.Part<Screen>().Size().X / MostUnits);
}

float Overlay::Width() const
{
    return _world.Part<Screen>().Size().X / Unit();
}

Rect Overlay::FromBottom(const Rect& area) const
{
    const float unit = Unit();
    // With 2 pixels to a unit on a screen 2560 pixels high, an area from 20 to 50 units below the
    // top has its bottom at 2560 - 50 * 2 = 2460.
    const float bottom = _world.Part<Screen>().Size().Y - (area.Min.Y + area.Size.Y) * unit;
    return {{area.Min.X * unit, bottom}, area.Size * unit};
}

void Overlay::Draw(Painter& painter)
{
    for (const Figure& figure : _figures) {
        _shape.Clear();
        _pictures.clear();
        if (figure.Picture)
            _pictures.push_back(figure.Picture);
        if (figure.Text.empty())
            _shape.AddRect(FromBottom(figure.Area), {{0, 0}, {1, 1}}, figure.Color.ToBytes());
        else
            AddText(figure);
        painter.Draw({.Shape = _shape, .ToPixels = Matrix4::Identity, .Pictures = _pictures});
    }
}

void Overlay::AddText(const Figure& figure)
{
    TextFormat format {.Size = TextSize * Unit(), .Wraps = false};
    format.Font = _world.Resources().LoadForGood<Font>("fonts/text");
    if (!format.Font)
        return;
    const Rect area = FromBottom(figure.Area);
    // Wraps is off, so this width has no effect and a long text runs beyond its area.
    const TextLayout layout(figure.Text, format, area.Size.X);
    layout.AddTo(_shape, _pictures, area, VerticalAlign::Top, {});
}

} // namespace Engine
