#pragma once

#include "EngineObject.h"
#include "Support/Enum.h"
#include "Support/Exception.h"

#include <functional>

namespace Engine {

enum class LogKind { Error, Assertion, Warning, Log, Exception };
ENUM_NAMES(LogKind, Error, Assertion, Warning, Log, Exception)

/// What the engine and its users report. Calls may come from any thread; listeners hear of them on the main thread, of
/// other threads' entries at the start of the next frame.
class Log {
public:
    using Listener = std::function<void(const std::string& text, const std::string& stackTrace, LogKind kind)>;

    /// An entry ends with the object that it is about: "[Offer/Buy BuyButton]".
    static void Message(const std::string& text, const EngineObject* about = nullptr);
    static void Warning(const std::string& text, const EngineObject* about = nullptr);
    static void Error(const std::string& text, const EngineObject* about = nullptr);
    /// The text begins with the failure's bare class name. It is about the object whose code runs.
    static void Exception(const std::exception_ptr& failure);

    /// Returns a token that takes the listener out again. What a listener logs itself reaches no listener.
    static int AddListener(Listener listener);
    static void RemoveListener(int token);

    /// Less important entries stay away from the console.
    static void SetConsoleLevel(LogKind least);

    /// Tells the listeners of what other threads logged.
    static void DeliverPending();
};

/// A line for each caller.
std::string TraceText(const Support::StackTrace& trace);

/// Says whose code runs until the end of the block, so that a failure can name it.
class OwnerScope {
public:
    /// Null leaves it to the owner outside.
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

/// Calls a function of the client's. What escapes it is logged, and the frame goes on.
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
