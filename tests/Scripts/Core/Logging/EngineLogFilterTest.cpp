/*
 * Fills the pattern lists of the filter and checks which messages they drop, downgrade or group,
 * first by direct calls and then through the crash reporter of a test world. The lists are static,
 * so what the test sets stays until it is emptied again at the end.
 */
#include "Core/Logging/EngineLogFilter.h"

#include "Engine/Services/LocalServices.h"
#include "Engine/TestWorld.h"
#include "Support/Tracking/CrashReporting.h"

using Filter = Client::EngineLogFilter;

TEST(EngineLogFilter, KnowsMessagesByAnyPartOfThem)
{
    // An empty message is filtered even without patterns.
    EXPECT_TRUE(Filter::IsFiltered("", "somewhere"));
    EXPECT_FALSE(Filter::IsFiltered("Out of memory", "Painter"));

    Filter::FilterPatterns = {"no such thing", "painter"};
    Filter::DowngradeToInfoPatterns = {"MEMORY"};
    Filter::CrashReportGrouping = {{"network", {"timeout", "refused"}}, {"memory", {"out of"}}};
    // The message matches no pattern, but "painter" is found in the second argument, whatever its
    // case.
    EXPECT_TRUE(Filter::IsFiltered("Out of memory", "Painter"));
    EXPECT_FALSE(Filter::IsFiltered("Out of memory", ""));
    EXPECT_TRUE(Filter::ShouldDowngradeToInfo("Out of memory"));
    EXPECT_FALSE(Filter::ShouldDowngradeToInfo("Connection refused"));
    EXPECT_EQ(Filter::MaybeCustomCrashReportGroup("Out of memory"), "memory");
    EXPECT_EQ(Filter::MaybeCustomCrashReportGroup("Connection refused"), "network");
    EXPECT_EQ(Filter::MaybeCustomCrashReportGroup("Nothing known"), std::nullopt);

    Engine::TestWorld world;
    const auto& calls = world.Part<Engine::LocalServices>().Calls;
    Client::CrashReporting::CrashReporterRuntimeConfiguration();
    for (const char* text : {"Painter without a brush", "Connection refused"}) {
        world.Part<Engine::Services>().CrashReports->Report(std::make_exception_ptr(Support::Exception(text)), nullptr);
    }
    // The first text contains "painter" and is dropped; the second contains "refused" and arrives
    // under "network".
    EXPECT_EQ(calls, Support::List<std::string> {"crash.report Exception: Connection refused Engine network"});

    // All others are grouped by their stack.
    const auto reportFrom = [&](void (*place)()) {
        try {
            place();
        } catch (...) {
            world.Part<Engine::Services>().CrashReports->Report(std::current_exception(), nullptr);
        }
        // The group is the last word of the latest call, so it can be compared between reports.
        return calls.Last().substr(calls.Last().rfind(' '));
    };
    const auto useNothing = [] { Support::ThrowNullReference(); };
    const std::string group = reportFrom(useNothing);
    EXPECT_EQ(reportFrom(useNothing), group);
    EXPECT_NE(reportFrom([] { Support::ThrowIndexOutOfRange(2, 1); }), group);

    Filter::FilterPatterns = {};
    Filter::DowngradeToInfoPatterns = {};
    Filter::CrashReportGrouping = {};
}
