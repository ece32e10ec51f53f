#include "Support/DeterministicRandom.h"
#include "Support/FixVector2.h"

#include <gtest/gtest.h>

using namespace Support;

TEST(DeterministicRandom, DrawsTheAgreedNumbers)
{
    for (const int seed : {0, -1}) {
        DeterministicRandom random = DeterministicRandom::WithSeed(seed);
        EXPECT_EQ(random.GetState(), 1);
        DeterministicRandom copy = random.Copy();
        EXPECT_EQ(random.NextInt(), 1516136878);
        EXPECT_EQ(random.NextInt(), 573262135);
        EXPECT_EQ(random.NextInt(), 1181247679);
        EXPECT_EQ(random.GetState(), 3328731327);
        EXPECT_EQ(copy.NextLong(), 6511758309990287671);
        EXPECT_EQ(copy.GetState(), 2720745783);
    }
    DeterministicRandom random = DeterministicRandom::WithSeed(1);
    EXPECT_EQ(random.ToString(), "314582625562205096");
    for (const int expected : {1950108564, 194249817, 2098328153})
        EXPECT_EQ(random.NextInt(), expected);

    random = DeterministicRandom::WithSeed(12345);
    EXPECT_EQ(random.GetState(), -8740497164453781667);
    for (const int expected : {23, 73, 15, 75, 44})
        EXPECT_EQ(random.NextInt(100), expected);

    const int64_t highest = DeterministicRandom::WithSeed(INT32_MAX).GetState();
    EXPECT_EQ(highest, int64_t(0xB062800015E11178));
    EXPECT_EQ(highest, DeterministicRandom::WithSeed(INT32_MIN).GetState());
}

// Each draw consumes the same steps whatever its range, so the state afterwards tells that none was left out.
TEST(DeterministicRandom, ReducesWithoutSkippingADraw)
{
    constexpr int64_t Start = 314582625562205096;
    DeterministicRandom random = DeterministicRandom::WithState(Start);
    const int first = random.NextInt();
    const int64_t afterOne = random.GetState();
    random.NextInt();
    const int64_t afterTwo = random.GetState();
    random.SetState(Start);
    const int64_t large = random.NextLong();

    const auto draw = [&](int64_t stateAfter, auto function) {
        random.SetState(Start);
        const auto result = function();
        EXPECT_EQ(random.GetState(), stateAfter);
        return result;
    };
    EXPECT_EQ(draw(afterOne, [&] { return random.NextInt(0); }), first);
    EXPECT_EQ(draw(afterOne, [&] { return random.NextIntInclusive(5, 5); }), 5);
    EXPECT_EQ(draw(afterOne, [&] { return random.NextIntInclusive(INT32_MIN, INT32_MAX); }), INT32_MIN + first);
    EXPECT_FALSE(draw(afterOne, [&] { return random.NextBool(Fix::Zero); }));
    EXPECT_TRUE(draw(afterOne, [&] { return random.NextBool(Fix::One); }));
    EXPECT_EQ(draw(afterTwo, [&] { return random.NextLong(7, 7); }), 7 + large);
    EXPECT_EQ(draw(afterTwo, [&] { return random.NextLong(7, 6); }), 7);
    EXPECT_EQ(draw(afterTwo, [&] { return random.NextLongInclusive(-3, 6); }), -3 + large % 10);
    EXPECT_EQ(draw(afterTwo, [&] { return random.NextFix(Fix::One); }), Fix(large % Fixed64::One));
    EXPECT_EQ(draw(afterTwo, [&] { return Fix::Random(random, Fix::One, Fix::Two); }), Fix(large % Fixed64::One) + 1);
}

TEST(DeterministicRandom, DrawsTheRadiusOfAPointFirst)
{
    DeterministicRandom random = DeterministicRandom::WithSeed(12345);
    DeterministicRandom copy = random.Copy();
    const FixVector2 point = FixVector2::RandomPointInsideUnitSphere(random);
    const Fix radius = copy.NextFixInclusive(Fix::Zero, Fix::One);
    const Fix angle = copy.NextFix(Fix::Pi2);
    EXPECT_EQ(point, FixVector2(Fix::Cos(angle), Fix::Sin(angle)) * radius);
}
