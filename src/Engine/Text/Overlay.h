#pragma once

#include "Engine/Drawing/Painter.h"

namespace Engine {

/// Simple drawing above everything else, for developers' displays. Code draws it again in every frame. Positions are
/// units from the top left corner of the screen; a rectangle's Min is its upper left corner. A unit is a pixel, or more
/// on screens with a high resolution.
class Overlay {
public:
    explicit Overlay(World& world);

    /// The screen's width in units.
    float Width() const;

    void Fill(const Rect& area, const Color& color);
    /// The text may have several lines.
    void Label(const Rect& area, const std::string& text);
    void Picture(const Rect& area, Texture& texture);
    /// True in the frame in which it is pressed.
    bool Button(const Rect& area, const std::string& text);

private:
    struct Figure {
        Rect Area;
        Engine::Color Color;
        Handle<Texture> Picture;
        std::string Text;
    };

    void Draw(Painter& painter);
    /// The size of a unit in pixels.
    float Unit() const;
    /// Converts to pixels, counted from the bottom of the screen.
    Rect FromBottom(const Rect& area) const;
    void AddText(const Figure& figure);

    World& _world;
    std::vector<Figure> _figures;
    Mesh _shape;
    std::vector<Handle<Texture>> _pictures;
};

} // namespace Engine
