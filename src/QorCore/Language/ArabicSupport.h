#pragma once

#include <string_view>

namespace QorCore {

/// Gives Arabic letters the shape that their neighbours ask for, since the text renderer draws character by character.
class ArabicSupport {
public:
    /// A character may carry a mark of its own above its code. It stays with it.
    static constexpr int CodeBits = 21;
    static constexpr char32_t CodeOf(char32_t character) { return character & ((1 << CodeBits) - 1); }

    /// A line in its logical order. Marks above and below the letters are left out. The result holds until the next
    /// call.
    static std::u32string_view Fix(std::u32string_view line);
};

} // namespace QorCore
