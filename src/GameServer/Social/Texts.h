#pragma once

#include "Support/LanguageHelper.h"
#include "Support/Text.h"

namespace GameServer {

using namespace Support;

/// Whether the text is empty when a client shows it.
inline bool IsBlank(const std::string& text)
{
    return LanguageHelper::CleanUpInput(text, false).empty();
}

/// Whether a player's text has no line breaks or other control characters.
inline bool IsOneLine(const std::string& text)
{
    return Printable(text) == text;
}

/// Also checks the length, in UTF-16 units as the client counts.
inline bool IsOneLine(const std::string& text, int maxLength)
{
    return Utf16Length(text) <= maxLength && IsOneLine(text);
}

} // namespace GameServer
