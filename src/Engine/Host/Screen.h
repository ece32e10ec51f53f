#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Math/Rect.h"

#include <optional>

namespace Engine {

/// The screen that shows the game. Sizes and positions are pixels from the bottom left corner. The window keeps it up
/// to date; tests set the values that they need.
class Screen {
public:
    /// Sleep timeouts: the screen stays on while the game runs, or follows the system's setting.
    static constexpr int NeverSleep = -1;
    static constexpr int SystemSleep = -2;

    Vector2 Size() const { return _size; }
    /// 0 when it is unknown.
    float Dpi() const { return _dpi; }
    /// The part that no camera hole and no rounded corner covers.
    Rect SafeArea() const { return _safeArea.value_or(Rect {{}, _size}); }

    /// One of the two constants.
    int SleepTimeout() const { return _sleepTimeout; }
    void SetSleepTimeout(int timeout) { _sleepTimeout = timeout; }

    /// Frames per second; -1 is as many as the display shows.
    int TargetFrameRate() const { return _targetFrameRate; }
    void SetTargetFrameRate(int rate) { _targetFrameRate = rate; }

    /// After the size or the safe area changed.
    Event<> Changed;

    void SetSize(Vector2 size);
    void SetDpi(float dpi) { _dpi = dpi; }
    /// None means the whole screen.
    void SetSafeArea(std::optional<Rect> area);

private:
    Vector2 _size {1080, 1920};
    float _dpi = 0;
    std::optional<Rect> _safeArea;
    int _sleepTimeout = SystemSleep;
    int _targetFrameRate = 60;
};

} // namespace Engine
