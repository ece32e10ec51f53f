/*
 * Turns each log call into an entry and passes it to the registered handlers, then to the console.
 * Errors and exceptions first get a hash of their stack frames. The handlers and the console
 * callback share one lock, which is held only while they are copied or changed, not while they
 * run. Everything happens on the calling thread, so a slow handler delays the code that logs.
 */
#include "Support/QorLog.h"

#include "Support/Digest.h"
#include "Support/Text.h"

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <dlfcn.h>
#include <memory>
#include <mutex>

namespace Support {

namespace {

struct Handlers {
    std::mutex Lock;
    int LastToken = 0;
    // Handlers in the order of their adding, which is also the order of calling. Shared pointers
    // let Log copy the list cheaply and keep a handler alive while it runs, even if it is removed
    // meanwhile.
    std::vector<std::pair<int, std::shared_ptr<const QorLog::LogReceivedCallback>>> List;
    // Null means the standard error stream.
    std::shared_ptr<const QorLog::LogReceivedCallback> Console;
};

Handlers& GetHandlers()
{
    // Built on first use, so code that logs during static initialization finds it ready.
    static Handlers handlers;
    return handlers;
}

// Atomic because Log reads it outside the lock.
std::atomic<bool> logToConsole = true;

/// Code addresses differ between runs, so a frame is named by its offset in its module.
void AppendFrames(std::string& text, const StackTrace& trace)
{
    for (const void* address : trace) {
        Dl_info module {};
        dladdr(address, &module);
        text += std::to_string(static_cast<const char*>(address) - static_cast<const char*>(module.dli_fbase)) + ";";
    }
}

// Rethrowing is the only way to look into an exception_ptr. The result points into the exception
// that the failure keeps alive, so it must not outlive the failure. Null for no failure or for one
// of a foreign type.
const Exception* AsException(const std::exception_ptr& failure)
{
    try {
        if (failure)
            std::rethrow_exception(failure);
    } catch (const Exception& exception) {
        return &exception;
    } catch (...) {
    }
    return nullptr;
}

// Hashes code positions and no message text, so reports that differ only in their wording fall
// into one group. The order is the caller, the inner exception, then the outer one; changing it
// changes every hash that includes an exception's frames.
std::string GroupingHash(const StackTrace& caller, const std::exception_ptr& failure)
{
    std::string text;
    AppendFrames(text, caller);
    if (const Exception* exception = AsException(failure)) {
        if (const Exception* inner = AsException(exception->Inner()))
            AppendFrames(text, inner->Trace());
        AppendFrames(text, exception->Trace());
    }
    return ToHex(MD5Core::GetHash(text));
}

void WriteToStandardError(const QorLogEntry& entry)
{
    // The failure's text takes the place of the message here; handlers get both in the entry.
    const std::string text = entry.Exception ? FailureText(entry.Exception) : entry.Message;
    // The text may come from outside.
    std::fprintf(
        stderr, "%s: %s (%s)\n", ToText(entry.Level).c_str(), Printable(text).c_str(), entry.Location().c_str());
}

// Keeps a throwing handler from stopping the others or reaching the code that logs. The failure
// goes straight to standard error, since logging it would call the same handler again.
void Call(const QorLog::LogReceivedCallback& handler, const QorLogEntry& entry)
{
    try {
        handler(entry);
    } catch (...) {
        std::fprintf(stderr, "A log handler failed: %s\n", FailureText(std::current_exception()).c_str());
    }
}

void Log(QorLogEntry entry, const std::source_location& where)
{
    entry.LineNumber = int(where.line());
    FillCallerInfo(where.file_name(), entry);

    std::vector<std::shared_ptr<const QorLog::LogReceivedCallback>> handlers;
    std::shared_ptr<const QorLog::LogReceivedCallback> console;
    {
        // The lock is released before any handler runs, because a handler may itself log, or add
        // or remove handlers, and the mutex can't be locked twice by one thread.
        std::lock_guard guard(GetHandlers().Lock);
        for (const auto& [token, handler] : GetHandlers().List)
            handlers.push_back(handler);
        console = GetHandlers().Console;
    }
    for (const auto& handler : handlers)
        Call(*handler, entry);
    if (logToConsole && console)
        Call(*console, entry);
    else if (logToConsole)
        WriteToStandardError(entry);
}

} // namespace

std::string QorLogEntry::Location() const
{
    return SourceFile.value_or("") + ":" + std::to_string(LineNumber);
}

void QorLog::Info(const std::string& message, int contextId, Where where)
{
    Log({.Level = QorLogLevel::Info, .Message = message, .ContextId = contextId}, where);
}

void QorLog::Warn(const std::string& message, int contextId, Where where)
{
    Log({.Level = QorLogLevel::Warning, .Message = message, .ContextId = contextId}, where);
}

void QorLog::Error(const std::string& message, int contextId, Where where)
{
    const std::string hash = GroupingHash(CaptureStackTrace(), nullptr);
    Log({.Level = QorLogLevel::Error, .Message = message, .ContextId = contextId, .ExHash = hash}, where);
}

void QorLog::Exception(std::exception_ptr exception, int contextId, Where where)
{
    const std::string hash = GroupingHash(CaptureStackTrace(), exception);
    Log({.Level = QorLogLevel::Exception, .ContextId = contextId, .Exception = exception, .ExHash = hash}, where);
}

void QorLog::Exception(const std::string& message, std::exception_ptr exception, Where where)
{
    const std::string hash = GroupingHash(CaptureStackTrace(), exception);
    Log({.Level = QorLogLevel::Exception, .Message = message, .Exception = exception, .ExHash = hash}, where);
}

int QorLog::AddHandler(LogReceivedCallback handler)
{
    std::lock_guard guard(GetHandlers().Lock);
    // Tokens begin at 1 and are not reused after a removal.
    GetHandlers().List.emplace_back(
        ++GetHandlers().LastToken, std::make_shared<const LogReceivedCallback>(std::move(handler)));
    return GetHandlers().LastToken;
}

void QorLog::RemoveHandler(int token)
{
    // An unknown token removes nothing. A call to Log that has already copied the list may still
    // call the handler after this returns.
    std::lock_guard guard(GetHandlers().Lock);
    std::erase_if(GetHandlers().List, [token](const auto& entry) { return entry.first == token; });
}

void QorLog::SetLogToConsole(bool on)
{
    logToConsole = on;
}

void QorLog::SetConsole(LogReceivedCallback console)
{
    std::lock_guard guard(GetHandlers().Lock);
    // An empty callback brings standard error back.
    GetHandlers().Console = console ? std::make_shared<const LogReceivedCallback>(std::move(console)) : nullptr;
}

// C:\Game\Assets\Scripts\Battle\Unit.cs gives the file Unit.cs and the group Scripts/Battle. A
// path without a folder leaves the entry as it was.
void FillCallerInfo(std::string path, QorLogEntry& entry)
{
    std::replace(path.begin(), path.end(), '\\', '/');
    const size_t nameStart = path.rfind('/');
    if (nameStart == std::string::npos || nameStart == 0)
        return;
    entry.SourceFile = path.substr(nameStart + 1);

    static constexpr std::string_view Root = "/assets/";
    // Lowercasing ASCII keeps the length, so the position found also holds in the original path,
    // whose case the group retains.
    const size_t root = ToLowerAscii(path).rfind(Root);
    if (root == std::string::npos || root == 0)
        return;
    const size_t groupStart = root + Root.size();
    // False for a file directly in the root folder, where the group would start behind the last
    // slash; such a file gets no group.
    if (groupStart < nameStart)
        entry.Group = path.substr(groupStart, nameStart - groupStart);
}

} // namespace Support
