#pragma once

#include <exception>
#include <string>
#include <string_view>
#include <vector>

namespace Support {

/// The return addresses of a thread's callers, innermost first.
using StackTrace = std::vector<const void*>;

/// The callers of this function's caller.
StackTrace CaptureStackTrace();

/// The root of every failure in the system. Its text is the bare type name, a colon and the message.
class Exception : public std::exception {
public:
    explicit Exception(std::string message, std::exception_ptr inner = nullptr);

    virtual std::string_view TypeName() const { return "Exception"; }
    const std::string& Message() const { return _message; }

    /// The failure that caused this one, or none.
    const std::exception_ptr& Inner() const { return _inner; }

    const StackTrace& Trace() const { return _trace; }
    const char* what() const noexcept override;

private:
    std::string _message;
    std::exception_ptr _inner;
    StackTrace _trace;
    mutable std::string _text;
};

/// The text of any failure, with its causes: "TypeName: message ---> TypeName: message".
std::string FailureText(const std::exception_ptr& failure);

/// An exception type that adds nothing but its name.
#define DEFINE_EXCEPTION(Type, Base)                                                                                   \
    class Type : public Base {                                                                                         \
    public:                                                                                                            \
        using Base::Base;                                                                                              \
        std::string_view TypeName() const override { return #Type; }                                                   \
    }

DEFINE_EXCEPTION(ArgumentException, Exception);
DEFINE_EXCEPTION(ArgumentNullException, ArgumentException);
DEFINE_EXCEPTION(ArgumentOutOfRangeException, ArgumentException);
DEFINE_EXCEPTION(IndexOutOfRangeException, Exception);
DEFINE_EXCEPTION(InvalidCastException, Exception);
DEFINE_EXCEPTION(InvalidOperationException, Exception);
DEFINE_EXCEPTION(KeyNotFoundException, Exception);
DEFINE_EXCEPTION(NotImplementedException, Exception);
DEFINE_EXCEPTION(NullReferenceException, Exception);
DEFINE_EXCEPTION(OverflowException, Exception);

/// A broken game rule, a failed assertion or an impossible state.
DEFINE_EXCEPTION(GameLogicException, Exception);

/// Malformed or unexpected data from outside.
DEFINE_EXCEPTION(ProtocolException, Exception);

/// A broken rule with a code that the player's screen can explain.
class GameLogicExceptionWithCode : public GameLogicException {
public:
    GameLogicExceptionWithCode(std::string message, std::string errorCode);

    std::string_view TypeName() const override { return "GameLogicExceptionWithCode"; }

    std::string ErrorCode;
};

[[noreturn]] void ThrowIndexOutOfRange(long long index, long long count);
[[noreturn]] void ThrowNullReference();

} // namespace Support
