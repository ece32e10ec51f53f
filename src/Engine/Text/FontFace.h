#pragma once

#include "DistanceField.h"
#include "Engine/Core/FileBytes.h"

#include <memory>
#include <string>
#include <unordered_map>

namespace Engine {

/// One font file. Lengths are fractions of the font size.
class FontFace {
public:
    /// Throws when the bytes are no outline font.
    explicit FontFace(FileBytes bytes);
    ~FontFace();

    float Ascent() const { return _ascent; }
    float Descent() const { return _descent; }

    /// The index of the character's glyph; 0 when it has none.
    int IndexOf(char32_t character) const;
    float AdvanceOf(int glyph) const;
    Shape OutlineOf(int glyph) const;
    /// The change of the left character's advance before the right one.
    float Kerning(char32_t left, char32_t right) const;

private:
    struct Libraries;

    FileBytes _bytes;
    std::unique_ptr<Libraries> _libraries;
    float _ascent = 1;
    float _descent = 0.25f;
    mutable std::unordered_map<uint64_t, float> _kernings;
};

} // namespace Engine
