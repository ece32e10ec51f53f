/*
 * Checks helpers that work on trees of scene objects and on their graphics: showing, finding and
 * destroying children, color animations, pausing a button, and filling a list with one view for
 * each definition. Trees are written as text files, loaded as templates and copied into a test
 * world. Several results appear only after a frame, because destruction and animations are carried
 * out as the world moves on.
 */
#include "QorCore/UI/UiTools.h"

#include "Engine/Data/Describe.h"
#include "Engine/Interface/Image.h"
#include "Engine/TestWorld.h"
#include "Engine/Widgets/Button.h"
#include "QorCore/UI/EngineTools.h"

using namespace QorCore;

namespace {

// The least that a list can be filled with: it keeps the number it was given so that the test can
// read it.
class NumberView : public Engine::Component, public IHasDefinition<int> {
    DESCRIBED_CLASS(NumberView, Engine::Component);

public:
    void SetDefinition(const int& definition) override { Shown = definition; }

    int Shown = 0;
};

DESCRIBE_CLASS(NumberView) { }

} // namespace

TEST(UiTools, ShowsFindsAndClearsChildren)
{
    Engine::TestWorld world;
    world.AddFile("panel.tree", R"(
Panel
    First tag=row
        Inner tag=row + Image
    Second tag=row + Image
    Third
)");
    SceneObject& panel = Engine::Copy(*world.Resources().Load<SceneObject>("panel"));
    // The number is how many children stay on, counted from the first; the rest are switched off.
    UiTools::SetChildrenActive(panel, 2);
    EXPECT_TRUE(panel.Child(1).IsActive());
    EXPECT_FALSE(panel.Child(2).IsActive());

    const List<SceneObject*> rows = UiTools::FindChildrenWithTag(panel, "row");
    ASSERT_EQ(rows.Count(), 3);
    // The rows come depth first, a parent before its children: First, Inner, Second.
    EXPECT_EQ(UiTools::GetHierarchyPath(*rows[1]), "/Panel/First/Inner");
    EXPECT_FALSE(UiTools::FindComponentInChildWithTag<Engine::Graphic>(panel, "row")) << "The first row has none";
    // The search looks at the first tagged object below the given one and doesn't go on if the
    // component is missing there. From the panel that is First, from First it is Inner.
    auto* const inner = UiTools::FindComponentInChildWithTag<Engine::Graphic>(panel.Child(0), "row");
    ASSERT_TRUE(inner);
    EXPECT_EQ(&inner->Object(), rows[1]);
    UiTools::SetMaskable(panel, false);
    // Inner is a grandchild of the panel, so the setting goes down the whole tree.
    EXPECT_FALSE(inner->IsMaskable());
    UiTools::SetAlpha(*inner, 0.5f);
    EXPECT_EQ(inner->GetColor(), Engine::Color::White.WithAlpha(0.5f));

    UiTools::DestroyAllChildrenExceptFirstImmediate(panel);
    EXPECT_EQ(panel.ChildCount(), 1);
    UiTools::DestroyAllChildren(panel);
    // The child is still counted until the frame is over, unlike after the immediate form above.
    EXPECT_EQ(panel.ChildCount(), 1);
    world.Frame();
    EXPECT_EQ(panel.ChildCount(), 0);
}

TEST(UiTools, BlinksAndPausesButtons)
{
    Engine::TestWorld world;
    auto& image = SceneObject::Create("Button").Add<Engine::Image>();
    constexpr Engine::Color Red {1, 0, 0};
    const auto blink = StartTask(image, UiTools::BlinkColors(image, Engine::Color::White, Red));
    int redFrames = 0;
    // 60 frames of 0.01 give the blinking 0.6 seconds to finish.
    for (int i = 0; i < 60; ++i) {
        world.Frame(0.01);
        // Counts frames of pure red only; mixed colors on the way don't count.
        redFrames += image.GetColor() == Red;
    }
    EXPECT_FALSE(blink->IsAlive());
    EXPECT_GT(redFrames, 4);
    EXPECT_EQ(image.GetColor(), Engine::Color::White);
    // A count of -1 repeats without end, so only Kill stops it.
    const auto endless = StartTask(image, UiTools::TweenColors(image, Engine::Color::White, Red, 0.5f, 0, -1));
    world.Frame(0.2);
    EXPECT_NE(image.GetColor(), Engine::Color::White);
    endless->Kill();
    // Killing the task puts the first color back at once, without another frame.
    EXPECT_EQ(image.GetColor(), Engine::Color::White);

    auto& button = image.Object().Add<Engine::PlainButton>();
    UiTools::SetNonInteractableTemporarily(button, 0.5f);
    EXPECT_FALSE(button.IsInteractable());
    world.Frame(0.4);
    EXPECT_FALSE(button.IsInteractable());
    // 0.4 + 0.2 is past the 0.5 of the pause. The extra frame below is needed because a delayed
    // action runs one frame after its wait.
    world.Frame(0.2);
    world.Frame();
    EXPECT_TRUE(button.IsInteractable());
}

TEST(UiTools, MakesAViewForEachDefinition)
{
    Engine::TestWorld world;
    world.AddFile("row.tree", "Row + NumberView");
    const SceneObject& row = *world.Resources().Load<SceneObject>("row");
    SceneObject& list = SceneObject::Create("List");
    List<Engine::Handle<NumberView>> views;
    UiTools::InstantiateListFromDefinitions(List<int> {1, 2}, list, row, views);
    // Takes the same views again and must replace the first two rows: three children remain after
    // a frame, not five.
    UiTools::InstantiateListFromDefinitions(List<int> {5, 6, 7}, list, row, views);
    world.Frame();
    ASSERT_EQ(list.ChildCount(), 3);
    // Each row is named after its definition.
    EXPECT_EQ(list.Child(2).Name(), "7");
    EXPECT_EQ(views[2]->Shown, 7);
}

TEST(EngineTools, FindsOutlineAndTexturePlaces)
{
    const Vector2 corners[] = {{0, 1}, {-1, 0}, {1, 0}, {0, -1}, {0, 0}};
    const Vector2 uv[] = {{0.5f, 1}, {0, 0.5f}, {1, 0.5f}, {0.5f, 0}, {0.5f, 0.5f}};
    // The last corner lies inside the outline and must appear on neither side. Both sides run from
    // top to bottom and share their end points.
    const SpriteData data(corners, uv, {});
    EXPECT_EQ(data.ConvexHullLeft(), (std::vector<Vector2> {{0, 1}, {-1, 0}, {0, -1}}));
    EXPECT_EQ(data.ConvexHullRight(), (std::vector<Vector2> {{0, 1}, {1, 0}, {0, -1}}));
    // The places in the texture are corner * 0.5 + 0.5: the corner (-1, 0) lies at (0, 0.5).
    EXPECT_EQ(data.UVScale, Vector2(0.5f, 0.5f));
    EXPECT_EQ(data.UVOffset, Vector2(0.5f, 0.5f));
}
