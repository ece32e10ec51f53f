/*
 * Checks the containers, the reference type and the event against the exceptions and orderings
 * that callers rely on. Most tests change a small object and compare its whole content, through
 * Walked for dictionaries, so a refused call that left a trace would show. One test instead runs
 * random operations on a dictionary and a plain vector side by side.
 */
#include "Support/BsonObjectId.h"
#include "Support/Event.h"
#include "Support/IndexedSet.h"

#include <algorithm>
#include <gtest/gtest.h>
#include <random>

using namespace Support;

namespace {

// Only 1 and 4 have names, so Metal(9) appears in a message as its number.
DEFINE_ENUM(Metal, Gold = 1, Silver = 4);

// Exception is named by the caller and Action is deduced. An exception of another type passes
// through and fails the test.
template <typename Exception, typename Action> std::string MessageOf(Action action)
{
    try {
        action();
    } catch (const Exception& exception) {
        return exception.Message();
    }
    return "nothing was thrown";
}

template <typename TK, typename TV> std::string Walked(const IndexedDictionary<TK, TV>& table)
{
    std::string text;
    for (const auto& [key, value] : table)
        text += ToText(key) + "=" + ToText(value) + " ";
    return text;
}

} // namespace

TEST(IndexedDictionary, KeepsTheOrderOfItsEntries)
{
    IndexedDictionary<std::string, int> table {{"A", 1}, {"B", 2}, {"C", 3}};
    // Removing B and adding it again moves it to the end, while Set on the existing C keeps its
    // place.
    table.Remove("B");
    table.Add("B", 4);
    table.Set("C", 5);
    table.Set("D", 6);
    EXPECT_EQ(Walked(table), "A=1 C=5 B=4 D=6 ");
    table.ChangeKey("C", "c");
    EXPECT_EQ(Walked(table), "A=1 c=5 B=4 D=6 ");
    EXPECT_EQ(table.GetIndex("B"), 2);
    // The comparer receives values, not keys, and b - a puts the largest first.
    table.Sort([](int a, int b) { return b - a; });
    EXPECT_EQ(Walked(table), "D=6 c=5 B=4 A=1 ");
}

TEST(IndexedDictionary, RefusesWithoutChangingAnything)
{
    IndexedDictionary<Metal, int> table {{Metal::Gold, 1}, {Metal::Silver, 2}};
    const std::string duplicate = "Trying to insert duplicate key in ordered dictionary: Gold";
    EXPECT_EQ(MessageOf<ArgumentException>([&] { table.Add(Metal::Gold, 3); }), duplicate);
    EXPECT_EQ(MessageOf<ArgumentException>([&] { table.ChangeKey(Metal::Silver, Metal::Gold); }), duplicate);
    EXPECT_THROW(table.InsertAt(3, Metal(9), 3), ArgumentOutOfRangeException);
    EXPECT_THROW(table.RemoveAt(2), ArgumentOutOfRangeException);
    EXPECT_EQ(MessageOf<KeyNotFoundException>([&] { table[Metal(9)]; }), "Missing key: 9");
    EXPECT_EQ(Walked(table), "Gold=1 Silver=2 ");
    // Writing back the value a key already has still counts as a change and breaks the walk.
    const auto writeDuringWalk = [&] {
        for (const auto& [key, value] : table)
            table.Set(key, value);
    };
    EXPECT_THROW(writeDuringWalk(), InvalidOperationException);
}

TEST(IndexedDictionary, HoldsNothingUnderAnIdThatIsNone)
{
    // An id that is none differs from one with empty text. The latter is a valid key, so the table
    // keeps its one entry through all the refused calls.
    const BsonObjectId none;
    IndexedDictionary<BsonObjectId, int> table {{BsonObjectId(""), 1}};
    const std::function<void()> operations[] = {
        [&] { table.ContainsKey(none); },
        [&] { table.TryGetValue(none); },
        [&] { table.GetIndex(none); },
        [&] { table[none]; },
        [&] { table.Set(none, 2); },
        [&] { table.Add(none, 2); },
        [&] { table.InsertAt(0, none, 2); },
        [&] { table.ChangeKey(BsonObjectId(""), none); },
        [&] { table.Remove(none); },
    };
    for (const auto& operation : operations)
        EXPECT_THROW(operation(), ArgumentNullException) << "Operation " << &operation - operations;
    EXPECT_EQ(Walked(table), "=1 ");

    // A set, unlike the dictionary, accepts none as an element.
    IndexedSet<BsonObjectId> set {none};
    EXPECT_TRUE(set.Contains(none));
    EXPECT_TRUE(set.Remove(none));
}

TEST(IndexedDictionary, AgreesWithAPlainModelWhenLarge)
{
    // The fixed seed repeats the same steps in each run, so a failure can be reproduced.
    std::mt19937 random(7);
    IndexedDictionary<int, int> table;
    std::vector<std::pair<int, int>> model;
    for (int step = 0; step < 20000; ++step) {
        // There are 200 possible keys, so hits and misses both occur often. As multiples of 64
        // they share their low six bits, which provokes collisions wherever buckets are chosen by
        // low bits.
        const int key = int(random() % 200) * 64;
        // The iterator must be used before the model changes, since emplace_back and erase can
        // invalidate it.
        const auto found
            = std::find_if(model.begin(), model.end(), [&](const auto& entry) { return entry.first == key; });
        const bool isPresent = found != model.end();
        ASSERT_EQ(table.ContainsKey(key), isPresent);
        if (random() % 2) {
            table.Set(key, step);
            if (isPresent)
                found->second = step;
            else
                model.emplace_back(key, step);
        } else {
            ASSERT_EQ(table.Remove(key), isPresent);
            if (isPresent)
                model.erase(found);
        }
    }
    ASSERT_EQ(table.Count(), int(model.size()));
    int position = 0;
    for (const auto& [key, value] : table) {
        ASSERT_EQ(std::pair(key, value), model[position]);
        ASSERT_EQ(table.GetIndex(key), position++);
    }
}

TEST(List, ChecksItsPositions)
{
    List<int> list {1, 2, 3};
    EXPECT_THROW(list[3], IndexOutOfRangeException);
    EXPECT_THROW(list[-1], IndexOutOfRangeException);
    EXPECT_THROW(List<int>().Last(), IndexOutOfRangeException);
    // The list is its own source here, so growing must not lose the elements still to be copied.
    // The insert then uses position 6, equal to the count, which appends.
    list.AddRange(list);
    list.Insert(6, 9);
    EXPECT_EQ(list, (List<int> {1, 2, 3, 1, 2, 3, 9}));
}

TEST(Ref, ThrowsWhenEmptyAndUsed)
{
    const Ref<std::string> none;
    EXPECT_THROW(static_cast<void>(none->size()), NullReferenceException);
}

TEST(Event, SkipsWhoLeftDuringTheCall)
{
    Event<int> event;
    int sum = 0;
    // The first handler captures this token by reference, because the second subscription that
    // fills it comes later.
    Event<int>::Token second = 0;
    event.Subscribe([&](int value) {
        sum += value;
        event.Unsubscribe(second);
        event.Subscribe([&](int) { sum += 100; });
    });
    second = event.Subscribe([&](int) { sum += 1000; });
    // The first handler adds 1, removes the second before its turn and subscribes another, which
    // must wait for the next call. That next call adds 1 and 100, giving 102, and removing the
    // same token again does no harm.
    event.Fire(1);
    EXPECT_EQ(sum, 1);
    event.Fire(1);
    EXPECT_EQ(sum, 102);
}
