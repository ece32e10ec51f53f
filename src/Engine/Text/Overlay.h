#pragma once

#include "Engine/Drawing/Painter.h"

namespace Engine {

/// Simple figures above everything else, for the displays of developers. They are drawn anew by code in every frame.
/// Places are units from the top left corner of the screen, with the y of a rectangle's Min at its top. A unit is a
/// pixel, and more on screens with so many that nobody could read it.
class Overlay {
public:
    explicit Overlay(World& world);

    /// Of the screen, in units.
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
    /// In pixels.
    float Unit() const;
    /// The same place in pixels, counted from the bottom of the screen.
    Rect FromBottom(const Rect& area) const;
    void AddText(const Figure& figure);

    World& _world;
    std::vector<Figure> _figures;
    Mesh _shape;
    std::vector<Handle<Texture>> _pictures;
};

} // namespace Engine
