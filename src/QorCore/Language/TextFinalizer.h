#pragma once

#include <string>

namespace QorCore {

/// Prepares texts of mixed scripts for the text renderer, which places character after character in one direction.
class TextFinalizer {
public:
    /// Shapes Arabic letters and puts each line into the order in which it is drawn: from the left, or from the right
    /// while the language of the game is written so.
    ///
    /// Known gap: what stands among letters of the other direction is reversed with its markup. That shows only in
    /// Arabic, which players can't choose yet.
    static std::string FinalizeText(std::string text);
};

} // namespace QorCore
