#pragma once

#include "AutomaticTestManager.h"

namespace Client {

/// Hears of tests for whoever counts them.
class ITestsReporter {
public:
    virtual ~ITestsReporter() = default;

    virtual void ReportStart(const std::string& testName) = 0;
    virtual void ReportEnd(const TestResult& testResult) = 0;
};

/// Prepares failures for the build server, which is told nothing yet.
class TeamcityTestReporter final : public ITestsReporter {
public:
    void ReportStart(const std::string&) override { }
    void ReportEnd(const TestResult& testResult) override;

    /// As the build server's messages need it.
    static std::string Escape(const std::string& text);
};

} // namespace Client
