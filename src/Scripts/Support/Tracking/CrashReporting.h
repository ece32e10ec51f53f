#pragma once

#include "Support/QorLog.h"

namespace Client {

using Support::Exception;

/// What an error without an exception is reported as.
DEFINE_EXCEPTION(QorError, Exception);
/// A failure on purpose, to see what becomes of it.
DEFINE_EXCEPTION(DebugException, Exception);

/// Tells the developers of failures, with what came before them.
class CrashReporting {
public:
    /// From now on drops reports that aren't worth one, and groups the others by where they come from.
    static void CrashReporterRuntimeConfiguration();

    /// Whom the following reports are about.
    static void SetUserId(const std::string& id);
    static void SetCountry(const std::string& country);
    /// Goes with every report from now on.
    static void SetCustomMetadata(const std::string& key, const std::string& value);
    static void LeaveBreadcrumb(const std::string& name, const std::string& message);

    /// Reports with the same hash count as the same fault.
    static void LogError(const Support::QorLogEntry& entry, const std::string& exHash);
    static void LogException(const Support::QorLogEntry& entry, const std::string& exHash);

    // For whoever tests the reports.

    /// Reports a failure and ends the game as if it had crashed.
    static void Crash(const std::string& reason);
    static void CrashNative();
    static void CrashInBackground();
};

} // namespace Client
