/*
 * Checks that patterns match any part of a message or its source, whatever the case of the
 * letters. The pattern lists are static, so they are emptied at the end to leave nothing for other
 * tests.
 */
#include "Core/EngineLogFilter.h"

#include <gtest/gtest.h>

using Filter = Client::EngineLogFilter;

TEST(EngineLogFilter, KnowsMessagesByAnyPartOfThem)
{
    // An empty message is filtered even without patterns.
    EXPECT_TRUE(Filter::IsFiltered("", "somewhere"));
    EXPECT_FALSE(Filter::IsFiltered("Out of memory", "Painter"));

    Filter::FilterPatterns = {"no such thing", "painter"};
    Filter::DowngradeToInfoPatterns = {"MEMORY"};
    Filter::CrashReportGrouping = {{"network", {"timeout", "refused"}}, {"memory", {"out of"}}};
    // Here "painter" matches the second argument; without it the same message passes.
    EXPECT_TRUE(Filter::IsFiltered("Out of memory", "Painter"));
    EXPECT_FALSE(Filter::IsFiltered("Out of memory", ""));
    EXPECT_TRUE(Filter::ShouldDowngradeToInfo("Out of memory"));
    EXPECT_FALSE(Filter::ShouldDowngradeToInfo("Connection refused"));
    EXPECT_EQ(Filter::MaybeCustomCrashReportGroup("Out of memory"), "memory");
    EXPECT_EQ(Filter::MaybeCustomCrashReportGroup("Connection refused"), "network");
    EXPECT_EQ(Filter::MaybeCustomCrashReportGroup("Nothing known"), std::nullopt);

    Filter::FilterPatterns = {};
    Filter::DowngradeToInfoPatterns = {};
    Filter::CrashReportGrouping = {};
}
