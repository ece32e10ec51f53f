/*
 * Checks that a smooth and a straight curve hit their points exactly and that the smooth one stays
 * within the points' range of 2 to 10.
 */
#include "Engine/Data/Curve.h"

#include <gtest/gtest.h>

using namespace Engine;

TEST(Curve, RunsThroughItsPointsAndNotBeyond)
{
    const std::vector<Curve::Key> points = {{0, 2}, {1, 2}, {2, 6}, {3, 10}, {4, 7}};
    const Curve smooth = Curve::Through(points), straight = Curve::Straight(points);
    for (const Curve::Key& point : points) {
        EXPECT_FLOAT_EQ(smooth.Evaluate(point.Time), point.Value);
        EXPECT_FLOAT_EQ(straight.Evaluate(point.Time), point.Value);
    }
    // Plateaus stay flat, and nothing exceeds the highest point.
    for (float time = 0; time < 4; time += 0.05f) {
        EXPECT_GE(smooth.Evaluate(time), 2);
        EXPECT_LE(smooth.Evaluate(time), 10);
    }
    EXPECT_FLOAT_EQ(smooth.Evaluate(0.6f), 2);
    // A quarter of the way from 2 to 6 gives 3, and below, halfway from 10 to 7 gives 8.5.
    EXPECT_FLOAT_EQ(straight.Evaluate(1.25f), 3);
    EXPECT_FLOAT_EQ(straight.Evaluate(3.5f), 8.5f);
}
