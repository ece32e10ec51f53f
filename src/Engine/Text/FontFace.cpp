/*
 * Reads one font file with two libraries: FreeType gives character indices, advances and outlines,
 * and HarfBuzz gives the kerning of pairs. Both work in the font's own units, which are divided by
 * the units per em before they leave the class. OutlineReader flattens FreeType's curves into the
 * line segments that a distance field is made from. FreeType loads each glyph into one slot of the
 * face, so AdvanceOf and OutlineOf overwrite each other's data and must not run at the same time,
 * though they are const.
 */
#include "FontFace.h"

#include "Support/Exception.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <hb.h>

namespace Engine {

struct FontFace::Libraries {
    FT_Library FreeType = nullptr;
    FT_Face Face = nullptr;
    hb_font_t* Shaper = nullptr;

    // Also runs when the FontFace constructor throws, with the handles that were made until then.
    // FT_Done_FreeType frees the face too.
    ~Libraries()
    {
        hb_font_destroy(Shaper);
        FT_Done_FreeType(FreeType);
    }
};

namespace {

/// Converts an outline into line segments.
class OutlineReader {
public:
    explicit OutlineReader(float unitsPerEm) : _scale(1 / unitsPerEm) { }

    Shape Read(FT_Outline& outline)
    {
        FT_Outline_Funcs steps {};
        // The callbacks return 0 because any other value makes FreeType stop in the middle of the
        // outline.
        steps.move_to = [](const FT_Vector* to, void* self) { return Of(self).Move(*to); };
        steps.line_to = [](const FT_Vector* to, void* self) { return Of(self).Line(Of(self).Point(*to)); };
        steps.conic_to = [](const FT_Vector* a, const FT_Vector* to, void* self) { return Of(self).Curve(*a, *to); };
        steps.cubic_to = [](const FT_Vector* a, const FT_Vector* b, const FT_Vector* to, void* self) {
            return Of(self).Curve(*a, *b, *to);
        };
        FT_Outline_Decompose(&outline, &steps, this);
        // No Move follows the last outline, so it is closed here.
        Close();
        return std::move(_shape);
    }

private:
    /// Segments per curve; enough for letters as high as the screen.
    static constexpr int Pieces = 8;

    float _scale;
    Shape _shape;
    Vector2 _start;
    Vector2 _at;

    static OutlineReader& Of(void* self) { return *static_cast<OutlineReader*>(self); }
    Vector2 Point(const FT_Vector& point) const { return Vector2 {float(point.x), float(point.y)} * _scale; }

    int Move(const FT_Vector& to)
    {
        Close();
        _start = _at = Point(to);
        return 0;
    }

    // An outline left open would upset the winding sums: a row could enter the shape and never
    // leave it.
    void Close()
    {
        if (!(_at == _start))
            Line(_start);
    }

    int Line(Vector2 to)
    {
        _shape.Lines.push_back({_at, to});
        _at = to;
        return 0;
    }

    int Curve(const FT_Vector& middle, const FT_Vector& end)
    {
        // The start is copied because Line moves _at with each piece.
        const Vector2 a = _at, b = Point(middle), c = Point(end);
        for (int i = 1; i <= Pieces; ++i) {
            const float t = float(i) / Pieces, s = 1 - t;
            // The last piece has t = 1 and s = 0, so it ends exactly at the curve's end point.
            // Halfway, the weights are 0.25, 0.5 and 0.25.
            Line(a * (s * s) + b * (2 * s * t) + c * (t * t));
        }
        return 0;
    }

    int Curve(const FT_Vector& first, const FT_Vector& second, const FT_Vector& end)
    {
        const Vector2 a = _at, b = Point(first), c = Point(second), d = Point(end);
        for (int i = 1; i <= Pieces; ++i) {
            const float t = float(i) / Pieces, s = 1 - t;
            Line(a * (s * s * s) + b * (3 * s * s * t) + c * (3 * s * t * t) + d * (t * t * t));
        }
        return 0;
    }
};

} // namespace

// Neither library copies the bytes, so they must outlive both. The order of the members ensures
// it: _libraries is destroyed before _bytes.
FontFace::FontFace(FileBytes bytes) : _bytes(std::move(bytes)), _libraries(std::make_unique<Libraries>())
{
    FT_Face& face = _libraries->Face;
    if (FT_Init_FreeType(&_libraries->FreeType)
        || FT_New_Memory_Face(_libraries->FreeType, _bytes.Data(), FT_Long(_bytes.Size()), 0, &face)
        || !FT_IS_SCALABLE(face))
        throw Support::ArgumentException("This is no font with outlines.");
    _ascent = float(face->ascender) / float(face->units_per_EM);
    // FreeType gives the descender as negative below the baseline: -200 of 1000 units becomes 0.2.
    _descent = -float(face->descender) / float(face->units_per_EM);

    hb_blob_t* blob
        = hb_blob_create(_bytes.Text().data(), unsigned(_bytes.Size()), HB_MEMORY_MODE_READONLY, nullptr, nullptr);
    hb_face_t* shaperFace = hb_face_create(blob, 0);
    _libraries->Shaper = hb_font_create(shaperFace);
    // The font holds its own references to the face and the blob, so these only give up ours.
    hb_face_destroy(shaperFace);
    hb_blob_destroy(blob);
}

// Defined here because the unique_ptr needs the complete Libraries to delete it.
FontFace::~FontFace() = default;

int FontFace::IndexOf(char32_t character) const
{
    return int(FT_Get_Char_Index(_libraries->Face, character));
}

float FontFace::AdvanceOf(int glyph) const
{
    FT_Load_Glyph(_libraries->Face, unsigned(glyph), FT_LOAD_NO_SCALE);
    return float(_libraries->Face->glyph->metrics.horiAdvance) / float(_libraries->Face->units_per_EM);
}

Shape FontFace::OutlineOf(int glyph) const
{
    // Unscaled loading keeps the outline in font units, without rounding to a pixel size.
    FT_Load_Glyph(_libraries->Face, unsigned(glyph), FT_LOAD_NO_SCALE);
    return OutlineReader(_libraries->Face->units_per_EM).Read(_libraries->Face->glyph->outline);
}

float FontFace::Kerning(char32_t left, char32_t right) const
{
    // Kerning applies only to alphabets with separate letters; the others were shaped before.
    constexpr char32_t EndOfAlphabets = 0x0530;
    if (left >= EndOfAlphabets || right >= EndOfAlphabets)
        return 0;
    // The key holds the left character in the upper half, so AV and VA differ. The entry starts at
    // 0, which remains the answer if shaping doesn't give two glyphs.
    const auto [entry, isNew] = _kernings.try_emplace(uint64_t(left) << 32 | uint64_t(right), 0.f);
    if (!isNew)
        return entry->second;

    const uint32_t pair[] = {left, right};
    // Ligatures and contextual forms are off for both characters, as they could replace the glyphs
    // whose advance is compared below.
    const hb_feature_t features[] = {{HB_TAG('l', 'i', 'g', 'a'), 0, 0, 2}, {HB_TAG('c', 'a', 'l', 't'), 0, 0, 2}};
    hb_font_t* font = _libraries->Shaper;
    hb_buffer_t* buffer = hb_buffer_create();
    hb_buffer_add_utf32(buffer, pair, 2, 0, 2);
    hb_buffer_guess_segment_properties(buffer);
    hb_shape(font, buffer, features, 2);
    unsigned count = 0;
    const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(buffer, &count);
    const hb_codepoint_t first = hb_buffer_get_glyph_infos(buffer, nullptr)->codepoint;
    if (count == 2) {
        // Shaping includes the kerning and the plain advance doesn't, so the difference is the
        // kerning: 620 against 700 in a font of 1000 units gives -0.08.
        const int change = positions[0].x_advance - hb_font_get_glyph_h_advance(font, first);
        entry->second = float(change) / float(_libraries->Face->units_per_EM);
    }
    hb_buffer_destroy(buffer);
    return entry->second;
}

} // namespace Engine
