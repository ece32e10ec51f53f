/*
 * Answers questions about the size and shape of the display, and manages the sleep timeout and the
 * insets of the safe area. The screen and the timeout state are parts of the current world, while
 * the main canvas is found by its tag and remembered. Sizes are read anew on each call, so a
 * changed resolution shows at once.
 */
#include "CommonUI/Layout/ScreenUtils.h"

#include "Engine/Core/Scenes.h"
#include "Engine/Core/World.h"
#include "Engine/Host/Screen.h"

namespace Client {

using Engine::Rectangle;
using Engine::Screen;
using Engine::Vector2;

namespace {

constexpr Vector2 FullHd {1080, 1920};

struct SleepTimeout {
    int Normal = Screen::SystemSleep;
    bool IsOverridden = false;
};

Screen& TheScreen()
{
    return Engine::World::Current().Part<Screen>();
}

SleepTimeout& Sleep()
{
    return Engine::World::Current().Part<SleepTimeout>();
}

float HeightToWidth()
{
    const Vector2 size = TheScreen().Size();
    return size.Y / size.X;
}

} // namespace

void ScreenUtils::SetSleepTimeout(int sleepTimeout)
{
    // The value is stored even during an override, so that removing the override applies the
    // latest one.
    Sleep().Normal = sleepTimeout;
    if (!Sleep().IsOverridden)
        TheScreen().SetSleepTimeout(sleepTimeout);
}

void ScreenUtils::OverrideSleepTimeout(int sleepTimeout)
{
    // Overrides do not nest: a second one replaces the first, and a single removal ends both.
    Sleep().IsOverridden = true;
    TheScreen().SetSleepTimeout(sleepTimeout);
}

void ScreenUtils::RemoveSleepTimeoutOverride()
{
    Sleep().IsOverridden = false;
    TheScreen().SetSleepTimeout(Sleep().Normal);
}

Engine::Canvas& ScreenUtils::MainCanvas()
{
    static Engine::Handle<Engine::Canvas> canvas;
    // The handle is kept between calls. Once its canvas is gone it is empty, and the tag is
    // searched again.
    if (!canvas) {
        const Engine::SceneObject* const object = Engine::World::Current().Scenes().FindTagged("MainCanvas");
        canvas = object ? object->Get<Engine::Canvas>() : nullptr;
    }
    return *canvas;
}

Rectangle& ScreenUtils::MainCanvasRectangle()
{
    return *Rectangle::Of(MainCanvas().Object());
}

Engine::PointerRaycaster& ScreenUtils::CanvasRaycaster()
{
    return MainCanvas().Object().Require<Engine::PointerRaycaster>();
}

ScreenUtils::PaddingVertical ScreenUtils::GetSafeAreaPaddingVertical(const Rectangle& screenSizeRectangle)
{
    // Converts pixels to units. A rectangle 1920 high on a screen of 2400 pixels gives 0.8, so a
    // safe area from 60 to 2300 yields a top of -80 and a bottom of 48.
    const float units = screenSizeRectangle.Size().Y / TheScreen().Size().Y;
    const Engine::Rect safe = TheScreen().SafeArea();
    return {.Top = (safe.Max().Y - TheScreen().Size().Y) * units, .Bottom = safe.Min.Y * units};
}

void ScreenUtils::SetSafeAreaPaddingVertical(Rectangle& safeAreaRectangle, const Rectangle* screenAreaRectangle)
{
    const auto [top, bottom]
        = GetSafeAreaPaddingVertical(screenAreaRectangle ? *screenAreaRectangle : MainCanvasRectangle());
    // The horizontal offsets become 0 as well, so any earlier inset at the sides is lost.
    safeAreaRectangle.SetOffsetMax({0, top});
    safeAreaRectangle.SetOffsetMin({0, bottom});
}

float ScreenUtils::PixelDensityComparedToFullHd()
{
    const Vector2 share = TheScreen().Size() / FullHd;
    // The smaller share counts: 1080 × 2400 gives 1, although its height alone would give 1.25.
    return std::min(share.X, share.Y);
}

bool ScreenUtils::IsHighResolution()
{
    const Vector2 size = TheScreen().Size();
    return std::max(size.X, size.Y) > 1200;
}

float ScreenUtils::ScreenReferenceHorizontalRatio()
{
    return FullHd.X / TheScreen().Size().X;
}

float ScreenUtils::ScreenWidthScaleFactor()
{
    return MainCanvasRectangle().Size().X / FullHd.X;
}

bool ScreenUtils::IsTallDisplay()
{
    // The limits lie slightly beside common shapes, so that these fall clearly on one side: 18:9
    // is 2 and counts as tall, 16:9 is about 1.78 and not wider than the default, 4:3 is about
    // 1.33 and wide.
    return HeightToWidth() > 1.98f;
}

bool ScreenUtils::IsWiderThanDefault()
{
    return HeightToWidth() < 1.75f;
}

bool ScreenUtils::IsWideDisplay()
{
    return HeightToWidth() < 1.35f;
}

} // namespace Client
