#pragma once

#include "Font.h"
#include "Markup.h"

namespace Engine {

DEFINE_ENUM(VerticalAlign, Top, Middle, Bottom);

/// Colours for the corners of each letter, spread over the height of a capital.
struct TextGradient {
    Color TopLeft;
    Color TopRight;
    Color BottomLeft;
    Color BottomRight;

    constexpr bool operator==(const TextGradient&) const = default;
};

/// How a text is set.
struct TextFormat {
    Handle<Engine::Font> Font;
    /// In units.
    float Size = 40;
    TextAlign Align = TextAlign::Left;
    /// Whether long lines are wrapped.
    bool Wraps = true;
    /// Whether the first character is at the right end of its line.
    bool IsRightToLeft = false;

    bool operator==(const TextFormat&) const = default;
};

/// How a text is drawn.
struct TextPaint {
    Color Ink = Color::White;
    std::optional<TextGradient> Gradient;
    // Override the font's, as fractions of the size.
    std::optional<float> Outline;
    std::optional<float> Drop;
};

/// A text laid out in lines, with the position of each character.
class TextLayout {
public:
    TextLayout() = default;
    /// Wraps lines at that width.
    TextLayout(std::string_view text, const TextFormat& format, float width);

    /// The size of the whole text.
    Vector2 Size() const { return _size; }
    int LineCount() const { return int(_lines.size()); }
    /// In units.
    float FontSize() const { return _format.Size; }
    /// Whether a word was longer than a line and had to be broken.
    bool BreaksWords() const { return _breaksWords; }
    /// False while a font is still being opened; the same text may be laid out differently later.
    bool IsComplete() const { return _isComplete; }

    /// Adds the text's triangles, and the textures that the list lacks.
    void AddTo(Mesh& mesh, std::vector<Handle<Texture>>& pictures, const Rect& area, VerticalAlign align,
        const TextPaint& paint) const;

private:
    struct Placed {
        /// The left end, from the start of the line.
        float X;
        float Advance;
        const Glyph* Letter;
        Handle<Sprite> Picture;
        int Style;
    };
    struct Line {
        size_t First, End;
        float Width;
        TextAlign Align;
    };
    friend class TextBreaker;
    friend class TextDrawer;

    TextFormat _format;
    std::vector<MarkedText::Style> _styles;
    std::vector<Placed> _characters;
    std::vector<Line> _lines;
    Vector2 _size;
    bool _breaksWords = false;
    bool _isComplete = true;
};

} // namespace Engine
