#pragma once

#include "Engine/Core/Asset.h"
#include "Engine/Math/Color.h"
#include "GlyphStore.h"

#include <unordered_map>

namespace Engine {

/// A font: font files, of which the first that has a character draws it, and the style of the letters. Lengths are
/// fractions of the font size.
class Font final : public DataAsset {
    DESCRIBED_CLASS(Font, DataAsset);

public:
    float LineHeight() const { return _lineHeight; }
    /// From the top of a line to its baseline.
    float Baseline() const;
    /// Added after every character.
    float Spacing() const { return _spacing; }

    /// How much bolder the letters are made, on every side.
    float Growth() const { return _growth; }
    /// The width of the outline around the bolder letters, and how far down its shadow is drawn.
    float Outline() const { return _outline; }
    float Drop() const { return _drop; }
    const Color& Ink() const { return _ink; }

    /// A box when no file has the character, which is logged once.
    const Glyph& GetGlyph(char32_t character);

    /// Makes the next glyph of the most common characters.
    bool WarmUp() override;

private:
    const FontFace* FirstFace() const;

    std::vector<std::string> _files;
    float _lineHeight = 1.25f;
    float _spacing = 0;
    float _growth = 0;
    float _outline = 0;
    float _drop = 0;
    Color _ink = {0.165f, 0.09f, 0.275f};
    std::unordered_map<char32_t, Glyph> _glyphs;
    char32_t _nextToWarmUp = U'!';
};

} // namespace Engine
