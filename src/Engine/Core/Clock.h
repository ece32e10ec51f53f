#pragma once

#include <cstdint>
#include <memory>

namespace Engine {

/// The source of all times. Tests replace it.
class ClockSource {
public:
    virtual ~ClockSource() = default;

    /// Milliseconds that never go back, not counting sleep; 0 on failure.
    virtual int64_t MonotonicMilliseconds() = 0;
    /// Milliseconds since the machine started, counting sleep; 0 on failure.
    virtual int64_t BootMilliseconds() = 0;
    /// The same clock as MonotonicMilliseconds, in seconds and finer.
    virtual double Seconds() = 0;
    /// 100-nanosecond ticks since the first day of year 1.
    virtual int64_t UtcTicks() = 0;
    /// How far local time is ahead of UTC at that moment, in ticks.
    virtual int64_t LocalOffsetTicks(int64_t utcTicks) = 0;
};

std::unique_ptr<ClockSource> MakeSystemClock();

/// The times of the current frame, and live clocks.
class Clock {
public:
    static constexpr int64_t TicksPerSecond = 10'000'000;
    /// The most by which scaled time advances in a frame; otherwise the game would rush after a pause.
    static constexpr float LargestScaledStep = 1.0f / 3;

    /// Both sums start at that time.
    explicit Clock(std::unique_ptr<ClockSource> source, double startTime = 0);

    /// 1 while the first scene wakes, then one more per frame.
    int FrameCount() const { return _frameCount; }

    /// Seconds since the last frame: the capped time times the time scale, and the true time.
    float DeltaTime() const { return _deltaTime; }
    float UnscaledDeltaTime() const { return _unscaledDeltaTime; }
    /// The sums of both since the start, constant within a frame.
    double Time() const { return _time; }
    double UnscaledTime() const { return _unscaledTime; }
    /// Seconds since the start, read live.
    double RealTime() const;

    float TimeScale() const { return _timeScale; }
    void SetTimeScale(float scale) { _timeScale = scale; }

    int64_t UtcTicks() const { return _source->UtcTicks(); }
    int64_t LocalTicks() const { return UtcTicks() + _source->LocalOffsetTicks(UtcTicks()); }
    ClockSource& Source() const { return *_source; }

    /// Begins the next frame.
    void Advance();

private:
    std::unique_ptr<ClockSource> _source;
    double _startSeconds;
    double _frameSeconds;
    int _frameCount = 1;
    bool _hasBegun = false;
    float _deltaTime = 0;
    float _unscaledDeltaTime = 0;
    float _timeScale = 1;
    double _time = 0;
    double _unscaledTime = 0;
};

} // namespace Engine
