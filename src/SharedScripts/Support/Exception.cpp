/*
 * Records the call stack when an exception is made and turns failures into readable text. The
 * constructor captures the trace, what() joins type name and message on first use, and FailureText
 * follows the chain of inner exceptions.
 */
#include "Support/Exception.h"

#include <mutex>
#include <unwind.h>

namespace Support {

namespace {

constexpr size_t MaxFrames = 32;

struct Frames {
    const void* Addresses[MaxFrames];
    size_t Count = 0;
    size_t Skip = 0;
};

_Unwind_Reason_Code VisitFrame(_Unwind_Context* context, void* argument)
{
    auto& frames = *static_cast<Frames*>(argument);
    if (frames.Skip > 0) {
        --frames.Skip;
        return _URC_NO_REASON;
    }
    // Any code but _URC_NO_REASON stops the walk, so deeper frames are dropped once the array is
    // full.
    if (frames.Count == MaxFrames)
        return _URC_END_OF_STACK;
    frames.Addresses[frames.Count++] = reinterpret_cast<const void*>(_Unwind_GetIP(context));
    return _URC_NO_REASON;
}

} // namespace

// Must stay a real call: the skip count below assumes a frame of its own, and inlining would cost
// the trace a useful caller.
__attribute__((noinline)) StackTrace CaptureStackTrace()
{
    Frames frames;
    frames.Skip = 2;
    _Unwind_Backtrace(VisitFrame, &frames);
    // Braces would make a list of the two pointers.
    return StackTrace(frames.Addresses, frames.Addresses + frames.Count);
}

Exception::Exception(std::string message, std::exception_ptr inner)
    : _message(std::move(message)), _inner(std::move(inner)), _trace(CaptureStackTrace())
{
}

const char* Exception::what() const noexcept
{
    // Threads may share an exception, as when one writes the log of all.
    static std::mutex lock;
    // The text is stored in the object so that the returned pointer outlives the call. Building it
    // can throw, which must not leave a noexcept function, so the bare message serves instead.
    try {
        const std::scoped_lock guard(lock);
        if (_text.empty())
            _text = std::string(TypeName()) + ": " + _message;
        return _text.c_str();
    } catch (...) {
        return _message.c_str();
    }
}

std::string FailureText(const std::exception_ptr& failure)
{
    // Rethrowing a null pointer is undefined, so this test has to come first.
    if (!failure)
        return "";
    try {
        std::rethrow_exception(failure);
    } catch (const Exception& exception) {
        std::string text = exception.what();
        // Recursion appends the whole chain, as in "A: x ---> B: y".
        if (exception.Inner())
            text += " ---> " + FailureText(exception.Inner());
        return text;
    } catch (const std::exception& exception) {
        return std::string("Exception: ") + exception.what();
    } catch (...) {
        return "Exception: unknown";
    }
}

GameLogicExceptionWithCode::GameLogicExceptionWithCode(std::string message, std::string errorCode)
    : GameLogicException(std::move(message)), ErrorCode(std::move(errorCode))
{
}

// The message names the last valid index, so a count of 0 reads "0 to -1".
void ThrowIndexOutOfRange(long long index, long long count)
{
    throw IndexOutOfRangeException(
        "Index " + std::to_string(index) + " is outside of 0 to " + std::to_string(count - 1));
}

void ThrowNullReference()
{
    throw NullReferenceException("An empty reference was used");
}

} // namespace Support
