/*
 * Checks how rectangles compute their place within a parent and keep it up to date. The first test
 * loads children described in words and compares them with places worked out by hand; the others
 * change objects step by step, each step starting from what the earlier ones left. Y counts
 * upwards.
 */
#include "Engine/Interface/Rectangle.h"

#include "Engine/Data/Describe.h"
#include "Engine/TestWorld.h"

using namespace Engine;

namespace {

/// Counts the changes of its rectangle.
class Ruler : public Component, public ResizeListener {
    DESCRIBED_CLASS(Ruler, Component);

public:
    void OnResized() override
    {
        ++Count;
        Seen = Rectangle::Of(Object())->Size();
    }

    int Count = 0;
    Vector2 Seen;
};

DESCRIBE_CLASS(Ruler) { }

Rectangle& Inside(const SceneObject& object, std::string_view name)
{
    return *Rectangle::Of(*object.FindChild(name));
}

/// The rectangle in the space of its parent.
Rect PlaceOf(const Rectangle& rectangle)
{
    // The local position is that of the pivot, and Area is relative to the pivot, so the sum is
    // the lower left corner: for Default, 200,100 plus -50,-50 gives 150,50.
    return {rectangle.Object().LocalPosition().XY() + rectangle.Area().Min, rectangle.Size()};
}

} // namespace

TEST(Rectangle, TakesItsPlaceFromAFewWords)
{
    TestWorld world;
    world.AddFile("panel.tree", R"(
Panel + Rectangle size=400,200 pivot=0,0
    Default
    Middle size=40,20 at=10,-5
    Left left=10 size=40,20
    Corner right=10 top=20 size=40,20 pivot=0,0
    Filling left=10 right=20 top=30 bottom=40 pivot=0.3,1
    Half anchorMin=0,0 anchorMax=0.5,1 size=0 at=1,1
    Freed :filling left=none size=40,20
    # Of an edge and a place along the same axis, what is said later counts; 0 says nothing.
    Moved :hanging at=30,0
    Raised :hanging at=0,30
    Centred :hanging left=none
    Shifted :filling at=5,0
    Hung at=30,0 left=10 size=40,20
preset hanging + Rectangle left=10 size=40,20
preset filling + Rectangle left=0 right=0 top=0 bottom=0
)");
    const SceneObject& panel = *world.Resources().Load<SceneObject>("panel");
    // Corner: 400 - 10 - 40 = 350 and 200 - 20 - 20 = 160. Freed loses its left edge but keeps
    // right=0, so its width of 40 ends at 400, while top and bottom still give it a height of 200,
    // whatever its size says.
    const std::pair<const char*, Rect> places[] = {
        {"Default", {{150, 50}, {100, 100}}},
        {"Middle", {{190, 85}, {40, 20}}},
        {"Left", {{10, 90}, {40, 20}}},
        {"Corner", {{350, 160}, {40, 20}}},
        {"Filling", {{10, 40}, {370, 130}}},
        {"Half", {{1, 1}, {200, 200}}},
        {"Freed", {{360, 0}, {40, 200}}},
        {"Moved", {{210, 90}, {40, 20}}},
        {"Raised", {{10, 120}, {40, 20}}},
        {"Centred", {{180, 90}, {40, 20}}},
        {"Shifted", {{5, 0}, {400, 200}}},
        {"Hung", {{10, 90}, {40, 20}}},
    };
    for (const auto& [name, place] : places) {
        const Rect found = PlaceOf(Inside(panel, name));
        EXPECT_LT(Vector2::Distance(found.Min, place.Min), 0.01) << name << found.Min.X << "," << found.Min.Y;
        EXPECT_LT(Vector2::Distance(found.Size, place.Size), 0.01) << name << found.Size.X << "," << found.Size.Y;
    }
}

TEST(Rectangle, IsRightWithinEveryCall)
{
    TestWorld world;
    SceneObject& parent = SceneObject::Create("Parent");
    parent.Add<Rectangle>().SetSize({200, 100});
    SceneObject& child = SceneObject::Create("Child", &parent);
    Rectangle& rectangle = *Rectangle::Of(child);
    auto& ruler = SceneObject::Create("Grandchild", &child).Add<Ruler>();
    Rectangle::Of(ruler.Object())->SetAnchors({0, 0}, {1, 1});
    // The child is 100,100 now, so the grandchild adds nothing to its anchors' span and follows
    // the child exactly.
    Rectangle::Of(ruler.Object())->SetSize({100, 100});
    ruler.Count = 0;

    // The size beyond the anchors stays: 100,100 is added to the parent's 200,100.
    rectangle.SetAnchors({0, 0}, {1, 1});
    EXPECT_EQ(rectangle.Size(), Vector2(300, 200));
    EXPECT_EQ(ruler.Seen, Vector2(300, 200));
    EXPECT_EQ(ruler.Count, 1);

    rectangle.SetOffsetMin({10, 20});
    // Each offset moves one corner and leaves the other. The parent spans -100,-50 to 100,50, so
    // both offsets together leave -90,-30 to 70,10.
    EXPECT_EQ(rectangle.OffsetMax(), Vector2(50, 50));
    rectangle.SetOffsetMax({-30, -40});
    EXPECT_EQ(rectangle.OffsetMin(), Vector2(10, 20));
    EXPECT_EQ(PlaceOf(rectangle), (Rect {{-90, -30}, {160, 40}}));
    Rectangle::Of(parent)->SetSize(Axis::Horizontal, 400);
    EXPECT_EQ(PlaceOf(rectangle), (Rect {{-190, -30}, {360, 40}}));

    // The local and the anchored position follow each other.
    rectangle.SetAnchors({1, 1}, {1, 1});
    rectangle.SetSize({50, 50});
    child.SetLocalPosition({0, 0, 7});
    // The anchors are at the parent's upper right corner, 200,50, and the pivot is at 0,0. Setting
    // the anchored position must leave z alone.
    EXPECT_EQ(rectangle.AnchoredPosition(), Vector2(-200, -50));
    rectangle.SetAnchoredPosition({-20, -10});
    EXPECT_EQ(child.LocalPosition(), Vector3(180, 40, 7));

    parent.SetLocalPosition({1000, 0, 0});
    parent.SetLocalScale({2, 2, 0});
    // The child spans 155,15 to 205,65 in its parent; doubled and moved by 1000, that is 1310,30
    // to 1410,130. The lower left corner counts as inside, the right edge doesn't.
    const auto corners = rectangle.WorldCorners();
    EXPECT_EQ(corners[0].XY(), Vector2(1310, 30));
    EXPECT_EQ(corners[1].XY(), Vector2(1310, 130));
    EXPECT_EQ(corners[2].XY(), Vector2(1410, 130));
    EXPECT_TRUE(rectangle.Contains({1310, 30}));
    EXPECT_FALSE(rectangle.Contains({1410, 100}));
}

TEST(Rectangle, KeepsItsPlaceOrItsValuesUnderANewParent)
{
    TestWorld world;
    SceneObject& small = SceneObject::Create("Small");
    small.Add<Rectangle>().SetSize({100, 100});
    SceneObject& large = SceneObject::Create("Large");
    large.Add<Rectangle>().SetSize({300, 300});
    large.SetLocalPosition({500, 0, 0});
    SceneObject& child = SceneObject::Create("Child", &small);
    // Small's right edge is at 50, so the centre is at 50 - 10 - 20 / 2 = 30.
    Rectangle::Of(child)->SetInset(Edge::Right, 10, 20);
    EXPECT_EQ(child.Position(), Vector3(30, 0, 0));

    child.SetParent(&large, Keep::World);
    EXPECT_EQ(child.Position(), Vector3(30, 0, 0));
    child.SetParent(&small, Keep::World);
    // The inset now counts from Large's right edge at 650, hence 650 - 10 - 10 = 630.
    child.SetParent(&large, Keep::Local);
    EXPECT_EQ(child.Position(), Vector3(630, 0, 0));

    // Objects in the world get a rectangle at their position.
    SceneObject& thing = SceneObject::Create("Thing");
    SceneObject& part = SceneObject::Create("Part", &thing);
    part.SetLocalPosition({5, 6, 0});
    thing.SetLocalPosition({70, 80, 0});
    thing.SetParent(&large, Keep::World);
    EXPECT_EQ(part.Position(), Vector3(75, 86, 0));
    EXPECT_TRUE(Rectangle::Of(part));
}
