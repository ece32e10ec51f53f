#pragma once

#include "Support/Text.h"

namespace GameServer {

using namespace Support;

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
