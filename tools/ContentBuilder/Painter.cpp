/*
 * Turns a sprite's layers into one picture with premultiplied colours. The first layer fixes the
 * scale and the size, then the layers are drawn over each other in their order: librsvg and cairo
 * paint the drawings, FreeType supplies the glyphs, which are resized and get their rim here. Each
 * glyph is painted with room for its rim around it, and that room is subtracted again when the
 * layer is placed. The loaded font face is state that changes with each glyph, so one painter must
 * not be used by two threads at once.
 */
#include "Painter.h"

#include "Support/Exception.h"

#include <ft2build.h>
#include FT_FREETYPE_H

#include <cmath>
#include <fstream>
#include <librsvg/rsvg.h>

namespace ContentBuilder {

namespace {

/// The colour glyphs are bitmaps of this height. They are a little wider, with transparent sides.
constexpr int GlyphSize = 128;

/// How far down a glyph's rim is drawn again, per unit of its width.
constexpr float RimDrop = 0.9f;

// The rim reaches its width beyond the glyph and, at the bottom, the drop in addition. A glyph 100
// pixels wide with a rim of 0.04 needs 100 * 0.04 * 1.9 = 7.6, so 8 pixels.
int RoomForRim(const SpriteSource& sprite, float glyphWidth)
{
    return int(std::ceil(glyphWidth * sprite.Rim * (1 + RimDrop)));
}

/// Room for the rim of a glyph, and a pixel that smooths the edge of a rotated sprite.
int RoomOf(const SpriteSource& sprite, float width)
{
    if (sprite.IsTile || sprite.IsAlone)
        return 0;
    return 1 + (sprite.Layers[0].Glyph ? RoomForRim(sprite, width) : 0);
}

struct FreeDrawing {
    void operator()(RsvgHandle* handle) const { g_object_unref(handle); }
};
using Drawing = std::unique_ptr<RsvgHandle, FreeDrawing>;

using Colors = std::map<std::string, std::string>;

// Replaces colours in the text of the drawing before it is parsed. A colour is found only when it
// is written as # and six characters, in the same case as in the map.
std::string ReadDrawing(const std::filesystem::path& file, const Colors& colors)
{
    std::ifstream stream(file);
    std::string text(std::istreambuf_iterator<char>(stream), {});
    constexpr size_t ColorLength = 7;
    // The step past the # keeps a new colour from being looked up again, so two colours can be
    // swapped.
    for (size_t at = 0; (at = text.find('#', at)) != std::string::npos; ++at) {
        if (const auto color = colors.find(text.substr(at, ColorLength)); color != colors.end())
            text.replace(at, ColorLength, color->second);
    }
    return text;
}

Drawing OpenDrawing(const std::filesystem::path& file, const Colors& colors = {})
{
    GError* error = nullptr;
    const std::string text = ReadDrawing(file, colors);
    Drawing drawing(rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(text.data()), text.size(), &error));
    if (drawing)
        return drawing;
    // The message belongs to the error, so it is copied before the error is freed.
    const std::string reason = error->message;
    g_error_free(error);
    throw Support::Exception("\"" + file.filename().string() + "\" is no drawing: " + reason);
}

// A glyph counts as a square of GlyphSize, whatever the width of its bitmap, because PaintGlyph
// cuts the sides off.
std::array<float, 2> SizeOf(const Layer& layer)
{
    if (layer.Glyph)
        return {float(GlyphSize), float(GlyphSize)};
    double width = 0, height = 0;
    if (!rsvg_handle_get_intrinsic_size_in_pixels(OpenDrawing(layer.Drawing).get(), &width, &height))
        throw Support::Exception("\"" + layer.Drawing.filename().string() + "\" has no size in pixels");
    return {float(width), float(height)};
}

Picture PaintDrawing(const std::filesystem::path& file, float width, const Colors& colors)
{
    const Drawing drawing = OpenDrawing(file, colors);
    const std::array<float, 2> own = SizeOf({.Drawing = file});
    // The height follows from the proportions: a drawing of 200 x 100 painted 50 wide becomes 25
    // high.
    Picture picture(int(std::lround(width)), int(std::lround(own[1] * width / own[0])));
    // Cairo paints straight into the picture's own bytes, so the vector must not be resized before
    // the surface is finished.
    cairo_surface_t* surface = cairo_image_surface_create_for_data(
        picture.Pixels.data(), CAIRO_FORMAT_ARGB32, picture.Width, picture.Height, picture.Width * 4);
    cairo_t* context = cairo_create(surface);
    const RsvgRectangle place = {0, 0, double(picture.Width), double(picture.Height)};
    const bool isPainted = rsvg_handle_render_document(drawing.get(), context, &place, nullptr);
    cairo_destroy(context);
    cairo_surface_finish(surface);
    cairo_surface_destroy(surface);
    if (!isPainted)
        throw Support::Exception("\"" + file.filename().string() + "\" cannot be painted");
    // Cairo stores a pixel as one 32-bit number, which is blue, green, red, alpha in the memory of
    // a little-endian machine. Its colours are premultiplied like ours, so swapping red and blue
    // is enough.
    for (size_t i = 0; i < picture.Pixels.size(); i += 4)
        std::swap(picture.Pixels[i], picture.Pixels[i + 2]);
    return picture;
}

} // namespace

struct Painter::Font {
    FT_Library Library = nullptr;
    FT_Face Face = nullptr;
};

Painter::Painter(const std::filesystem::path& glyphFont) : _font(std::make_unique<Font>())
{
    // FreeType returns zero on success. The order matters, since each call needs the result of the
    // one before; the last one selects the first of the bitmap sizes in the font.
    if (FT_Init_FreeType(&_font->Library) || FT_New_Face(_font->Library, glyphFont.c_str(), 0, &_font->Face)
        || FT_Select_Size(_font->Face, 0))
        throw Support::Exception("\"" + glyphFont.string() + "\" has no colour glyphs");
}

Painter::~Painter()
{
    // This also frees the face, which belongs to the library.
    FT_Done_FreeType(_font->Library);
}

// The sprite needs at least one layer. A drawing 200 wide with size 50 and resolution 2 gets the
// scale 50 / 200 * 2 = 0.5 and is painted 100 pixels wide. Without a size, only the resolution
// scales it.
PaintedSprite Painter::Paint(const SpriteSource& sprite)
{
    const std::array<float, 2> own = SizeOf(sprite.Layers[0]);
    const float scale = (sprite.Size > 0 ? sprite.Size / own[0] : 1) * sprite.Resolution;
    const int width = int(std::lround(own[0] * scale)), height = int(std::lround(own[1] * scale));
    const int room = RoomOf(sprite, float(width));

    PaintedSprite painted {Picture(width + 2 * room, height + 2 * room), {room, room, room, room}, scale};
    for (const Layer& layer : sprite.Layers) {
        const float layerWidth = (layer.Width > 0 ? layer.Width : SizeOf(layer)[0]) * scale;
        const int layerRoom = layer.Glyph ? RoomForRim(sprite, layerWidth) + 1 : 0;
        const Picture picture = layer.Glyph ? PaintGlyph(layer.Glyph, layerWidth, sprite.Rim, layerRoom)
                                            : PaintDrawing(layer.Drawing, layerWidth, sprite.Colors);
        // The glyph starts layerRoom pixels inside its own picture, so that is taken off again.
        // With a room of 9, a glyph layer 50 wide with a rim of 0.04 has a layerRoom of 5, and its
        // picture starts at 4 plus the layer's offset. What reaches beyond the image is clipped.
        DrawOver(painted.Image, picture, room - layerRoom + int(std::lround(layer.Left * scale)),
            room - layerRoom + int(std::lround(layer.Top * scale)));
    }
    if (sprite.IsFaded)
        Fade(painted.Image);
    return painted;
}

Picture Painter::PaintGlyph(char32_t glyph, float width, float rim, int room)
{
    // Index 0 is the font's sign for a missing character, which would otherwise load without an
    // error.
    if (!FT_Get_Char_Index(_font->Face, glyph) || FT_Load_Char(_font->Face, glyph, FT_LOAD_COLOR | FT_LOAD_RENDER))
        throw Support::Exception("the font has no glyph " + std::to_string(uint32_t(glyph)));
    const FT_Bitmap& bitmap = _font->Face->glyph->bitmap;
    Picture picture(GlyphSize, GlyphSize);
    // The columns to cut off at the left: 4 for a bitmap that is 136 wide.
    const int side = (int(bitmap.width) - GlyphSize) / 2;
    for (int y = 0; y < std::min(GlyphSize, int(bitmap.rows)); ++y) {
        for (int x = 0; x < GlyphSize; ++x) {
            const uint8_t* from = bitmap.buffer + y * bitmap.pitch + (x + side) * 4;
            uint8_t* to = picture.At(x, y);
            to[0] = from[2], to[1] = from[1], to[2] = from[0], to[3] = from[3];
        }
    }
    const int size = int(std::lround(width));
    Picture result(size + 2 * room, size + 2 * room);
    // The rim is added after resizing, so that its width is exact in pixels of the result.
    DrawOver(result, size == GlyphSize ? picture : Resize(picture, size, size), room, room);
    if (rim > 0)
        AddRim(result, width * rim, width * rim * RimDrop);
    return result;
}

} // namespace ContentBuilder
