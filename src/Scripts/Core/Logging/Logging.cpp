/*
 * Joins two sources of log entries, QorLog and the engine's own log, and passes both to
 * LogEventTracker and to the listeners of OnQorLogProcessed. Entries of QorLog may come from other
 * threads and are moved to the main one before TrackQorLogEntry sees them; they also go to
 * CrashReporting. Engine messages pass EngineLogFilter first. Initialize registers both handlers,
 * and OnDestroy removes them again.
 */
#include "Core/Logging/Logging.h"

#include "Core/Conductor.h"
#include "Core/Logging/EngineLogFilter.h"
#include "Core/Logging/LogFormatter.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Support/Text.h"
#include "Support/Tracking/CrashReporting.h"
#include "Support/Tracking/LogEventTracker.h"

#include <thread>

namespace Client {

using Engine::LogKind;
using Support::QorLog;
using Support::QorLogEntry;
using Support::QorLogLevel;

DESCRIBE_CLASS(Logging) { }

void Logging::PostAwake()
{
    // The engine's log would repeat the same entries.
    QorLog::SetLogToConsole(false);
}

/// The stack of the code that logs, without the logger's own frames.
static std::string CallerStackTrace()
{
    const std::string trace = Engine::TraceText(Support::CaptureStackTrace());
    // The trace holds mangled names, in which a name follows its length, hence the 5 before Error.
    // The cut comes after that frame's line. If no line follows, npos + 1 wraps to 0 and the whole
    // trace is kept.
    const size_t logger = trace.find("QorLog5Error");
    return logger == trace.npos ? trace : trace.substr(trace.find('\n', logger) + 1);
}

void Logging::Initialize()
{
    Engine::Log::SetConsoleLevel(LogKind::Warning);
    _engineLogListener = Engine::Log::AddListener([this](const std::string& message, const std::string& stackTrace,
                                                      LogKind kind) { OnEngineLogMessage(message, stackTrace, kind); });
    // Shared, since other threads log, too, but only the main thread may copy a handle.
    const auto track = std::make_shared<std::function<void(const QorLogEntry&, const std::string&)>>(Engine::WhileAlive(
        this, [this](const QorLogEntry& entry, const std::string& stack) { TrackQorLogEntry(entry, stack); }));
    // The stack is captured here, on the thread that logs, because on the main thread it would
    // show the wrong code. The queued call copies the entry and the stack, since both may be gone
    // by the time it runs.
    _qorLogHandler = QorLog::AddHandler([track, mainThread = std::this_thread::get_id()](const QorLogEntry& entry) {
        // The message of an exception says where it was thrown.
        const std::string stackTrace = entry.Level == QorLogLevel::Error ? CallerStackTrace() : "";
        if (std::this_thread::get_id() == mainThread)
            (*track)(entry, stackTrace);
        else
            Engine::World::RunOnMain([track, entry, stackTrace] { (*track)(entry, stackTrace); });
    });
    QorSingletonBehavior::Initialize();
}

void Logging::OnDestroy()
{
    // Before Initialize both ids are still 0 and nothing is registered that could be removed.
    if (!IsInitialized())
        return;
    Engine::Log::RemoveListener(_engineLogListener);
    QorLog::RemoveHandler(_qorLogHandler);
    QorLog::SetLogToConsole(true);
}

void Logging::TrackQorLogEntry(const QorLogEntry& entry, const std::string& stackTrace)
{
    // Entries without any content end here, before FormatMessage would turn them into "No
    // message".
    if (Conductor::Quitting() || (entry.Message.empty() && !entry.Exception))
        return;
    const std::string message = QorLogFormatter::FormatMessage(entry);
    LogEventTracker::TrackLog(entry.Level, message, QorLogFormatter::FormatLocation(entry), entry.Group,
        QorLogFormatter::FormatContext(entry), stackTrace);
    // Exceptions and errors become reports of their own, grouped by their hash. Lower levels only
    // leave a trail for a later report.
    if (entry.Level == QorLogLevel::Exception)
        CrashReporting::LogException(entry, QorLogFormatter::FormatExHash(entry));
    else if (entry.Level == QorLogLevel::Error)
        CrashReporting::LogError(entry, QorLogFormatter::FormatExHash(entry));
    else
        CrashReporting::LeaveBreadcrumb(entry.Location(), message);
    OnQorLogProcessed.Fire(message, stackTrace, entry.Level);
}

void Logging::OnEngineLogMessage(const std::string& message, const std::string& stackTrace, LogKind kind)
{
    if (Conductor::Quitting() || EngineLogFilter::IsFiltered(message, stackTrace))
        return;
    const std::string text = Support::Trim(message);
    const bool isHarmless = kind == LogKind::Log || EngineLogFilter::ShouldDowngradeToInfo(message);
    // The downgrade is decided first, so a matching message becomes information even if the engine
    // logged it as an exception. Kinds not named here count as errors.
    const QorLogLevel level = isHarmless ? QorLogLevel::Info
        : kind == LogKind::Warning       ? QorLogLevel::Warning
        : kind == LogKind::Exception     ? QorLogLevel::Exception
                                         : QorLogLevel::Error;
    const bool isFailure = level == QorLogLevel::Error || level == QorLogLevel::Exception;
    // Foreign exceptions have no stack trace. The current one at least shows the part of the frame.
    const std::string stack
        = isFailure && stackTrace.empty() ? Engine::TraceText(Support::CaptureStackTrace()) : stackTrace;
    // The hash uses the original stackTrace, not the substitute captured above, which shows this
    // handler's frame and not the origin. Without an original stack the text is hashed.
    LogEventTracker::TrackLog(
        level, text, LogFormatter::LocationHash(text, stackTrace), "Engine", std::nullopt, isFailure ? stack : "");
    OnQorLogProcessed.Fire(text, stack, level);
}

} // namespace Client
