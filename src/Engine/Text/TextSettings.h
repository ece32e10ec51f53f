#pragma once

#include "TextLayout.h"

namespace Engine {

template <typename T> class ClassBuilder;

/// What text components in the world and in the interface have in common: the text, how it is set, and its lines, which
/// are found when somebody asks for them.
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

    /// Colours the corners of every letter, on top of the text's own colour.
    void SetGradient(const TextGradient& gradient);
    void SetGradientEnabled(bool isEnabled);
    bool IsGradientEnabled() const { return _hasGradient; }

    /// The size without any breaking of lines, and the height in that width. They hold for the current text.
    Vector2 PreferredSize() const { return LayoutFor(INFINITY).Size(); }
    float PreferredHeight(float width) const { return LayoutFor(width).Size().Y; }

    const TextLayout& LayoutFor(float width) const { return LayoutFor(width, _size); }
    /// The same in a smaller size where it needs one to fit into the room, down to what can still be read.
    const TextLayout& LayoutWithin(Vector2 room) const;
    TextPaint PaintIn(const Color& ink) const;

protected:
    /// Adds the fields of the settings to the description of the component.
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

    /// The text looks different from now on, and may have another size.
    virtual void OnTextChanged() = 0;

    std::string _text;
    Handle<Font> _font;
    float _size = 40;
    TextAlign _align = TextAlign::Center;
    VerticalAlign _vertical = VerticalAlign::Middle;
    bool _wraps = true;
    bool _isRightToLeft = false;
    /// From top to bottom, or the four corners.
    std::vector<Color> _gradient;
    bool _hasGradient = true;
    // In place of the font's, as fractions of the size.
    std::optional<float> _outline;
    std::optional<float> _drop;

private:
    template <typename Value> void Change(Value& field, Value value);
    const TextLayout& LayoutFor(float width, float fontSize) const;

    /// The last layout, and what it was made of: templates and animators write fields directly.
    struct Cache {
        std::string Text;
        TextFormat Format;
        float Width = -1;
        TextLayout Layout;
    };
    mutable Cache _cache;
};

} // namespace Engine
