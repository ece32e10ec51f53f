#pragma once

#include "Support/QorLog.h"

namespace Client {

using Support::Exception;

/// Stands for logged errors without an exception.
DEFINE_EXCEPTION(QorError, Exception);
/// A deliberate failure, to test the reports.
DEFINE_EXCEPTION(DebugException, Exception);

/// Reports failures and the events before them to the crash-reporting service.
class CrashReporting {
public:
    /// Installs a filter that drops known reports and groups the others by their stack.
    static void CrashReporterRuntimeConfiguration();

    /// The player of the following reports.
    static void SetUserId(const std::string& id);
    static void SetCountry(const std::string& country);
    /// Goes with every report from now on.
    static void SetCustomMetadata(const std::string& key, const std::string& value);
    static void LeaveBreadcrumb(const std::string& name, const std::string& message);

    /// Reports with the same hash count as the same fault.
    static void LogError(const Support::QorLogEntry& entry, const std::string& exHash);
    static void LogException(const Support::QorLogEntry& entry, const std::string& exHash);

    // For tests of the reports.

    /// Reports a failure and ends the game as if it had crashed.
    static void Crash(const std::string& reason);
    static void CrashNative();
    static void CrashInBackground();
};

} // namespace Client
