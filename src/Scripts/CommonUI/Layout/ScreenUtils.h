#pragma once

#include "Engine/Interface/Canvas.h"

namespace Client {

/// The screen, measured against the one that the game was first drawn for: 1080 × 1920 pixels.
class ScreenUtils {
public:
    // How long the screen stays on without a touch, as Screen counts it. An override stands above what is set until it
    // is removed.

    static void SetSleepTimeout(int sleepTimeout);
    static void OverrideSleepTimeout(int sleepTimeout);
    static void RemoveSleepTimeoutOverride();

    // What is tagged "MainCanvas".

    static Engine::Rectangle& MainCanvasRectangle();
    static Engine::Canvas& MainCanvas();
    static Engine::PointerRaycaster& CanvasRaycaster();

    // What camera holes and round corners take at the upper and lower edge, in units of a rectangle that is as high as
    // the screen. The upper one is counted upwards, so it is negative.

    struct PaddingVertical {
        float Top;
        float Bottom;
    };
    static PaddingVertical GetSafeAreaPaddingVertical(const Engine::Rectangle& screenSizeRectangle);
    static bool HasTopSafeArea() { return GetSafeAreaPaddingVertical(MainCanvasRectangle()).Top < 0; }
    /// Keeps the rectangle, which fills its parent, out of there. Without another one the main canvas is the measure.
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
