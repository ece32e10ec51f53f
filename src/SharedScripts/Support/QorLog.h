#pragma once

#include "Support/Enum.h"
#include "Support/Exception.h"

#include <functional>
#include <optional>
#include <source_location>
#include <string>

namespace Support {

/// The numbers do not follow severity.
DEFINE_ENUM(QorLogLevel, Debug = 0, Warning = 1, Info = 2, Error = 3, Exception = 4);

struct QorLogEntry {
    QorLogLevel Level = QorLogLevel::Info;
    std::string Message;
    /// The caller's folder in the project, or none.
    std::optional<std::string> Group;
    /// The id of the scene object that the entry is about, or 0.
    int ContextId = 0;
    std::exception_ptr Exception;
    std::optional<std::string> SourceFile;
    int LineNumber = 0;
    /// Groups reports of the same fault; only errors and exceptions have one.
    std::optional<std::string> ExHash;

    /// "file:line"
    std::string Location() const;
};

/// The logger of the whole system. Calls may come from any thread and never fail; handlers run on the thread that logs
/// and are added and removed by the main thread.
class QorLog {
public:
    using Where = std::source_location;
    using LogReceivedCallback = std::function<void(const QorLogEntry&)>;

    static void Info(const std::string& message, int contextId = 0, Where where = Where::current());
    static void Warn(const std::string& message, int contextId = 0, Where where = Where::current());
    static void Error(const std::string& message, int contextId = 0, Where where = Where::current());
    static void Exception(std::exception_ptr exception, int contextId = 0, Where where = Where::current());
    static void Exception(const std::string& message, std::exception_ptr exception, Where where = Where::current());

    /// Returns a token for removing the handler.
    static int AddHandler(LogReceivedCallback handler);
    static void RemoveHandler(int token);

    /// Whether entries also go to the console, as they do at the start.
    static void SetLogToConsole(bool on);

    /// Replaces the standard error stream as the console.
    static void SetConsole(LogReceivedCallback console);
};

/// Fills group, file and line from a caller's source path.
void FillCallerInfo(std::string path, QorLogEntry& entry);

} // namespace Support
