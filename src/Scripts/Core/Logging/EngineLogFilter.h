#pragma once

#include "Support/IndexedDictionary.h"

namespace Client {

/// Drops and regroups known reports of the engine. A text matches a pattern that it contains, ignoring case.
class EngineLogFilter {
public:
    using Patterns = Support::List<std::string>;

    /// Dropped.
    inline static Patterns FilterPatterns;
    /// Logged as information only.
    inline static Patterns DowngradeToInfoPatterns;
    /// Patterns by group: reports of one fault that come from many places.
    inline static Support::IndexedDictionary<std::string, Patterns> CrashReportGrouping;

    static bool IsFiltered(const std::string& message, const std::string& stackTrace);
    static bool ShouldDowngradeToInfo(const std::string& message);
    static std::optional<std::string> MaybeCustomCrashReportGroup(const std::string& message);
};

} // namespace Client
