/*
 * Checks how layout groups place and size their children, and when layouts run. Trees are written
 * as text, and PlacesIn turns the result into strings such as "45+60 ", a start of 45 and a length
 * of 60. Witness components write down the steps of a layout, which shows their order and that
 * none is done twice. Changes are laid out in the next frame, or at once with Layout::RebuildNow.
 */
#include "Engine/Data/Describe.h"
#include "Engine/Interface/CanvasText.h"
#include "Engine/Interface/LayoutElement.h"
#include "Engine/Interface/LayoutGroup.h"
#include "Engine/TestWorld.h"

using namespace Engine;

namespace {

/// Records its calls during layouts.
class Witness : public Component, public LayoutController {
    DESCRIBED_CLASS(Witness, Component);

public:
    // Shared by all witnesses and not cleared between tests, so another test that uses them has to
    // clear it first.
    static inline std::string Steps;

    // Small letters stand for measuring and capitals for setting, h and v for the axis.
    void MeasureHorizontal() override { Steps += "h" + Name() + " "; }
    void SetLayoutHorizontal() override { Steps += "H" + Name() + " "; }
    void MeasureVertical() override { Steps += "v" + Name() + " "; }
    void SetLayoutVertical() override { Steps += "V" + Name() + " "; }
};

DESCRIBE_CLASS(Witness) { }

/// The children's left or lower ends and sizes along the axis, in their parent.
std::string PlacesIn(const SceneObject& parent, Axis axis)
{
    std::string places;
    for (const SceneObject* child : parent.Children()) {
        const Rectangle& rectangle = *Rectangle::Of(*child);
        // An area is relative to the rectangle's own pivot, so the position is added and the
        // parent's lower left corner taken off. Scale and rotation aren't counted.
        const Vector2 min = child->LocalPosition().XY() + rectangle.Area().Min - Rectangle::Of(parent)->Area().Min;
        places += std::to_string(int(std::lround(Along(min, axis)))) + "+"
            + std::to_string(int(std::lround(Along(rectangle.Size(), axis)))) + " ";
    }
    return places;
}

SceneObject& Make(TestWorld& world, const std::string& tree)
{
    world.AddFile("test.tree", tree);
    return Copy(*world.Resources().Load<SceneObject>("test"));
}

} // namespace

TEST(Layout, PlacesChildrenInARow)
{
    struct Case {
        std::string Group;
        std::string Horizontal;
        std::string Vertical;
    };
    // The first row needs 60 + 10 + 40 = 110 of 200, so it starts at 45. The second is aligned to
    // the upper left, with 5 free at the left and 20 at the top. In the third, the preferred 100
    // and 30 leave 60 over, all for the flexible B. In the fourth, 40 remain between the paddings:
    // 10 more than the minimums, a tenth of what the preferred widths lack, so A gets 20 + 8 and B
    // 10 + 2.
    const Case cases[] = {
        {"spacing=10", "45+60 115+40 -20+0 ", "20+60 30+40 50+0 "},
        {"align=0,1 padding=5,10,15,20", "5+60 65+40 -20+0 ", "20+60 40+40 50+0 "},
        {"controlsWidth=true spacing=10", "0+100 110+90 -20+0 ", "20+60 30+40 50+0 "},
        {"controlsWidth=true controlsHeight=true padding=80,0", "80+28 108+12 -20+0 ", "35+30 0+100 50+0 "},
    };
    for (const Case& test : cases) {
        TestWorld world;
        SceneObject& row = Make(world, "Row size=200,100 + HorizontalGroup " + test.Group + R"(
    A size=60 + LayoutElement min=20,10 preferred=100,30
    B size=40 + LayoutElement min=10,10 preferred=30,50 flexible=1
    Ignored size=0 left=-20 + LayoutElement ignoresLayout=true
    Hidden size=50 active=false
)");
        // After the next frame it must be gone from the children, as the expected strings have no
        // entry for it.
        Destroy(row.FindChild("Hidden"));
        world.Frame();
        EXPECT_EQ(PlacesIn(row, Axis::Horizontal), test.Horizontal) << test.Group;
        // Where the group controls the height, A gets its preferred 30, but the flexible B fills
        // all 100.
        EXPECT_EQ(PlacesIn(row, Axis::Vertical), test.Vertical) << test.Group;
    }
}

TEST(Layout, FollowsEveryChangeOnce)
{
    TestWorld world;
    SceneObject& list = Make(world, R"(
List size=100,300 + VerticalGroup align=0,1 + SizeFitter width=false + Witness
    A size=100,50 + Witness
    B size=100,70
)");
    world.Frame();
    // Children are measured before their parent, which needs their sizes, and set after it, as it
    // gives them their room. The horizontal pass ends before the vertical one starts, since
    // heights can depend on widths.
    EXPECT_EQ(Witness::Steps, "hA hList HList HA vA vList VList VA ");
    // The fitter makes the list 50 + 70 = 120 high, with A at the top.
    EXPECT_EQ(PlacesIn(list, Axis::Vertical), "70+50 0+70 ");
    Witness::Steps.clear();
    world.Frame();
    EXPECT_EQ(Witness::Steps, "");

    // B no longer counts and C has the default size of 100, so the list becomes 60 + 100 = 160
    // high.
    Rectangle::Of(list.Child(0))->SetSize({100, 60});
    list.Child(1).SetActive(false);
    SceneObject::Create("C", &list);
    world.Frame();
    EXPECT_EQ(Rectangle::Of(list)->Size().Y, 160);
    EXPECT_EQ(PlacesIn(list, Axis::Vertical).substr(0, 7), "100+60 ");
    // One V for the list and one for A: the three changes share a single layout.
    EXPECT_EQ(std::count(Witness::Steps.begin(), Witness::Steps.end(), 'V'), 2);

    // First among the children means topmost in this list, so C now starts at 60, above A.
    list.FindChild("C")->MoveToFront();
    world.Frame();
    EXPECT_EQ(PlacesIn(list, Axis::Vertical).substr(0, 12), "60+100 0+60 ");

    auto& element = list.FindChild("C")->Add<LayoutElement>();
    element.SetIgnoresLayout(true);
    world.Frame();
    EXPECT_EQ(Rectangle::Of(list)->Size().Y, 60);
    // Removing the component has to cause a layout by itself, in which C counts again.
    DestroyNow(&element);
    world.Frame();
    EXPECT_EQ(Rectangle::Of(list)->Size().Y, 160);
}

TEST(Layout, CanBeDoneNow)
{
    TestWorld world;
    world.UseContent();
    // An object that never woke, whose text sets the height of the row.
    SceneObject& hidden = SceneObject::Create("Hidden");
    hidden.SetActive(false);
    world.AddFile("box.tree", R"(
Box size=300,0 + VerticalGroup controlsWidth=true controlsHeight=true padding=20 + SizeFitter width=false
    Inner + VerticalGroup controlsWidth=true controlsHeight=true
        Text + CanvasText fontSize=40 text=short
)");
    SceneObject& box = Copy(*world.Resources().Load<SceneObject>("box"), &hidden);
    // No frame has run since the box was made, so this call has to measure and set everything
    // itself. The 90 are the padding of 20 twice and one line of 50.
    Layout::RebuildNow(box);
    EXPECT_FLOAT_EQ(Rectangle::Of(box)->Size().Y, 90);
    box.GetInChildren<CanvasText>()->SetText("a text that needs more than a line");
    Layout::RebuildNow(box);
    // The text now takes three lines: 40 + 3 × 50.
    EXPECT_FLOAT_EQ(Rectangle::Of(box)->Size().Y, 190);

    // Inactive objects take no room.
    hidden.SetActive(true);
    world.Frame();
    // Switches off the component while its object stays active. Only the padding is left, 20 + 20.
    box.GetInChildren<CanvasText>()->SetEnabled(false);
    world.Frame();
    EXPECT_FLOAT_EQ(Rectangle::Of(box)->Size().Y, 40);
}
