/*
 * Checks the mathematical types by their results: matrices by going there and back, rotations by
 * what they do to a vector, colours by their text, and random values and noise by many samples.
 * The tests share only ExpectNear, which compares vectors within a tolerance.
 */
#include "Engine/Math/Color.h"
#include "Engine/Math/Matrix4.h"
#include "Engine/Math/Random.h"
#include "Engine/Math/Rect.h"

#include <gtest/gtest.h>

using namespace Engine;

namespace {

void ExpectNear(Vector3 actual, Vector3 expected)
{
    EXPECT_NEAR(actual.X, expected.X, 1e-3f);
    EXPECT_NEAR(actual.Y, expected.Y, 1e-3f);
    EXPECT_NEAR(actual.Z, expected.Z, 1e-3f);
}

} // namespace

TEST(Matrix4, ComesBackFromFlatAndMirroredPlaces)
{
    const Quaternion tilted = Quaternion::FromEuler({0, 0, 30});
    const Quaternion turned = Quaternion::FromEuler({20, 40, 60});
    for (const Quaternion& rotation : {Quaternion::Identity, tilted, turned}) {
        // An ordinary scale, a mirrored one, and a tiny one whose determinant is only 0.000001 but
        // which can still be inverted.
        for (const Vector3 scale : {Vector3(2, 3, 4), Vector3(-1, 1, 1), Vector3(0.001f, 0.001f, 1)}) {
            const Matrix4 matrix = Matrix4::FromPlacement({5, 6, 7}, rotation, scale);
            ExpectNear(matrix.Inverse().TransformPoint(matrix.TransformPoint({1, 2, 3})), {1, 2, 3});
        }
        // With a z scale of 0 the depth is lost, so the 3 comes back as 0, while x and y must
        // return exactly as before.
        const Matrix4 flat = Matrix4::FromPlacement({5, 6, 7}, rotation, {2, -3, 0});
        ExpectNear(flat.Inverse().TransformPoint(flat.TransformPoint({1, 2, 3})), {1, 2, 0});
        for (const Vector3 scale : {Vector3(0, 0, 1), Vector3(0, 2, 0), Vector3(0, 0, 0)}) {
            const Vector3 point
                = Matrix4::FromPlacement({5, 6, 7}, rotation, scale).Inverse().TransformPoint({1, 2, 3});
            // More than one axis is flat here, so no point is expected back. One NaN or infinity
            // would make the whole sum not finite.
            EXPECT_TRUE(std::isfinite(point.X + point.Y + point.Z));
        }
    }
}

TEST(Quaternion, TurnsCounterClockwiseAndTellsItsAngles)
{
    ExpectNear(Quaternion::AroundZ(90) * Vector3(1, 0, 0), {0, 1, 0});
    for (const Vector3 angles : {Vector3(0, 0, 350), Vector3(20, 40, 60), Vector3(300, 200, 100), Vector3(90, 30, 0)}) {
        const Quaternion rotation = Quaternion::FromEuler(angles);
        // Different angles can describe the same rotation, so a turned vector is compared and not
        // the angles.
        const Quaternion again = Quaternion::FromEuler(rotation.ToEuler());
        ExpectNear(again * Vector3(1, 2, 3), rotation * Vector3(1, 2, 3));
    }
    ExpectNear(Quaternion::AroundZ(350).ToEuler(), {0, 0, 350});
    // The short way from 350 to 30 is 40 degrees, and half of it ends at 370, which is 10.
    // Averaging the numbers would give 190.
    ExpectNear(Quaternion::Slerp(Quaternion::AroundZ(350), Quaternion::AroundZ(30), 0.5f).ToEuler(), {0, 0, 10});
}

TEST(Color, ReadsHexAndNothingElse)
{
    EXPECT_EQ(Color::Parse("#ff0080"), (Color {1, 0, 128.0f / 255, 1}));
    EXPECT_EQ(Color::Parse("f00"), (Color {1, 0, 0, 1}));
    EXPECT_EQ(Color::Parse("#ff008000")->ToHex(true), "#ff008000");
    // Wrong lengths, a digit that isn't hexadecimal, and a word of an accepted length.
    for (const char* wrong : {"", "#", "#ff", "#ff00g0", "#ff00800", "red"})
        EXPECT_FALSE(Color::Parse(wrong)) << wrong;
    // Values outside 0 to 1 are clamped, and 0.5 * 255 = 127.5 is rounded up to 128, which is 80.
    EXPECT_EQ((Color {2, -1, 0.5f, 1}).ToHex(), "#ff0080");
}

TEST(Random, StaysInItsRangesAndNoiseIsSmooth)
{
    Random::Seed(5);
    float low = 1;
    float high = 0;
    for (int i = 0; i < 10000; ++i) {
        const float value = Random::Range(-2, 3);
        EXPECT_TRUE(value >= -2 && value <= 3);
        EXPECT_LT(Random::Index(3), 3);
        EXPECT_LE(Random::PointInUnitCircle().Length(), 1.0001f);
        const float x = float(i) * 0.37f - 1000;
        const float noise = GradientNoise(x, -x * 0.7f);
        EXPECT_NEAR(noise, GradientNoise(x + 0.001f, -x * 0.7f), 0.01f);
        low = std::min(low, noise);
        high = std::max(high, noise);
    }
    // The noise must also come near both ends of its range; a constant would be smooth, too.
    EXPECT_TRUE(low >= 0 && low < 0.2f && high > 0.8f && high <= 1) << low << " " << high;
    EXPECT_EQ(Random::Index(0), 0);
}
