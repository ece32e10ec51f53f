#pragma once

#include "Engine/Core/Asset.h"
#include "Engine/Math/Color.h"
#include "GlyphStore.h"

#include <unordered_map>

namespace Engine {

/// How texts are written: font files, of which the first that has a character draws it, and how the letters are
/// dressed. Lengths are fractions of the font size.
class Font final : public DataAsset {
    DESCRIBED_CLASS(Font, DataAsset);

public:
    float LineHeight() const { return _lineHeight; }
    /// From the top of a line to where its letters stand.
    float Baseline() const;
    /// Added after every character.
    float Spacing() const { return _spacing; }

    /// How much the letters are grown on every side.
    float Growth() const { return _growth; }
    /// The outline around the grown letters, and how much lower the same shape is drawn once more.
    float Outline() const { return _outline; }
    float Drop() const { return _drop; }
    const Color& Ink() const { return _ink; }

    /// A box when no file has the character, with a warning at the first time.
    const Glyph& GetGlyph(char32_t character);

    /// Makes the next glyph of those that most texts need.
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
