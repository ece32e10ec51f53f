/*
 * Runs an ActivityViewBase in a small scene built from text and checks where it puts its parts.
 * The first test steps the world's clock through timed, interrupted and instant mode changes, then
 * through a shake. The second opens and closes a view to see how its header follows the close
 * action and the header mode. The steps within a test build on the state left by those before
 * them, so their order matters.
 */
#include "Core/Screens/ActivityView.h"

#include "Scripts/CommonUI/WidgetWorld.h"

#include <gtest/gtest.h>

using namespace Client;

TEST(ActivityView, MovesItsPartsFromModeToMode)
{
    WidgetWorld world(R"(
    View + Rectangle + ActivityViewBase modes=[{object=Part changes=[SetActive AnchoredPosition Scale] modes={Default={at=0,0} Select={at=100,0 scale=2,2}}}]
        Part size=50
)");
    auto& view = world.At<ActivityViewBase>("View");
    const Engine::Rectangle& part = *Engine::Rectangle::Of(*view.Object().FindChild("Part"));
    view.SetViewMode(ViewMode::Select, 0.3f);
    world.Wait(0.2);
    EXPECT_GT(part.AnchoredPosition().X, 50);
    // An animation that was interrupted does not restore its mode.
    view.SetViewMode(ViewMode::Locked);
    // The scene's text has no entry for Locked, yet Part is expected at 0, its place in Default.
    EXPECT_EQ(part.AnchoredPosition().X, 0);
    // Longer than the rest of the 0.3 seconds, so an animation that was still running would have
    // moved Part by now.
    world.Wait(0.5);
    EXPECT_EQ(part.AnchoredPosition().X, 0);

    view.SetViewMode(ViewMode::Select, 0.3f);
    world.Wait(0.5);
    EXPECT_EQ(part.AnchoredPosition().X, 100);
    view.Object().SetActive(false);
    view.SetViewMode(ViewMode::Default, 0.3f);
    EXPECT_EQ(part.AnchoredPosition().X, 0) << "An inactive view is not animated";
    EXPECT_EQ(part.Object().LocalScale().X, 1);

    view.Object().SetActive(true);
    view.ShakeView(0.2f, 30);
    world.Wait(0.1);
    EXPECT_NE(Engine::Rectangle::Of(view.Object())->AnchoredPosition(), Engine::Vector2());
    // Cuts the shake off at 0.1 of its 0.2 seconds; the view must not keep the offset it had at
    // that moment.
    view.Object().SetActive(false);
    world.Wait(0.1);
    EXPECT_EQ(Engine::Rectangle::Of(view.Object())->AnchoredPosition(), Engine::Vector2());
}

TEST(ActivityView, HasAHeader)
{
    WidgetWorld world(R"(
    View left=0 right=0 top=0 bottom=0 active=false + ActivityViewBase safeArea=Area title=common.ok shows={currencies=[None]}
        Area left=0 right=0 top=0 bottom=0
)");
    auto& view = world.At<ActivityViewBase>("View");
    view.Object().SetActive(true);
    const auto& close = *view.Object().GetInChildren<GenericButton>();
    EXPECT_FALSE(close.Object().IsActive()) << "No close action";
    view.Object().SetActive(false);
    view.SetOnCloseButtonClick([] {});
    view.SetTitle(QorCore::Language::Literal("Elsewhere"));
    view.Object().SetActive(true);
    EXPECT_TRUE(close.Object().IsActive());
    view.SetHeaderMode(ActivityHeaderMode::Floating);
    EXPECT_FALSE(view.Object().GetInChildren<ViewHeader>()->Object().FindChild("Banner")->IsActive());
    // Ends loading before the world is destroyed.
    world.Frame();
}
