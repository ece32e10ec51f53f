#pragma once

#include "Support/IndexedDictionary.h"

namespace Client {

/// Keeps what the engine reports over and over from hiding what matters. A text matches a pattern that it contains,
/// whatever the case.
class EngineLogFilter {
public:
    using Patterns = Support::List<std::string>;

    /// Not worth an entry.
    inline static Patterns FilterPatterns;
    /// Not as bad as the engine says.
    inline static Patterns DowngradeToInfoPatterns;
    /// By group: failures that are one fault although they come from many places.
    inline static Support::IndexedDictionary<std::string, Patterns> CrashReportGrouping;

    static bool IsFiltered(const std::string& message, const std::string& stackTrace);
    static bool ShouldDowngradeToInfo(const std::string& message);
    static std::optional<std::string> MaybeCustomCrashReportGroup(const std::string& message);
};

} // namespace Client
