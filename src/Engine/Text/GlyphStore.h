#pragma once

#include "Engine/Core/Handle.h"
#include "Engine/Drawing/Texture.h"
#include "Engine/Math/Rect.h"
#include "FontFace.h"

#include <map>

namespace Engine {

/// A character of a font, ready to be drawn. Lengths are fractions of the font size.
struct Glyph {
    float Advance = 0;
    /// The drawn area, relative to the character's origin on the baseline; empty for blanks.
    Rect Area;
    Rect Uv;
    Handle<Texture> Page;
    /// The font file whose kerning applies.
    const FontFace* Face = nullptr;
    /// Whether this is a placeholder until the font file is open.
    bool IsComing = false;

    bool IsVisible() const { return Area.Width() > 0; }
};

/// The glyphs of all fonts, as distance fields in a few textures. They are made on first use.
class GlyphStore {
public:
    /// Small enough to be created within a frame, and large enough for an alphabet.
    static constexpr int PageSize = 1024;
    /// The font size of the stored glyphs, in pixels.
    static constexpr int EmSize = 64;
    /// The largest distance from the edge that is stored, in pixels. It covers the widest outline.
    static constexpr int Reach = 11;

    /// The texture's value at the edge of a glyph that is made bolder by that fraction of the font size.
    static constexpr float EdgeOf(float growth) { return 0.5f - growth * EmSize / (2 * Reach); }

    /// A font file of the content's folder "fonts", or null when there is none.
    const FontFace* GetFace(const std::string& file);
    /// For a file that few texts need and that may be large: the first call starts to open it on another thread.
    /// Returns nothing until that is done.
    std::optional<const FontFace*> AwaitFace(const std::string& file);

    const Glyph& GetGlyph(const FontFace& face, int glyph);
    /// The glyph for characters that no font has.
    const Glyph& GetBox();
    /// The placeholder for characters whose font file is being opened.
    const Glyph& GetComing() const { return _coming; }

private:
    struct File {
        std::unique_ptr<FontFace> Face;
        bool IsOpen = false;
    };

    Glyph Store(const Shape& shape, float advance);
    /// Reserves room on the last page, or on a new one.
    Vector2 Reserve(int width, int height);

    std::map<std::string, File> _files;
    std::map<std::pair<const FontFace*, int>, Glyph> _glyphs;
    /// As wide as the characters of the largest fonts.
    const Glyph _coming {.Advance = 1, .IsComing = true};
    Handle<Texture> _page;
    int _rowX = 0;
    int _rowY = 0;
    int _rowHeight = 0;
};

} // namespace Engine
