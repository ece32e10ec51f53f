#pragma once

#include "Picture.h"
#include "SpriteList.h"

#include <memory>

namespace ContentBuilder {

/// A sprite's picture and the transparent edge around its rectangle, in pixels.
struct PaintedSprite {
    Picture Image;
    /// Left, bottom, right, top.
    std::array<int, 4> Bleed {};
    /// Pixels of one unit of the drawing.
    float Scale = 1;
};

/// Paints sprites from vector drawings and from the colour glyphs of a font.
class Painter {
public:
    explicit Painter(const std::filesystem::path& glyphFont);
    ~Painter();

    PaintedSprite Paint(const SpriteSource& sprite);

private:
    struct Font;
    std::unique_ptr<Font> _font;

    /// Width and room around the glyph in pixels, the rim as a fraction of the width.
    Picture PaintGlyph(char32_t glyph, float width, float rim, int room);
};

} // namespace ContentBuilder
