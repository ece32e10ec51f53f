#pragma once

#include "Support/LanguageType.h"

namespace Support {

/// What the rules need from the program that runs them. The client replaces both: the clock when it starts, the
/// language whenever the player changes it.
class RulesHost {
public:
    /// The machine's own clock, for a server or a test: whole seconds since the start of the year 2000, UTC.
    static int64_t MachineTimeSeconds();

    /// The game server's time in whole seconds.
    inline static int64_t (*ServerTimeSeconds)() = MachineTimeSeconds;

    inline static LanguageType CurrentLanguage = LanguageType::English;
};

} // namespace Support
