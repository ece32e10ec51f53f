/*
 * Setters store a value and call OnTextChanged only when it differs from the former one; none of
 * them lays out lines. Layouts are made when LayoutFor or LayoutWithin asks for them, and the last
 * one is kept in a single cache with the settings it came from. A returned reference points into
 * that cache, so a later call with another width or size can replace what it shows.
 */
#include "TextSettings.h"

#include "Engine/Core/Resources.h"
#include "Engine/Core/World.h"

namespace Engine {

template <typename Value> void TextSettings::Change(Value& field, Value value)
{
    if (field == value)
        return;
    field = std::move(value);
    OnTextChanged();
}

void TextSettings::SetText(std::string text)
{
    Change(_text, std::move(text));
}

Font* TextSettings::GetFont() const
{
    return _font ? _font.Get() : World::Current().Resources().LoadForGood<Font>("fonts/text");
}

void TextSettings::SetFont(Font* font)
{
    Change(_font, Handle<Font>(font));
}

void TextSettings::SetFontSize(float size)
{
    Change(_size, size);
}

void TextSettings::SetAlign(TextAlign align)
{
    Change(_align, align);
}

void TextSettings::SetAlignVertical(VerticalAlign align)
{
    Change(_vertical, align);
}

void TextSettings::SetWraps(bool wraps)
{
    Change(_wraps, wraps);
}

void TextSettings::SetRightToLeft(bool isRightToLeft)
{
    Change(_isRightToLeft, isRightToLeft);
}

void TextSettings::SetGradient(const TextGradient& gradient)
{
    Change(_gradient, {gradient.TopLeft, gradient.TopRight, gradient.BottomLeft, gradient.BottomRight});
}

void TextSettings::SetGradientEnabled(bool isEnabled)
{
    Change(_hasGradient, isEnabled);
}

const TextLayout& TextSettings::LayoutFor(float width, float fontSize) const
{
    const TextFormat format {GetFont(), fontSize, _align, _wraps, _isRightToLeft};
    // A text that wasn't wrapped has the same lines at every greater width.
    const bool isSameWidth
        = width == _cache.Width || (_cache.Layout.LineCount() == 1 && width >= _cache.Layout.Size().X);
    // A negative width marks a cache that was never filled. An incomplete layout is made again on
    // each call until its font is open.
    if (_cache.Width < 0 || !isSameWidth || _cache.Format != format || _cache.Text != _text
        || !_cache.Layout.IsComplete())
        _cache = {_text, format, width, TextLayout(_text, format, width)};
    return _cache.Layout;
}

const TextLayout& TextSettings::LayoutWithin(Vector2 room) const
{
    // Smaller ones are hard to read.
    const float smallest = std::min(_size, 20.0f);
    // Rectangles may return slightly smaller sizes than they were given.
    constexpr float Step = 0.95f, Rounding = 0.01f;
    if (!_wraps) {
        const float width = LayoutFor(room.X).Size().X;
        return LayoutFor(room.X, width > room.X + Rounding ? std::max(_size * room.X / width, smallest) : _size);
    }
    // From 40 the sizes go 40, 38, 36.1 and so on; the first at or below the smallest is returned
    // even if it doesn't fit.
    for (float size = _size;; size *= Step) {
        const TextLayout& layout = LayoutFor(room.X, size);
        // The extra height of lines isn't needed above the first and below the last one.
        const float height = layout.Size().Y - (GetFont()->LineHeight() - 1) * size;
        // A single line passes whatever its height, so only a broken word can shrink it.
        const bool fits = (layout.LineCount() == 1 || height <= room.Y + Rounding) && !layout.BreaksWords();
        if (fits || size <= smallest)
            return layout;
    }
}

TextPaint TextSettings::PaintIn(const Color& ink) const
{
    TextPaint paint {ink, {}, _outline, _drop};
    // Any other number of colours leaves the gradient unset.
    if (_hasGradient && _gradient.size() == 2)
        paint.Gradient = {_gradient[0], _gradient[0], _gradient[1], _gradient[1]};
    else if (_hasGradient && _gradient.size() == 4)
        paint.Gradient = {_gradient[0], _gradient[1], _gradient[2], _gradient[3]};
    return paint;
}

} // namespace Engine
