#pragma once

#include <string>
#include <string_view>

namespace Support {

/// Cleans the text that players type: names, alliance texts, chat. The strict form is for names; the loose one leaves
/// bold, colour and italic markup in place.
class LanguageHelper {
public:
    /// Without formatting tags and unsupported characters, trimmed.
    static std::string CleanUpInput(std::string_view text, bool strict);

    /// In a line with tags, removes everything from the first tag to the last ">".
    static std::string RemoveFormattingTags(std::string_view text, bool strict);

    /// Characters beyond Latin, Greek, Cyrillic and their signs become spaces; strict leaves one space of a run.
    static std::string RemoveUnsupportedCharacters(std::string_view text, bool strict);

    /// For places that have one line: breaks become spaces.
    static std::string JoinLines(std::string text);

    /// Leaves one space between words and none at the ends.
    static std::string RemoveMultipleSpaces(std::string_view text);

    /// Whether a UTF-16 unit shows nothing by itself. A line feed does not count.
    static bool IsInvisibleCharacter(char16_t unit);
};

} // namespace Support
