#pragma once

#include "EngineObject.h"
#include "Support/Enum.h"
#include "Support/Exception.h"

#include <functional>

namespace Engine {

DEFINE_ENUM(LogKind, Error, Assertion, Warning, Log, Exception);

/// The log of the engine and its users. Any thread may write. Listeners are called on the main thread, for other
/// threads' entries at the start of the next frame.
class Log {
public:
    using Listener = std::function<void(const std::string& text, const std::string& stackTrace, LogKind kind)>;

    /// An entry ends with the object that it is about: "[Offer/Buy BuyButton]".
    static void Message(const std::string& text, const EngineObject* about = nullptr);
    static void Warning(const std::string& text, const EngineObject* about = nullptr);
    static void Error(const std::string& text, const EngineObject* about = nullptr);
    /// The text begins with the failure's bare class name. The entry names the object whose code is running.
    static void Exception(const std::exception_ptr& failure);

    /// Returns a token for RemoveListener. Entries that a listener writes don't reach any listener.
    static int AddListener(Listener listener);
    static void RemoveListener(int token);

    /// Entries below this level are not printed to the console.
    static void SetConsoleLevel(LogKind least);

    /// Passes other threads' entries to the listeners.
    static void DeliverPending();
};

/// A line for each caller.
std::string TraceText(const Support::StackTrace& trace);

/// Names the object whose code runs until the end of the block, for messages about failures.
class OwnerScope {
public:
    /// Null keeps the outer owner.
    explicit OwnerScope(const EngineObject* owner) : _outer(_current)
    {
        if (owner)
            _current = owner;
    }
    ~OwnerScope() { _current = _outer; }
    OwnerScope(const OwnerScope&) = delete;
    OwnerScope& operator=(const OwnerScope&) = delete;

    static const EngineObject* Current() { return _current; }

private:
    static constinit thread_local const EngineObject* _current;

    const EngineObject* _outer;
};

/// Calls client code. An exception that escapes it is logged, and the frame goes on.
template <typename Function> void Guarded(const EngineObject* owner, Function&& function)
{
    const OwnerScope scope(owner);
    try {
        function();
    } catch (...) {
        Log::Exception(std::current_exception());
    }
}

} // namespace Engine
