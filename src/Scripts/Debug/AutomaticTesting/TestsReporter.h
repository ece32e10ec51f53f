#pragma once

#include "AutomaticTestManager.h"

namespace Client {

/// Receives the results of tests.
class ITestsReporter {
public:
    virtual ~ITestsReporter() = default;

    virtual void ReportStart(const std::string& testName) = 0;
    virtual void ReportEnd(const TestResult& testResult) = 0;
};

/// For the build server. Only the texts of failures are prepared so far.
class TeamcityTestReporter final : public ITestsReporter {
public:
    void ReportStart(const std::string&) override { }
    void ReportEnd(const TestResult& testResult) override;

    /// As the build server's messages need it.
    static std::string Escape(const std::string& text);
};

} // namespace Client
