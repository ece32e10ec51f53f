#pragma once

#include "Engine/Interface/Canvas.h"

namespace Client {

/// The screen, compared with the reference of 1080 × 1920 pixels.
class ScreenUtils {
public:
    // How long the screen stays on without a touch, in the units of Screen. An override hides the normal value until it
    // is removed.

    static void SetSleepTimeout(int sleepTimeout);
    static void OverrideSleepTimeout(int sleepTimeout);
    static void RemoveSleepTimeoutOverride();

    // The object tagged "MainCanvas".

    static Engine::Rectangle& MainCanvasRectangle();
    static Engine::Canvas& MainCanvas();
    static Engine::PointerRaycaster& CanvasRaycaster();

    // The margins for camera holes and round corners, in units of a rectangle that is as high as the screen. The upper
    // one is 0 or negative.

    struct PaddingVertical {
        float Top;
        float Bottom;
    };
    static PaddingVertical GetSafeAreaPaddingVertical(const Engine::Rectangle& screenSizeRectangle);
    static bool HasTopSafeArea() { return GetSafeAreaPaddingVertical(MainCanvasRectangle()).Top < 0; }
    /// Insets a rectangle that fills its parent by the margins, measured on the main canvas unless another one is
    /// given.
    static void SetSafeAreaPaddingVertical(
        Engine::Rectangle& safeAreaRectangle, const Engine::Rectangle* screenAreaRectangle = nullptr);

    static float PixelDensityComparedToFullHd();
    static bool IsHighResolution();
    static float ScreenReferenceHorizontalRatio();
    static float ScreenWidthScaleFactor();

    // From the narrowest shape to the widest: tall phones, wider than 16:9, tablets.

    static bool IsTallDisplay();
    static bool IsWiderThanDefault();
    static bool IsWideDisplay();
};

} // namespace Client
