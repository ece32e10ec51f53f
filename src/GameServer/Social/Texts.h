#pragma once

#include "Support/LanguageHelper.h"
#include "Support/Text.h"

namespace GameServer {

using namespace Support;

/// Whether nothing is left of a text when a client shows it.
inline bool IsBlank(const std::string& text)
{
    return LanguageHelper::CleanUpInput(text, false).empty();
}

/// Whether others can show what a player wrote, which has one line for them.
inline bool IsOneLine(const std::string& text)
{
    return Printable(text) == text;
}

/// The same with a limit, in the units in which the client counts.
inline bool IsOneLine(const std::string& text, int maxLength)
{
    return Utf16Length(text) <= maxLength && IsOneLine(text);
}

} // namespace GameServer
