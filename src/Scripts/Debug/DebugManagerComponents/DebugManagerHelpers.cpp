/*
 * Writes info, warning and error samples with and without an object's id, then exceptions in
 * several forms, and flushes the event tracker last.
 */
#include "DebugManagerHelpers.h"

#include "Support/QorLog.h"
#include "Support/Tracking/CrashReporting.h"
#include "Support/Tracking/LogEventTracker.h"

namespace Client {

using Support::QorLog;

void DebugManagerHelpers::DebugQorLogging(const Engine::EngineObject& context)
{
    const int id = context.Id();
    QorLog::Info("Info");
    QorLog::Info("Info", id);
    QorLog::Warn("Warn");
    QorLog::Warn("Warn", id);
    QorLog::Error("Error");
    QorLog::Error("Error", id);
    // The exceptions are made without being thrown, so the method runs through to the flush.
    const auto exception = std::make_exception_ptr(DebugException("Exception"));
    QorLog::Exception(exception);
    QorLog::Exception("Caught exception", exception);
    QorLog::Exception(exception, id);
    QorLog::Exception(std::make_exception_ptr(DebugException("Nested exception", exception)));
    LogEventTracker::Flush();
}

} // namespace Client
