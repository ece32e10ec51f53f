/*
 * Checks layouts, screen measures and small helpers against numbers worked out by hand. Most tests
 * write a short tree, let WidgetWorld build it and read positions, sizes or scales from the
 * objects. The screen test instead makes its own canvas in a TestWorld, because it changes the
 * size of the screen. The later tests cover helpers for scrolling, links, dates, tasks and copying
 * components.
 */
#include "CommonUI/Buttons/HitArea.h"
#include "CommonUI/CommonUtils.h"
#include "CommonUI/Layout/CenteredGridLayout.h"
#include "CommonUI/Layout/FanLayout.h"
#include "CommonUI/Layout/QorCanvasScaler.h"
#include "CommonUI/Layout/SceneObjectExtensions.h"
#include "CommonUI/Layout/ScreenUtils.h"
#include "Engine/Host/Host.h"
#include "Engine/Host/Screen.h"
#include "Engine/Interface/Image.h"
#include "QorCore/Components/ComponentExtension.h"
#include "Scripts/CommonUI/WidgetWorld.h"

using namespace Client;

TEST(Layouts, FillARectangleWithAGrid)
{
    const Engine::Rect entry {{}, {100, 100}};
    // The scale is the largest at which all entries fit. Five entries of 100 in 500 by 300 do best
    // in three columns and two rows: 500 / 300 and 300 / 200 allow 1.67 and 1.5, and the smaller
    // counts. Three in a column of 1200 with two gaps of 400 keep 400 for 300, hence 4 / 3. No
    // entries or no room give 0.
    const struct {
        Vector2 Parent;
        int Count;
        float Spacing;
        float Scale;
    } cases[] = {
        {{500, 300}, 5, 0, 1.5f},
        {{500, 100}, 5, 0, 1},
        // The spacing leaves no room for a row, but for a column.
        {{300, 600}, 3, 400, 0},
        {{300, 1200}, 3, 400, 4.0f / 3},
        {{500, 300}, 0, 0, 0},
        {{0, 300}, 5, 0, 0},
    };
    for (const auto& [parent, count, spacing, scale] : cases)
        EXPECT_NEAR(CenteredGridLayout({{}, parent}, entry, count, {spacing, spacing}).EntryScale(), scale, 1e-5f);
    // An entry without a size gives 0 too, instead of a division by zero.
    EXPECT_EQ(CenteredGridLayout({{}, {500, 300}}, {}, 5).EntryScale(), 0);

    WidgetWorld world(
        "    Grid size=500,300 + CenteredGridLayoutComponent\n        A\n        B\n        C\n        D\n"
        "        E\n");
    const SceneObject& grid = *world.Page->FindChild("Grid");
    // At scale 1.5 an entry takes 150, so the upper row stands at -150, 0 and 150. The lower row
    // has only two entries and is centred by itself, at -75 and 75.
    EXPECT_EQ(grid.Child(0).LocalPosition(), Engine::Vector3(-150, 75, 0));
    EXPECT_EQ(grid.Child(3).LocalPosition(), Engine::Vector3(-75, -75, 0));
}

TEST(Layouts, HoldCardsAsAFan)
{
    WidgetWorld world("    Three + FanLayout\n        A\n        B\n        C\n    One + FanLayout\n        A\n");
    const SceneObject& three = *world.Page->FindChild("Three");
    EXPECT_EQ(three.Child(0).LocalPosition().X, -250);
    // Angles are read from 0 to 360, so 350 means ten degrees clockwise.
    EXPECT_NEAR(three.Child(2).LocalEulerAngles().Z, 350, 0.01f);
    const SceneObject& one = world.Page->FindChild("One")->Child(0);
    EXPECT_EQ(one.LocalPosition().X, 0);
    EXPECT_EQ(one.LocalEulerAngles().Z, 0);
}

TEST(Layouts, KeepLongTitlesOnTheirSign)
{
    WidgetWorld world("    Short :sign Label.maxWidth=700 Label.text=Title\n"
                      "    Long :sign Label.maxWidth=700 Label.text=\"A title that goes on and on\"\n");
    const auto widthOf
        = [&](const char* sign) { return Engine::Rectangle::Of(*world.Page->FindChild(sign))->Size().X; };
    const auto scaleOf
        = [&](const char* sign) { return world.Page->FindChild(sign)->FindChild("Label")->LocalScale().X; };
    EXPECT_EQ(widthOf("Short"), 476);
    EXPECT_EQ(scaleOf("Short"), 1);
    // The sign stops growing at the maximum width, and from there on the label shrinks instead.
    EXPECT_EQ(widthOf("Long"), 700);
    EXPECT_LT(scaleOf("Long"), 0.9f);
}

TEST(Layouts, TakeTouchesInAnEllipse)
{
    WidgetWorld world("    Area size=200,100 + HitArea elliptic=true\n");
    const auto& area = world.At<HitArea>("Area");
    // The centre is at 540, 960 and the half axes are 100 and 50. 441 is 99 from the centre and
    // still inside. 445, 915 lies within the rectangle, but 0.95² + 0.9² is about 1.71, more than
    // 1, and so outside the ellipse.
    EXPECT_TRUE(area.IsHit({540, 960}));
    EXPECT_TRUE(area.IsHit({441, 960}));
    EXPECT_FALSE(area.IsHit({445, 915}));
}

TEST(ScreenUtils, KnowTheShapeOfTheScreen)
{
    Engine::TestWorld world;
    SceneObject& canvas = SceneObject::Create("Canvas");
    canvas.SetTag("MainCanvas");
    canvas.Add<Engine::Canvas>();
    canvas.Add<QorCanvasScaler>();
    auto& screen = world.Part<Engine::Screen>();
    // The canvas is at least 1080 wide and 2160 high in units. A screen of 1080 by 1920 is
    // therefore scaled by 2160 / 1920 = 1.125, which makes it 1215 wide.
    const struct {
        Vector2 Size;
        Vector2 Canvas;
        bool IsTall, IsWider, IsWide;
    } screens[] = {
        {{1080, 2400}, {1080, 2400}, true, false, false},
        {{1080, 1920}, {1215, 2160}, false, false, false},
        {{1536, 2048}, {1620, 2160}, false, true, true},
    };
    for (const auto& [size, units, isTall, isWider, isWide] : screens) {
        screen.SetSize(size);
        world.Frame();
        const Vector2 shown = ScreenUtils::MainCanvasRectangle().Size();
        EXPECT_NEAR(shown.X, units.X, 0.01f);
        EXPECT_NEAR(shown.Y, units.Y, 0.01f);
        EXPECT_EQ(ScreenUtils::IsTallDisplay(), isTall);
        EXPECT_EQ(ScreenUtils::IsWiderThanDefault(), isWider);
        EXPECT_EQ(ScreenUtils::IsWideDisplay(), isWide);
    }

    screen.SetSize({540, 1080});
    // The rectangle is given by its corner and size, so the area ends at 1030, 50 pixels below the
    // top. The canvas has two units per pixel here, which gives 100 at the top, counted as
    // negative, and 40 at the bottom.
    screen.SetSafeArea(Engine::Rect {{0, 20}, {540, 1010}});
    world.Frame();
    const auto [top, bottom] = ScreenUtils::GetSafeAreaPaddingVertical(ScreenUtils::MainCanvasRectangle());
    EXPECT_NEAR(top, -100, 0.01f);
    EXPECT_NEAR(bottom, 40, 0.01f);
    EXPECT_TRUE(ScreenUtils::HasTopSafeArea());

    ScreenUtils::OverrideSleepTimeout(Engine::Screen::NeverSleep);
    // While the override holds, a new timeout is only remembered; it takes effect once the
    // override is removed.
    ScreenUtils::SetSleepTimeout(60);
    EXPECT_EQ(screen.SleepTimeout(), Engine::Screen::NeverSleep);
    ScreenUtils::RemoveSleepTimeoutOverride();
    EXPECT_EQ(screen.SleepTimeout(), 60);
}

TEST(CommonUtils, ServeScreens)
{
    WidgetWorld world("    Dialog + Image\n");
    // 1 is the top of the list and 0 its end. Where everything fits, as with 400 in 500 below, the
    // result is 1.
    const std::pair<int, float> rows[] = {{0, 1}, {5, 0.3f}, {9, 0}};
    for (const auto& [row, position] : rows)
        EXPECT_NEAR(CommonUtils::GetScrollItemNormalizedPosition(row, 100, 500, 1000), position, 1e-5f);
    EXPECT_EQ(CommonUtils::GetScrollItemNormalizedPosition(3, 100, 500, 400), 1);

    const auto& opened = world.Part<Engine::Host>().Platform().OpenedAddresses;
    CommonUtils::SendEmail("help@example.org?cc=all", "Hello World");
    CommonUtils::OpenURL(" https://example.org ");
    CommonUtils::OpenURL("file:///etc/passwd");
    EXPECT_FALSE(CommonUtils::OpenURL("https://example.org/two words"));
    // Just two of the five calls reach the platform. The ? and = are escaped, so "cc=all" stays
    // part of the address, and the blanks around the link are trimmed.
    EXPECT_EQ(opened,
        Support::List<std::string>(
            {"mailto:help@example.org%3Fcc%3Dall?subject=Hello%20World", "https://example.org"}));
    EXPECT_NE(CommonUtils::GetRandomHash("mira"), CommonUtils::GetRandomHash("mira"));
    // The first second of 1970, and the last one of a leap day.
    EXPECT_EQ(CommonUtils::FormatDateTime(621'355'968'000'000'000), "1970-01-01 00:00:00");
    // One tick of 100 nanoseconds before March: the fraction is cut off, since rounding would show
    // the next day.
    EXPECT_EQ(CommonUtils::FormatDateTime(638'448'479'999'999'999), "2024-02-29 23:59:59");

    auto& image = world.At<Engine::Image>("Dialog");
    const auto& reveal = AnimationStyles::Instance().DialogScaleRevealAnimation;
    const auto task = QorCore::StartTask(image, CommonUtils::ScaleRevealAnimationTask(image.Object(), reveal));
    // The task sets its first scale as soon as it starts, before any frame.
    EXPECT_NEAR(image.Object().LocalScale().X, 0.8f, 1e-5f);
    world.Frame();
    task->Kill();
    // Killed halfway, the animation still leaves the dialog at full size.
    EXPECT_EQ(image.Object().LocalScale().X, 1);

    std::function<void()> release;
    // The task hands out a callback and lives until somebody calls it. It must have begun before
    // release() below, as an empty std::function throws.
    const auto wait = QorCore::StartTask(
        image, CommonUtils::ExecuteAndWaitForRelease([&](std::function<void()> callback) { release = callback; }));
    world.Frame();
    EXPECT_TRUE(wait->IsAlive());
    release();
    world.Frame();
    EXPECT_FALSE(wait->IsAlive());
}

TEST(SceneObjectExtensions, CopyWhatAClassAddsToItsBase)
{
    WidgetWorld world("    Red + Image color=#FF0000 fill=0.3\n    Plain + Image\n    Empty + Rectangle\n");
    auto& red = world.At<Engine::Image>("Red");
    auto& plain = world.At<Engine::Image>("Plain");
    // Another type of component is refused with null, and nothing is copied.
    EXPECT_EQ(SceneObjectExtensions::GetCopyOf(plain, red.GetRectangle()), nullptr);
    EXPECT_EQ(SceneObjectExtensions::GetCopyOf(plain, red), &plain);
    EXPECT_EQ(plain.FillAmount(), 0.3f);
    // The colour is not copied, unlike the fill amount.
    EXPECT_NE(plain.GetColor(), red.GetColor());
    // An object that has such a component already keeps it and only takes the values; "Empty"
    // below gets a new one.
    EXPECT_EQ(&SceneObjectExtensions::CopyComponent(plain.Object(), red), &plain);
    SceneObjectExtensions::CopyComponent(*world.Page->FindChild("Empty"), red);
    EXPECT_EQ(world.At<Engine::Image>("Empty").FillAmount(), 0.3f);
}
