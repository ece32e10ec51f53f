#pragma once

#include "Support/Exception.h"

#include <source_location>

namespace Client {

/// A test's last call of its driver, for error messages.
struct TestCall {
    /// The line of the test.
    std::source_location Test;
    /// The driver's operation.
    std::source_location Operation;
};

/// Ends the test that runs as a failure.
class TestException : public Support::Exception {
public:
    using Exception::Exception;
    std::string_view TypeName() const override { return "TestException"; }

    /// Adds the position of the test to the message.
    void SetDebugData(const TestCall& call);
};

/// Ends the thread of a test that was stopped. Tests must not catch it.
class AbortTestException final : public Support::Exception {
public:
    AbortTestException() : Exception("") { }
    std::string_view TypeName() const override { return "AbortTestException"; }
};

} // namespace Client
