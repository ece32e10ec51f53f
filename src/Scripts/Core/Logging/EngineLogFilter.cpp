/*
 * Matches texts of the engine's log against three static sets of patterns, which decide whether a
 * report is dropped, lowered to information or put into a group of its own.
 */
#include "Core/Logging/EngineLogFilter.h"

#include "Support/Text.h"

#include <algorithm>

namespace Client {

static bool ContainsAny(const std::string& text, const EngineLogFilter::Patterns& patterns)
{
    const std::string lowerText = Support::ToLowerAscii(text);
    return std::any_of(patterns.begin(), patterns.end(), [&](const std::string& pattern) {
        // Both sides are lowered, so "TimeOut" matches "Request timeout". An empty pattern would
        // match every text.
        return lowerText.find(Support::ToLowerAscii(pattern)) != std::string::npos;
    });
}

bool EngineLogFilter::IsFiltered(const std::string& message, const std::string& stackTrace)
{
    return message.empty() || ContainsAny(message, FilterPatterns) || ContainsAny(stackTrace, FilterPatterns);
}

bool EngineLogFilter::ShouldDowngradeToInfo(const std::string& message)
{
    return ContainsAny(message, DowngradeToInfoPatterns);
}

std::optional<std::string> EngineLogFilter::MaybeCustomCrashReportGroup(const std::string& message)
{
    for (const auto& [group, patterns] : CrashReportGrouping) {
        // The first matching group wins, so the order of the groups matters when patterns overlap.
        if (ContainsAny(message, patterns))
            return group;
    }
    return std::nullopt;
}

} // namespace Client
