/*
 * Checks a ring of elements in its two modes, overwriting the oldest when full or refusing to add.
 * The first test follows one list through wrapping, trimming and clearing, so its steps depend on
 * each other.
 */
#include "Support/CyclicList.h"

#include <gtest/gtest.h>

using namespace Support;

TEST(CyclicList, KeepsTheNewestElements)
{
    // The requested 300 is raised to the next power of two.
    CyclicList<int> list(300, true);
    EXPECT_EQ(list.Capacity(), 512);
    // This adds 513 elements, one more than fit, so 0 is overwritten and 1 becomes the first.
    for (int i = 0; i <= 512; ++i)
        list.AddLast(i);
    EXPECT_EQ(list.Count(), 512);
    EXPECT_EQ(list.First(), 1);
    EXPECT_EQ(list.Last(), 512);
    list.RemoveFromBeginning(508);
    list.RemoveLast();
    EXPECT_EQ(list.ToString(), "CyclicList(509..511)[509, 510, 511]");
    EXPECT_EQ(List<int>({509, 510, 511}), [&] {
        List<int> walked;
        for (const int element : list)
            walked.Add(element);
        return walked;
    }());
    list.Clear();
    EXPECT_EQ(list.ToString(), "CyclicList(0..-1)[]");
}

TEST(CyclicList, RefusesWhatLiesOutside)
{
    CyclicList<int> list(2, false);
    EXPECT_THROW(list.Last(), InvalidOperationException);
    EXPECT_THROW(list.RemoveFirst(), InvalidOperationException);
    list.AddLast(1);
    list.AddLast(2);
    EXPECT_THROW(list.AddLast(3), InvalidOperationException);
    EXPECT_THROW(list[2], ArgumentOutOfRangeException);
    EXPECT_THROW(list[-1], ArgumentOutOfRangeException);
    EXPECT_THROW(list.RemoveFromBeginning(3), InvalidOperationException);

    int copy[2] = {};
    EXPECT_THROW(list.CopyToArray(copy, 1, 2), ArgumentOutOfRangeException);
    EXPECT_THROW(list.CopyToArray(std::span(copy, 1), 0, 2), InvalidOperationException);
    // Three exceeds both the target and the list, and the exception for the target wins.
    EXPECT_THROW(list.CopyToArray(copy, 0, 3), InvalidOperationException);
    // The first number is the position in the list, so copy[0] receives the second element.
    list.CopyToArray(copy, 1, 1);
    EXPECT_EQ(copy[0], 2);
    EXPECT_EQ(list.Count(), 2);
}
