/*
 * Turns failure texts into the escaped form of the build server's messages, one replacement after
 * another.
 */
#include "TestsReporter.h"

#include "Support/Text.h"

namespace Client {

void TeamcityTestReporter::ReportEnd(const TestResult& testResult)
{
    if (testResult.TestStatus == TestStatus::Failure)
        Escape(Support::FailureText(testResult.Exception));
}

std::string TeamcityTestReporter::Escape(const std::string& text)
{
    std::string escaped = text;
    // The bar must come first. If it came later, it would double the bars of the other codes and
    // turn "|n" into "||n".
    for (const auto& [character, code] : std::initializer_list<std::pair<const char*, const char*>> {
             {"|", "||"}, {"[", "|["}, {"]", "|]"}, {"'", "|'"}, {"\n", "|n"}, {"\r", "|r"}})
        escaped = Support::ReplaceAll(escaped, character, code);
    return escaped;
}

} // namespace Client
