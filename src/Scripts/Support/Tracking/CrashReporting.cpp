/*
 * Passes failures to the crash-reporting service and decides how they are grouped and which are
 * kept. Logged errors and exceptions go through Report with a hash chosen by the caller, while the
 * hook set by CrashReporterRuntimeConfiguration derives the group itself from the failure's
 * message or stack. The user, the metadata and the breadcrumbs are handed to the same service
 * separately.
 */
#include "Support/Tracking/CrashReporting.h"

#include "Core/Conductor.h"
#include "Core/Logging/CrashDetection.h"
#include "Core/Logging/EngineLogFilter.h"
#include "Engine/Core/World.h"
#include "Engine/Services/Services.h"
#include "QorCore/Tools/ExceptionExtension.h"
#include "Support/Digest.h"
#include "Support/Text.h"

namespace Client {

using Engine::World;
using Support::QorLogEntry;

namespace {

// Collects the values set so far, because SetCustomMetadata hands over the whole set each time and
// not just the new value.
struct CustomMetadata {
    Support::IndexedDictionary<std::string, std::string> Values;
};

Engine::CrashReports& Reports()
{
    return *Engine::Services::Current().CrashReports;
}

void Report(std::exception_ptr failure, const QorLogEntry& entry, const std::string& exHash)
{
    // The callback borrows entry and exHash, so it must run before this call returns. Returning
    // true keeps the report.
    Reports().Report(std::move(failure), [&](Engine::CrashReport& report) {
        report.Context = entry.Group.value_or("") + " " + entry.Location();
        report.GroupingHash = exHash;
        return true;
    });
}

/// Without offsets, which change with each build.
std::string MethodsThatLedTo(const std::exception_ptr& failure)
{
    constexpr std::string_view Beginning = "  at ";
    std::string methods;
    // Lines without the beginning, such as the message, are skipped. "  at Game::Load+0x1f" gives
    // "Game::Load"; a line without '+' is taken to its end. The names are joined without a
    // separator, as they only feed a hash.
    for (const std::string& line : Support::Split(QorCore::ToFullString(failure), '\n')) {
        if (line.starts_with(Beginning))
            methods += line.substr(Beginning.size(), line.rfind('+') - Beginning.size());
    }
    return methods;
}

} // namespace

void CrashReporting::CrashReporterRuntimeConfiguration()
{
    Reports().SetHook([](Engine::CrashReport& report) {
        report.Context = "Engine";
        // Without a failure there is no text to filter or group by, so the report is kept as it
        // is.
        if (!report.Failure) {
            Support::QorLog::Info("No error information available");
            return true;
        }
        const std::string message = Support::FailureText(report.Failure);
        const auto group = EngineLogFilter::MaybeCustomCrashReportGroup(message);
        // A group known for the message wins over the stack, so such failures stay together even
        // when they come from different places.
        report.GroupingHash = group ? *group : Support::MD5Core::GetHashString(MethodsThatLedTo(report.Failure));
        return !EngineLogFilter::IsFiltered(message, "");
    });
}

void CrashReporting::SetUserId(const std::string& id)
{
    Reports().SetUser(id);
}

void CrashReporting::SetCountry(const std::string& country)
{
    SetCustomMetadata("country", country);
}

void CrashReporting::SetCustomMetadata(const std::string& key, const std::string& value)
{
    auto& metadata = World::Current().Part<CustomMetadata>().Values;
    metadata.Set(key, value);
    Reports().SetMetadata("custom", metadata);
}

void CrashReporting::LeaveBreadcrumb(const std::string& name, const std::string& message)
{
    Reports().LeaveBreadcrumb(name + " : " + message);
}

void CrashReporting::LogError(const QorLogEntry& entry, const std::string& exHash)
{
    // The service takes exceptions, so a plain log entry is wrapped in one that is never thrown.
    const QorError error(entry.Message.empty() ? "No message" : entry.Message);
    Report(std::make_exception_ptr(error), entry, exHash);
}

void CrashReporting::LogException(const QorLogEntry& entry, const std::string& exHash)
{
    Report(entry.Exception, entry, exHash);
}

void CrashReporting::Crash(const std::string& reason)
{
    // The report has to be handed over before the application quits below.
    Reports().Report(std::make_exception_ptr(DebugException(reason)), [](Engine::CrashReport& report) {
        report.Context = "Debug";
        return true;
    });
    CrashDetection::ClientIntentionallyCrashed = true;
    Conductor::QuitApplication(reason);
}

void CrashReporting::CrashNative()
{
    LeaveBreadcrumb("CrashNative", "CrashNative called");
}

void CrashReporting::CrashInBackground()
{
    LeaveBreadcrumb("CrashInBackground", "CrashInBackground called");
}

} // namespace Client
