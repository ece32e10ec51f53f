/*
 * Checks helpers that look up, assert, pick, sort and sum over the containers. Gem and Itself
 * supply a described type and a trivial selector, and MessageOf turns a failure into text. The
 * messages are compared in full, including the type name and the place of the call, so changing
 * their wording breaks these tests.
 */
#include "Support/GLH.h"

#include "Support/Json/JsonInfo.h"
#include "Support/LanguageType.h"

#include <gtest/gtest.h>

using namespace Support;

namespace {

// The failing call returns its message, and a call that throws nothing returns a text that matches
// no expectation.
template <typename Exception, typename Action> std::string MessageOf(Action action)
{
    try {
        action();
    } catch (const Exception& exception) {
        return exception.Message();
    }
    return "nothing was thrown";
}

// The name given to Describe is the one that appears in messages such as "Cannot resolve Gem for
// coal". The defaulted comparison lets ToOrderedList sort gems by Size without a comparer.
struct Gem {
    int Size;

    static JsonInfo GetJsonInfo() { return Describe<Gem>("Gem").Member("size", &Gem::Size); }
    auto operator<=>(const Gem&) const = default;
};

using Gems = IndexedDictionary<std::string, Ref<Gem>>;

int Itself(int value)
{
    return value;
}

} // namespace

TEST(GLH, ResolvesOrSaysWhatIsMissing)
{
    Gems gems {{"ruby", New<Gem>(3)}, {"opal", New<Gem>(1)}};
    EXPECT_EQ(GLH::Resolve("ruby", gems)->Size, 3);
    EXPECT_EQ(MessageOf<GameLogicException>([&] { GLH::Resolve("coal", gems); }), "Cannot resolve Gem for coal");
    const IndexedDictionary<LanguageType, LanguageType> names {{LanguageType::Danish, LanguageType::Dutch}};
    EXPECT_EQ(MessageOf<GameLogicException>([&] { GLH::Resolve(LanguageType::Arabic, names); }),
        "Cannot resolve LanguageType for Arabic");
    // Lookup answers a missing key with null, where Resolve throws.
    EXPECT_EQ(GLH::Lookup("coal", gems), nullptr);
    // The result follows the order of the requested keys, so opal comes first although gems starts
    // with ruby.
    EXPECT_EQ(GLH::ResolveMap(List<std::string> {"opal", "ruby"}, gems).Keys()[0], "opal");
    EXPECT_EQ(GLH::Where(gems, [](const auto& gem) { return gem.Value->Size > 2; }).Count(), 1);
}

TEST(GLH, AssertionsEndInTheCallersPlace)
{
    const Gems gems;
    const IndexedSet<std::string> names {"ruby"};
    const auto place = [](int line) { return "(GLHTest.cpp:" + std::to_string(line) + ")"; };
    // The expected places are counted from this line: case 0 stands two lines below and each
    // further case one line lower. Keep each case on a single line and put nothing between here
    // and the last case, not even a comment, or the numbers no longer match.
    const int line = __LINE__;
    const std::pair<std::string, std::function<void()>> cases[] = {
        {"Assertion failed ", [] { GLH::Assert(false); }},
        {"Assertion failed ", [&] { GLH::AssertNotNull(Ref<Gem>()); }},
        {"Assertion failed: x  ", [] { GLH::AssertWithContext(false, "x"); }},
        {"x  ", [] { GLH::FailWithContext("x"); }},
        {"Assertion failed: 1==2 ", [] { GLH::AssertEqual(1, 2); }},
        {"Cannot resolve Gem for opal ", [&] { GLH::AssertExists("opal", gems); }},
        {"Assertion failed: String for ruby ", [&] { GLH::AssertNotExists("ruby", names); }},
        {"Assert failed: Gem for ruby ", [&] { GLH::AssertAllExist(names, gems); }},
    };
    for (int i = 0; i < int(std::size(cases)); ++i)
        EXPECT_EQ(MessageOf<GameLogicException>(cases[i].second), cases[i].first + place(line + 2 + i));
}

TEST(GLH, TakesElementsInAFixedOrder)
{
    const List<int> numbers {3, 1, 2, 1};
    // RandomFirst takes the first element in list order, 3, while DeterministicFirst takes the
    // smallest, 1. When nothing passes the filter the result is the default value, 0.
    EXPECT_EQ(GLH::RandomFirst(numbers), 3);
    EXPECT_EQ(GLH::DeterministicFirst(numbers), 1);
    EXPECT_EQ(GLH::DeterministicFirst(numbers, [](int n) { return n > 5; }), 0);
    // The repeated 1 is accepted as a key, and 2 is still the third entry.
    EXPECT_EQ(GLH::Map(numbers, Itself).Entries()[2].Key, 2);
    EXPECT_EQ(GLH::Except(numbers, List<int> {3}), (List<int> {1, 2, 1}));
    // The comparer looks only at parity, so 3, 1 and 1 count as equal and must keep their order.
    EXPECT_EQ(GLH::ToOrderedList(numbers, [](int a, int b) { return a % 2 - b % 2; }), (List<int> {2, 3, 1, 1}));

    // The largest int is a legitimate size, so MinBy must still return a gem when that is the only
    // size present.
    const auto a = New<Gem>(INT32_MAX);
    const auto b = New<Gem>(2);
    const auto c = New<Gem>(2);
    const auto size = [](const Ref<Gem>& gem) { return gem->Size; };
    EXPECT_EQ(GLH::MinBy(List<Ref<Gem>> {a, b, c}, size), b);
    EXPECT_EQ(GLH::MinBy(List<Ref<Gem>> {a}, size), a);
    EXPECT_EQ(GLH::ToOrderedList(List<Ref<Gem>> {a, b, c}), (List<Ref<Gem>> {b, c, a}));

    std::string pairs;
    const List<std::string> letters {"A", "B", "C", "D"};
    // The first letter runs backward from C and the second runs forward behind it. Returning false
    // at AC ends the work, so AD is never visited.
    GLH::AgainstEachOther(letters, [&](const std::string& first, const std::string& second) {
        pairs += first + second + " ";
        return first != "A" || second != "C";
    });
    EXPECT_EQ(pairs, "CD BC BD AB AC ");
}

TEST(GLH, SumsAndExtremesFailRatherThanLie)
{
    // The sum is 2147483648, one more than an int holds, so SumInt throws and SumLong returns it.
    const List<int> large {INT32_MAX, 1};
    EXPECT_THROW(GLH::SumInt(large, Itself), OverflowException);
    EXPECT_EQ(GLH::SumLong(large, Itself), int64_t(INT32_MAX) + 1);
    EXPECT_EQ(GLH::Max(large, Itself), INT32_MAX);
    EXPECT_EQ(GLH::Min(large, Itself), 1);
    // An empty list has no largest element, and returning 0 could be mistaken for a real one.
    EXPECT_EQ(MessageOf<GameLogicException>([] { GLH::Max(List<int>(), Itself); }),
        "Cannot call GLH.Max on empty collection");
}
