#pragma once

#include <string>

namespace QorCore {

/// Prepares texts of mixed scripts for the text renderer, which places character after character in one direction.
class TextFinalizer {
public:
    /// Shapes Arabic letters and puts each line into the order in which it is drawn: from the left, or from the right
    /// while the language of the game is written so. Markup stays with its characters.
    static std::string FinalizeText(std::string text);
};

} // namespace QorCore
