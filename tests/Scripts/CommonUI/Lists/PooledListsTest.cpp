/*
 * Scrolls the lists of the LongLists screen by finger and by code, and checks which entries are in
 * view, where they lie and how many objects exist. The fixture builds the page and runs one frame,
 * so that the screen has opened before a test begins. Shown reads the names of the visible
 * entries, which equal their indices as long as the lists hold what Open put there. A last test
 * covers the helpers for linked lists.
 */
#include "CommonUI/Lists/LinkedListExtensions.h"
#include "Engine/Data/FieldPath.h"
#include "Engine/Math/Random.h"
#include "Engine/Pointer/Finger.h"
#include "QorCore/Components/ComponentExtension.h"
#include "Scripts/CommonUI/Gallery/LongLists.h"
#include "Scripts/CommonUI/WidgetWorld.h"

#include <gmock/gmock.h>
#include <set>

using namespace Client;
using namespace Support;
using namespace Engine;
using testing::ElementsAre;

namespace {

class PooledListsTest : public testing::Test {
protected:
    PooledListsTest() { World.Frame(); }

    /// The numbers in view, from top to bottom.
    template <typename List> static std::vector<int> Shown(const List& list)
    {
        std::vector<int> shown;
        for (const auto& entry : list.Entries()) {
            if (entry.IsVisible())
                shown.push_back(entry.Name);
        }
        return shown;
    }

    void Fling(float y, float distance)
    {
        // The way is split into five equal moves: 500 from 1500 passes 1600, 1700 and so on to
        // 2000. The second afterwards lets the list roll on.
        Finger finger(World);
        finger.Press({540, y});
        for (int i = 1; i <= 5; ++i)
            finger.Move({540, y + distance * float(i) / 5});
        finger.Release();
        World.Wait(1);
    }
    int CountObjects() const
    {
        int count = 0;
        // The count is at least 1 here, so the result is true for each object.
        World.Page->Visit([&](const SceneObject&) { return bool(++count); });
        return count;
    }

    WidgetWorld World {"    :Scripts/CommonUI/Gallery/Lists\n"};
    // Initialized from World and so declared after it.
    LongLists& Screen = *World.Page->GetInChildren<LongLists>();
};

} // namespace

TEST_F(PooledListsTest, ScrollEachTimeTheyOpenWithoutMoreCells)
{
    EXPECT_THAT(Shown(*Screen.Rows), ElementsAre(0, 1, 2, 3));
    EXPECT_EQ(Shown(*Screen.Cells).size(), 30u);
    std::set<int> objectCounts;
    for (int time = 0; time < 10; ++time) {
        Fling(1500, 500);
        Fling(300, 500);
        EXPECT_GT(Shown(*Screen.Rows).front(), 5);
        EXPECT_GT(Shown(*Screen.Cells).front(), 5);
        for (const auto& row : Screen.Rows->Entries()) {
            if (row.IsVisible()) {
                // Cells are reused for other rows, so a visible one must have received the number
                // of its new row.
                EXPECT_EQ(row.Component()->Number, row.Name);
            }
        }
        objectCounts.insert(CountObjects());
        Screen.Open();
        World.Frame();
    }
    // The set is sorted, so this compares the largest count with the smallest. Cells that were not
    // reused or cleaned up would add objects with each opening.
    EXPECT_LE(*objectCounts.rbegin(), *objectCounts.begin() + 12);
    // Emptying the container destroys the cells.
    Screen.Rows->ScrollToIndexImmediate(500);
    const auto container = Screen.Rows->Entries()[500].Component()->Object().Parent();
    // DestroyNow takes effect at once, so the first child is a new one each time. The list has to
    // notice the loss and build its cells again in the next frame.
    while (container->ChildCount() > 0)
        DestroyNow(&container->Child(0));
    World.Frame();
    EXPECT_THAT(Shown(*Screen.Rows), ElementsAre(498, 499, 500, 501, 502));
}

TEST_F(PooledListsTest, PlaceRowsOfAnyHeight)
{
    const auto& rows = Screen.Rows->Entries();
    EXPECT_EQ(rows[0].Position, 16);
    // Rows 0, 1 and 2 are 120, 120 and 240 high, together 4 * 120, and a gap of 16 stands before
    // each of the four rows: 544 in all.
    EXPECT_EQ(rows[3].Position, 16 + 4 * 120 + 3 * 16);
    // The double height of 240 and one gap.
    EXPECT_EQ(Screen.Rows->GetEntryHeight(2), 256);

    Screen.Rows->ScrollToIndexImmediate(999);
    EXPECT_EQ(Shown(*Screen.Rows).back(), 999);
    // The list stands at its far end when it shrinks to two rows, so its position has to come back
    // into range. 7 and 8 are names; the focus below is an index, and -1 when there are no rows.
    Screen.Rows->UpdateConfigurations({{7, 0}, {8, 1}});
    World.Wait(1);
    EXPECT_THAT(Shown(*Screen.Rows), ElementsAre(7, 8));
    EXPECT_EQ(Screen.Rows->FocusedIndex(), 1);
    Screen.Rows->UpdateConfigurations({});
    World.Frame();
    EXPECT_EQ(Screen.Rows->FocusedIndex(), -1);
}

/// A phone may be unfolded while a lesson points at a cell.
TEST_F(PooledListsTest, LayTheSameCellsOutInAnotherWidth)
{
    const auto& cells = Screen.Cells->Entries();
    const auto* const cell = cells[5].Component();
    // Three cells of 130 with two gaps of 14 would need 418, so the columns have to change.
    Rectangle::Of(*FindInside(*World.Page, "Cells"))->SetSize({400, 840});
    World.Frame();
    EXPECT_EQ(cells[5].Component(), cell);
    EXPECT_EQ(Rectangle::Of(cell->Object())->OffsetMin().X, cells[5].X);
    for (const auto& entry : cells)
        EXPECT_LE(entry.X + entry.Width, 400);
}

TEST_F(PooledListsTest, MoveGentlyToAnEntry)
{
    LongLists::List& rows = *Screen.Rows;
    rows.ScrollToIndexImmediate(0);
    QorCore::StartTask(Screen, rows.ScrollToIndexRoutine(20, 0.5f, 0.1f));
    // Halfway through the half second the list has to be on its way: past the first rows, but not
    // yet at row 20.
    World.Wait(0.25);
    EXPECT_GT(Shown(rows).front(), 2);
    EXPECT_LT(Shown(rows).back(), 20);
    World.Wait(0.4);
    EXPECT_THAT(Shown(rows), testing::Contains(20));
    EXPECT_EQ(rows.FocusedIndex(), 20);
    // The screen may open again while the list scrolls.
    QorCore::StartTask(Screen, rows.ScrollToIndexRoutine(500, 0.5f, 0.1f));
    World.Wait(0.1);
    // Destroys the list that the routine is still scrolling, so rows must not be used from here
    // on.
    Screen.Open();
    World.Wait(1);
    EXPECT_EQ(World.TakeErrors(), "");
}

TEST_F(PooledListsTest, LetTheCellInTheMiddleGrow)
{
    LongLists::List& picker = *Screen.Picker;
    std::vector<int> focuses;
    picker.FocusChanged.Subscribe([&](int index) { focuses.push_back(index); });
    picker.ScrollToIndexImmediate(12);
    // Longer than the 0.15 seconds in which an entry changes its size.
    World.Wait(0.5);
    EXPECT_EQ(picker.FocusedIndex(), 12);
    EXPECT_EQ(focuses.back(), 12);
    EXPECT_EQ(picker.FocusedComponent()->Phase, 1);
    // One and a half times the height of the template, 180. The neighbour is at phase 0 and has
    // not grown.
    EXPECT_EQ(Rectangle::Of(picker.FocusedComponent()->Object())->Size().X, 270);
    EXPECT_EQ(picker.Entries()[11].Component()->Phase, 0);
    EXPECT_NEAR(picker.FocusedComponent()->Object().Position().X, 540, 15);
}

TEST_F(PooledListsTest, StandAMinuteOfRandomTouches)
{
    const auto somewhere = [] { return Vector2 {Random::Range(0.0f, 1080.0f), Random::Range(0.0f, 1920.0f)}; };
    const double end = World.Clock().Time() + 60;
    while (World.Clock().Time() < end) {
        Finger finger(World);
        finger.Press(somewhere());
        for (int moves = Random::Index(6); moves > 0; --moves)
            finger.Move(somewhere());
        finger.Release();
        World.Frame(Random::Range(0.0f, 1.0f));
    }
    World.Wait(2);
    for (const std::vector<int>& shown : {Shown(*Screen.Rows), Shown(*Screen.Picker), Shown(*Screen.Cells)}) {
        // Also guards front() and back() below, which need at least one entry.
        ASSERT_GE(shown.size(), 3u);
        // Without a gap, last minus first plus one equals the count, as with 498 to 502, which are
        // five.
        EXPECT_EQ(shown.back() - shown.front() + 1, int(shown.size())) << "None is left out";
    }
    EXPECT_EQ(World.TakeErrors(), "");
}

TEST(LinkedListExtensions, SortsAndFinds)
{
    std::list<int> list = {1, 3, 5};
    // With greater, a value goes before the first element that exceeds it: 4 before 5, and 6 to
    // the end. Enqueue appends 0 without regard to order.
    LinkedListExtensions::InsertSorted(list, 4, std::greater());
    LinkedListExtensions::InsertSorted(list, 6, std::greater());
    LinkedListExtensions::Enqueue(list, 0);
    EXPECT_THAT(list, ElementsAre(1, 3, 4, 5, 6, 0));
    EXPECT_EQ(LinkedListExtensions::PopFirstThat(list, [](int value) { return value > 3; }), 4);
    // Without a match the result is a default value, here 0, and the list stays as it is.
    EXPECT_EQ(LinkedListExtensions::PopFirstThat(list, [](int value) { return value > 9; }), 0);
    EXPECT_EQ(LinkedListExtensions::Dequeue(list), 1);
    EXPECT_THAT(list, ElementsAre(3, 5, 6, 0));
    list.clear();
    EXPECT_THROW(LinkedListExtensions::Dequeue(list), Support::InvalidOperationException);
}
