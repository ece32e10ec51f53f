/*
 * Checks a fixed-size queue at two levels: the raw list with the index of its oldest item, and the
 * order a reader sees. Stored builds a queue in a chosen raw state, and ExpectStored compares that
 * state after each operation.
 */
#include "Support/BoundedQueue.h"

#include <gtest/gtest.h>

using namespace Support;

namespace {

using Items = List<char>;

BoundedQueue<char> Stored(Items items, int oldestIndex, int limit)
{
    BoundedQueue<char> queue;
    queue.StoredItems() = std::move(items);
    queue.StoredOldestIndex() = oldestIndex;
    // The limit is set after the raw state, and combinations such as index 3 with two items must
    // survive until Add refuses them.
    queue.UpdateLimit(limit);
    return queue;
}

void ExpectStored(const BoundedQueue<char>& queue, const Items& items, int oldestIndex)
{
    EXPECT_EQ(queue.StoredItems(), items);
    EXPECT_EQ(queue.StoredOldestIndex(), oldestIndex);
}

} // namespace

TEST(BoundedQueue, OverwritesTheOldestAndFollowsItsLimit)
{
    BoundedQueue<char> queue;
    queue.UpdateLimit(3);
    for (const char item : {'a', 'b', 'c', 'd'})
        queue.Add(item);
    ExpectStored(queue, {'d', 'b', 'c'}, 1);
    EXPECT_EQ(queue.VisibleItems(), (Items {'b', 'c', 'd'}));

    // Lowering the limit shows the oldest two, b and c, but the next Add keeps the newest: d stays
    // and e joins it.
    queue.UpdateLimit(2);
    EXPECT_EQ(queue.Count(), 2);
    EXPECT_EQ(queue.VisibleItems(), (Items {'b', 'c'}));
    queue.Add('e');
    ExpectStored(queue, {'e', 'd'}, 1);

    queue.UpdateLimit(5);
    queue.Add('f');
    ExpectStored(queue, {'d', 'e', 'f'}, 0);
}

TEST(BoundedQueue, KeepsTheOrderWhenItemsAreRemoved)
{
    BoundedQueue<char> queue = Stored({'d', 'e', 'c'}, 2, 3);
    queue.Remove('x');
    queue.Remove('c');
    // Index 2 now equals the item count and is read as position 0, so d is the oldest.
    ExpectStored(queue, {'d', 'e'}, 2);
    EXPECT_EQ(queue.VisibleItems(), (Items {'d', 'e'}));
    queue.Remove('d');
    queue.Add('f');
    ExpectStored(queue, {'e', 'f'}, 0);

    queue = Stored({'d', 'e'}, 2, 2);
    queue.Add('f');
    ExpectStored(queue, {'f', 'e'}, 1);
}

TEST(BoundedQueue, RefusesWithoutChangingAnything)
{
    // With two items, index 2 would still be accepted, so 3 is the first one too high.
    for (const auto& [oldestIndex, limit] : {std::pair(0, 0), {0, -1}, {-1, 3}, {3, 3}, {3, 1}, {-1, 2}}) {
        BoundedQueue<char> queue = Stored({'a', 'b'}, oldestIndex, limit);
        EXPECT_THROW(queue.Add('c'), IndexOutOfRangeException) << oldestIndex << " " << limit;
        ExpectStored(queue, {'a', 'b'}, oldestIndex);
    }
}
