/*
 * Prints log entries to stderr and passes them to listeners. Each logging method builds an Entry
 * for Write, which prints on the calling thread. On the main thread Write goes straight on to
 * Tell; an entry of another thread waits in Pending, under the lock, until DeliverPending tells
 * it. The console level filters printing only, so listeners also get what wasn't printed.
 */
#include "Event.h"
#include "SceneObject.h"

#include <cstdio>
#include <dlfcn.h>
#include <filesystem>
#include <mutex>
#include <thread>

namespace Engine {

namespace {

struct Entry {
    std::string Text;
    std::string StackTrace;
    LogKind Kind;
};

struct Listeners {
    std::mutex Lock;
    std::vector<Entry> Pending;
    Event<const std::string&, const std::string&, LogKind> Told;
    bool IsTelling = false;
};

Listeners& GetListeners()
{
    static Listeners listeners;
    return listeners;
}

const std::thread::id mainThread = std::this_thread::get_id();
LogKind consoleLevel = LogKind::Log;

// The enum isn't ordered by severity, since Error comes first, so levels are compared by this
// rank. With the level at Warning (1), a Log entry (0) isn't printed, while Error (2) and
// Exception (3) are.
int Importance(LogKind kind)
{
    switch (kind) {
    case LogKind::Log:
        return 0;
    case LogKind::Warning:
        return 1;
    case LogKind::Error:
    case LogKind::Assertion:
        return 2;
    case LogKind::Exception:
        return 3;
    }
    return 3;
}

std::string TraceOf(const std::exception_ptr& failure)
{
    try {
        std::rethrow_exception(failure);
    } catch (const Support::Exception& exception) {
        return TraceText(exception.Trace());
    } catch (...) {
        return "";
    }
}

void Tell(const Entry& entry)
{
    Listeners& listeners = GetListeners();
    // An entry that a listener writes comes back here through Write; without the flag it would
    // call the listeners again from within themselves.
    if (listeners.IsTelling)
        return;
    listeners.IsTelling = true;
    listeners.Told.Fire(entry.Text, entry.StackTrace, entry.Kind);
    listeners.IsTelling = false;
}

void Write(Entry entry, const EngineObject* about)
{
    // The path is taken now, as text, because a pending entry outlives this call and the object
    // may be gone by delivery.
    const std::string subject = about ? PathOf(*about) : "";
    if (entry.Text.find(subject) == std::string::npos)
        entry.Text += " [" + subject + "]";
    if (Importance(entry.Kind) >= Importance(consoleLevel))
        std::fprintf(stderr, "%s\n", entry.Text.c_str());
    if (std::this_thread::get_id() == mainThread) {
        Tell(entry);
        return;
    }
    std::lock_guard guard(GetListeners().Lock);
    GetListeners().Pending.push_back(std::move(entry));
}

} // namespace

constinit thread_local const EngineObject* OwnerScope::_current = nullptr;

std::string TraceText(const Support::StackTrace& trace)
{
    std::string text;
    for (const void* address : trace) {
        // Zeroed, so that an address which dladdr can't place reads "unknown", with the whole
        // address as its offset. Without a symbol the offset counts from the start of the file in
        // memory.
        Dl_info place {};
        dladdr(address, &place);
        // Only the file's name: reports leave the machine, and folders may contain the user's name.
        const std::string file = std::filesystem::path(place.dli_fname ? place.dli_fname : "unknown").filename();
        const auto* start = static_cast<const char*>(place.dli_sname ? place.dli_saddr : place.dli_fbase);
        text += "  at " + (place.dli_sname ? place.dli_sname : file) + "+"
            + std::to_string(static_cast<const char*>(address) - start) + "\n";
    }
    return text;
}

void Log::Message(const std::string& text, const EngineObject* about)
{
    Write({text, "", LogKind::Log}, about);
}

void Log::Warning(const std::string& text, const EngineObject* about)
{
    Write({text, "", LogKind::Warning}, about);
}

void Log::Error(const std::string& text, const EngineObject* about)
{
    Write({text, TraceText(Support::CaptureStackTrace()), LogKind::Error}, about);
}

void Log::Exception(const std::exception_ptr& failure)
{
    // Guarded's scope still stands while its catch block runs, so Current gives the owner that was
    // passed to it.
    Write({Support::FailureText(failure), TraceOf(failure), LogKind::Exception}, OwnerScope::Current());
}

int Log::AddListener(Listener listener)
{
    return GetListeners().Told.Subscribe(std::move(listener));
}

void Log::RemoveListener(int token)
{
    GetListeners().Told.Unsubscribe(token);
}

void Log::SetConsoleLevel(LogKind least)
{
    consoleLevel = least;
}

void Log::DeliverPending()
{
    std::vector<Entry> pending;
    {
        // Swapped out under the lock but told outside it, so other threads can go on writing while
        // listeners run.
        std::lock_guard guard(GetListeners().Lock);
        pending.swap(GetListeners().Pending);
    }
    for (const Entry& entry : pending)
        Tell(entry);
}

} // namespace Engine
