/*
 * Pins the exact numbers drawn by DeterministicRandom and how many steps each draw takes, then the
 * picking and shuffling built on it. Equal states have to give equal results, so an extra, missing
 * or reordered draw changes everything after it. The tests therefore compare GetState with
 * StateAfter, which counts plain draws from a known state, or repeat the draws on a copy.
 */
#include "Support/DeterministicRandom.h"
#include "Support/FixVector2.h"
#include "Support/InvalidRandom.h"
#include "Support/Json/JsonHandler.h"
#include "Support/ListSharedUtils.h"
#include "Support/Picker.h"

#include <gtest/gtest.h>

using namespace Support;

namespace {

/// The state after that many plain draws.
int64_t StateAfter(int draws, int64_t state)
{
    DeterministicRandom random = DeterministicRandom::WithState(state);
    for (int i = 0; i < draws; ++i)
        random.NextInt();
    return random.GetState();
}

// Returns the message of a GameLogicException, or a fixed text if the action succeeds. Other
// exceptions pass through and fail the test.
template <typename Action> std::string MessageOf(Action action)
{
    try {
        action();
    } catch (const GameLogicException& exception) {
        return exception.Message();
    }
    return "nothing was thrown";
}

} // namespace

TEST(DeterministicRandom, DrawsTheAgreedNumbers)
{
    for (const int seed : {0, -1}) {
        DeterministicRandom random = DeterministicRandom::WithSeed(seed);
        EXPECT_EQ(random.GetState(), 1);
        // Taken before the first draw, so NextLong starts from the same state. It uses two steps:
        // 1516136878 * 2^32 + 2720745783 is the expected value, and the second NextInt is
        // 2720745783 without its top bit, 573262135.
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

    // The two extreme seeds lead to the same state, just as 0 and -1 do above.
    const int64_t highest = DeterministicRandom::WithSeed(INT32_MAX).GetState();
    EXPECT_EQ(highest, int64_t(0xB062800015E11178));
    EXPECT_EQ(highest, DeterministicRandom::WithSeed(INT32_MIN).GetState());
}

// Each draw takes the same steps whatever its range, so the state afterwards shows that none was skipped.
TEST(DeterministicRandom, ReducesWithoutSkippingADraw)
{
    // The state that seed 1 produces.
    constexpr int64_t Start = 314582625562205096;
    DeterministicRandom random = DeterministicRandom::WithState(Start);
    const int64_t afterOne = StateAfter(1, Start);
    const int64_t afterTwo = StateAfter(2, Start);
    const int first = random.NextInt();
    // Goes back to the start, so that large is built from the same steps as first.
    random.SetState(Start);
    const int64_t large = random.NextLong();

    // Runs each function from the same start and checks the state it leaves, so the expected
    // results can be computed from first and large.
    const auto draw = [&](int64_t stateAfter, auto function) {
        random.SetState(Start);
        const auto result = function();
        EXPECT_EQ(random.GetState(), stateAfter);
        return result;
    };
    // A range of 0 returns the plain draw instead of dividing by zero.
    EXPECT_EQ(draw(afterOne, [&] { return random.NextInt(0); }), first);
    EXPECT_EQ(draw(afterOne, [&] { return random.NextIntInclusive(5, 5); }), 5);
    // The full range has 2^32 values, more than an int can count. The plain draw is added to the
    // lower end unreduced: INT32_MIN + 1950108564 is -197375084.
    EXPECT_EQ(draw(afterOne, [&] { return random.NextIntInclusive(INT32_MIN, INT32_MAX); }), INT32_MIN + first);
    EXPECT_FALSE(draw(afterOne, [&] { return random.NextBool(Fix::Zero); }));
    EXPECT_TRUE(draw(afterOne, [&] { return random.NextBool(Fix::One); }));
    EXPECT_EQ(draw(afterTwo, [&] { return random.NextLong(7, 7); }), 7 + large);
    // Reversed bounds give the lower argument, but still take both steps.
    EXPECT_EQ(draw(afterTwo, [&] { return random.NextLong(7, 6); }), 7);
    // From -3 to 6 inclusive there are ten values, hence the remainder by 10.
    EXPECT_EQ(draw(afterTwo, [&] { return random.NextLongInclusive(-3, 6); }), -3 + large % 10);
    EXPECT_EQ(draw(afterTwo, [&] { return random.NextFix(Fix::One); }), Fix(large % Fixed64::One));
    EXPECT_EQ(draw(afterTwo, [&] { return Fix::Random(random, Fix::One, Fix::Two); }), Fix(large % Fixed64::One) + 1);
}

TEST(DeterministicRandom, IsSavedByItsState)
{
    const DeterministicRandom random = DeterministicRandom::WithSeed(12345);
    // The state alone is enough to continue the sequence. It can be negative and needs all 64
    // bits.
    EXPECT_EQ(ToJsonText(JsonHandler::Write(random)), R"({"state":-8740497164453781667})");
    const auto restored = JsonHandler::Read<DeterministicRandom>(ParseJson(R"({"state":-8740497164453781667})"));
    EXPECT_EQ(restored.GetState(), random.GetState());
}

TEST(DeterministicRandom, DrawsTheRadiusOfAPointFirst)
{
    DeterministicRandom random = DeterministicRandom::WithSeed(12345);
    DeterministicRandom copy = random.Copy();
    const FixVector2 point = FixVector2::RandomPointInsideUnitSphere(random);
    // The radius may reach 1, while the angle stays below Pi2. Swapping these two draws would give
    // another point for the same state.
    const Fix radius = copy.NextFixInclusive(Fix::Zero, Fix::One);
    const Fix angle = copy.NextFix(Fix::Pi2);
    EXPECT_EQ(point, FixVector2(Fix::Cos(angle), Fix::Sin(angle)) * radius);
}

// The seed 12345 draws 23, 73, 15, 75, 44 from 0 to 99.
TEST(Picker, PicksByTheOrderOfTheList)
{
    DeterministicRandom random = DeterministicRandom::WithSeed(12345);
    const int64_t start = random.GetState();
    List<int> numbers;
    for (int i = 0; i < 100; ++i)
        numbers.Add(i);
    EXPECT_EQ(Picker::PickRandom(numbers, random), 23);
    // Asking for as many items as there are returns the list in its own order and draws nothing,
    // so the state is still one step from the start.
    EXPECT_EQ(Picker::PickRandom(numbers, 100, random), numbers);
    EXPECT_EQ(random.GetState(), StateAfter(1, start));

    // One item fewer takes one draw per pick: 1 step before and 99 here make the 100 checked
    // below.
    const List<int> picks = Picker::PickRandom(numbers, 99, random);
    EXPECT_EQ(picks[0], 73);
    EXPECT_EQ(GLH::Map(picks, [](int pick) { return pick; }).Count(), 99);
    EXPECT_EQ(random.GetState(), StateAfter(100, start));

    random.SetState(start);
    const List<std::string> names {"never", "often", "neither", "seldom"};
    // The weights add up to 100, so the draws are again 23, 73, 15 and 75. Draws from 0 to 72 pick
    // "often" and those from 73 pick "seldom"; a weight of 0 is never picked.
    const List<int> weights {0, 73, 0, 27};
    for (const char* expected : {"often", "seldom", "often", "seldom"})
        EXPECT_EQ(Picker::PickRandomIntWeighted(names, weights, random), expected);
    for (int i = 0; i < 100; ++i) {
        // Fix(1) is one raw unit, not the number 1. The last entry therefore has one chance in
        // 2147483649, and index 1 wins all 100 draws.
        const int index = Picker::GetFixWeightedRandomIndex(random, {Fix::Zero, Fix::Half, Fix::Zero, Fix(1)});
        EXPECT_EQ(index, 1);
    }
}

TEST(Picker, SaysWhyItCannotPick)
{
    DeterministicRandom random = DeterministicRandom::WithSeed(0);
    const List<int> none;
    const List<int> two {1, 2};
    EXPECT_EQ(MessageOf([&] { Picker::PickRandom(none, 0, random); }), "Could not pick. The source contains 0 items.");
    EXPECT_EQ(MessageOf([&] { Picker::PickRandomIntWeighted(two, {1}, random); }),
        "Could not pick. The provided weights count does not correspond to the source count.");
    // Without weights the total is 0, so the draw comes back unreduced and appears in the message
    // before the total.
    EXPECT_EQ(MessageOf([&] { Picker::GetIntWeightedRandomIndex(random, none); }),
        "Failed to compute a random weighted index: 1516136878/0");
    // State 1 is what seed 0 starts with, so the draw below is the first NextLong of that
    // sequence.
    random.SetState(1);
    EXPECT_EQ(MessageOf([&] { Picker::GetFixWeightedRandomIndex(random, {Fix::Zero}); }),
        "Failed to compute a random weighted index: " + Fix(6511758309990287671).ToString() + "/0.00000");
    InvalidRandom invalid;
    EXPECT_EQ(MessageOf([&] { Picker::PickRandom(two, invalid); }), InvalidRandom::Message);
}

TEST(ListSharedUtils, DrawsAsOftenAsAgreed)
{
    DeterministicRandom random = DeterministicRandom::WithSeed(12345);
    const int64_t start = random.GetState();
    List<int> list {0, 1, 2, 3, 4, 5, 6, 7};
    ListSharedUtils::Shuffle(list, random);
    EXPECT_EQ(GLH::ToOrderedList(list), (List<int> {0, 1, 2, 3, 4, 5, 6, 7}));
    // Eight items take seven draws, one for each position but one.
    EXPECT_EQ(random.GetState(), StateAfter(7, start));

    // The first draw is even: position 1 changes places with position 0.
    random = DeterministicRandom::WithSeed(0);
    List<int> two {1, 2};
    ListSharedUtils::Shuffle(two, random);
    EXPECT_EQ(two, (List<int> {2, 1}));

    // Only two different values are present, so two can be picked and three cannot.
    const List<int> repeating {7, 8, 7};
    const List<int> unique = ListSharedUtils::PickRandomUniqueEntries(repeating, random, 2);
    EXPECT_EQ(GLH::ToOrderedList(unique), (List<int> {7, 8}));
    EXPECT_THROW(ListSharedUtils::PickRandomUniqueEntries(repeating, random, 3), GameLogicException);
}
