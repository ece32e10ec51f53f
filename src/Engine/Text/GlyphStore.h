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
    /// What is drawn, from the place where the character stands on its line; empty for blanks.
    Rect Area;
    Rect Uv;
    Handle<Texture> Page;
    /// Whose kerning holds for it.
    const FontFace* Face = nullptr;
    /// Whether this only keeps room until the font file is open.
    bool IsComing = false;

    bool IsVisible() const { return Area.Width() > 0; }
};

/// The glyphs of all fonts, as distances in a few textures. They are made when they are first needed.
class GlyphStore {
public:
    /// Small enough to be made within a frame; an alphabet fits in.
    static constexpr int PageSize = 1024;
    /// Pixels of the font size in which the glyphs are stored.
    static constexpr int EmSize = 64;
    /// How far the distances reach from the edge, in pixels. It covers the widest outline.
    static constexpr int Reach = 11;

    /// The texture's value at the edge of a glyph that is grown by that fraction of the font size.
    static constexpr float EdgeOf(float growth) { return 0.5f - growth * EmSize / (2 * Reach); }

    /// A font file of the content's folder "fonts", or null when there is none.
    const FontFace* GetFace(const std::string& file);
    /// The same for a file that few texts need and that may be large: the first call has it opened beside the main
    /// thread, and there is nothing until that is done.
    std::optional<const FontFace*> AwaitFace(const std::string& file);

    const Glyph& GetGlyph(const FontFace& face, int glyph);
    /// Stands for a character that no font has.
    const Glyph& GetBox();
    /// Stands for a character whose font file is being opened.
    const Glyph& GetComing() const { return _coming; }

private:
    struct File {
        std::unique_ptr<FontFace> Face;
        bool IsOpen = false;
    };

    Glyph Store(const Shape& shape, float advance);
    /// Finds room on the last page, or begins a new one.
    Vector2 Reserve(int width, int height);

    std::map<std::string, File> _files;
    std::map<std::pair<const FontFace*, int>, Glyph> _glyphs;
    /// As wide as the signs of the largest fonts.
    const Glyph _coming {.Advance = 1, .IsComing = true};
    Handle<Texture> _page;
    int _rowX = 0;
    int _rowY = 0;
    int _rowHeight = 0;
};

} // namespace Engine
