#pragma once

#include "TextLayout.h"

namespace Engine {

template <typename T> class ClassBuilder;

/// The common part of text components in the world and on canvases: the text, its format, and its lines, which are laid
/// out on demand.
class TextSettings {
public:
    virtual ~TextSettings() = default;

    const std::string& Text() const { return _text; }
    virtual void SetText(std::string text);

    /// "fonts/text" when none is set.
    Font* GetFont() const;
    void SetFont(Font* font);
    float FontSize() const { return _size; }
    void SetFontSize(float size);
    TextAlign Align() const { return _align; }
    void SetAlign(TextAlign align);
    VerticalAlign AlignVertical() const { return _vertical; }
    void SetAlignVertical(VerticalAlign align);
    bool Wraps() const { return _wraps; }
    void SetWraps(bool wraps);
    bool IsRightToLeft() const { return _isRightToLeft; }
    void SetRightToLeft(bool isRightToLeft);

    /// Colours the corners of each letter, multiplied with the text's colour.
    void SetGradient(const TextGradient& gradient);
    void SetGradientEnabled(bool isEnabled);
    bool IsGradientEnabled() const { return _hasGradient; }

    /// The size without wrapping, and the height when wrapped at a width, for the current text.
    Vector2 PreferredSize() const { return LayoutFor(INFINITY).Size(); }
    float PreferredHeight(float width) const { return LayoutFor(width).Size().Y; }

    const TextLayout& LayoutFor(float width) const { return LayoutFor(width, _size); }
    /// The lines in a smaller font size if needed to fit into the room, but never smaller than readable.
    const TextLayout& LayoutWithin(Vector2 room) const;
    TextPaint PaintIn(const Color& ink) const;

protected:
    template <typename T> static void DescribeText(ClassBuilder<T>& describe)
    {
        describe.Field("text", &T::_text)
            .Field("font", &T::_font)
            .Field("fontSize", &T::_size)
            .Field("align", &T::_align)
            .Field("vertical", &T::_vertical)
            .Field("wraps", &T::_wraps)
            .Field("rightToLeft", &T::_isRightToLeft)
            .Field("gradient", &T::_gradient)
            .Field("hasGradient", &T::_hasGradient)
            .Field("outline", &T::_outline)
            .Field("drop", &T::_drop);
    }

    /// Called when the text's look changes; its size may change, too.
    virtual void OnTextChanged() = 0;

    std::string _text;
    Handle<Font> _font;
    float _size = 40;
    TextAlign _align = TextAlign::Center;
    VerticalAlign _vertical = VerticalAlign::Middle;
    bool _wraps = true;
    bool _isRightToLeft = false;
    /// Two colours, from top to bottom, or one for each corner.
    std::vector<Color> _gradient;
    bool _hasGradient = true;
    // Overrides the font's, as a fraction of the size.
    std::optional<float> _outline;
    std::optional<float> _drop;

private:
    template <typename Value> void Change(Value& field, Value value);
    const TextLayout& LayoutFor(float width, float fontSize) const;

    /// The last layout and the settings that it was made from. They are compared since templates and animators write
    /// fields directly.
    struct Cache {
        std::string Text;
        TextFormat Format;
        float Width = -1;
        TextLayout Layout;
    };
    mutable Cache _cache;
};

} // namespace Engine
