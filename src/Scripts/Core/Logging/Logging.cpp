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
    // The engine would bring the same entries once more.
    QorLog::SetLogToConsole(false);
}

void Logging::Initialize()
{
    Engine::Log::SetConsoleLevel(LogKind::Warning);
    _engineLogListener = Engine::Log::AddListener([this](const std::string& message, const std::string& stackTrace,
                                                      LogKind kind) { OnEngineLogMessage(message, stackTrace, kind); });
    const auto track = Engine::WhileAlive(this, [this](const QorLogEntry& entry) { TrackQorLogEntry(entry); });
    _qorLogHandler = QorLog::AddHandler([track, mainThread = std::this_thread::get_id()](const QorLogEntry& entry) {
        auto trackNow = track;
        if (std::this_thread::get_id() == mainThread)
            trackNow(entry);
        else
            Engine::World::RunOnMain([trackNow, entry]() mutable { trackNow(entry); });
    });
    QorSingletonBehavior::Initialize();
}

void Logging::OnDestroy()
{
    if (!IsInitialized())
        return;
    Engine::Log::RemoveListener(_engineLogListener);
    QorLog::RemoveHandler(_qorLogHandler);
    QorLog::SetLogToConsole(true);
}

void Logging::TrackQorLogEntry(const QorLogEntry& entry)
{
    if (Conductor::Quitting() || (entry.Message.empty() && !entry.Exception))
        return;
    const std::string message = QorLogFormatter::FormatMessage(entry);
    LogEventTracker::TrackLog(entry.Level, message, QorLogFormatter::FormatLocation(entry), entry.Group,
        QorLogFormatter::FormatContext(entry));
    if (entry.Level == QorLogLevel::Exception)
        CrashReporting::LogException(entry, QorLogFormatter::FormatExHash(entry));
    else if (entry.Level == QorLogLevel::Error)
        CrashReporting::LogError(entry, QorLogFormatter::FormatExHash(entry));
    else
        CrashReporting::LeaveBreadcrumb(entry.Location(), message);
    OnQorLogProcessed.Fire(message, "", entry.Level);
}

void Logging::OnEngineLogMessage(const std::string& message, const std::string& stackTrace, LogKind kind)
{
    if (Conductor::Quitting() || EngineLogFilter::IsFiltered(message, stackTrace))
        return;
    const std::string text = Support::Trim(message);
    const bool isHarmless = kind == LogKind::Log || EngineLogFilter::ShouldDowngradeToInfo(message);
    const QorLogLevel level = isHarmless ? QorLogLevel::Info
        : kind == LogKind::Warning       ? QorLogLevel::Warning
        : kind == LogKind::Exception     ? QorLogLevel::Exception
                                         : QorLogLevel::Error;
    const bool isFailure = level == QorLogLevel::Error || level == QorLogLevel::Exception;
    // What was no exception of ours knows no stack. Then at least the part of the frame can be seen.
    const std::string stack
        = isFailure && stackTrace.empty() ? Engine::TraceText(Support::CaptureStackTrace()) : stackTrace;
    LogEventTracker::TrackLog(
        level, text, LogFormatter::LocationHash(text, stackTrace), "Engine", std::nullopt, isFailure ? stack : "");
    OnQorLogProcessed.Fire(text, stack, level);
}

} // namespace Client
