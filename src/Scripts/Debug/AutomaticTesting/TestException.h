#pragma once

#include "Support/Exception.h"

#include <source_location>

namespace Client {

/// Where a test called its driver last, for its failures.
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

    /// Lets the message say where the test was.
    void SetDebugData(const TestCall& call);
};

/// Ends the thread of a test that was stopped. Tests let it through.
class AbortTestException final : public Support::Exception {
public:
    AbortTestException() : Exception("") { }
    std::string_view TypeName() const override { return "AbortTestException"; }
};

} // namespace Client
