/*
 * Reads the system's clocks and derives the times of a frame from them. Advance samples the source
 * once and stores the step and the sums, which then hold until its next call, while RealTime asks
 * the source each time.
 */
#include "Clock.h"

#include <algorithm>
#include <chrono>
#include <ctime>

namespace Engine {

namespace {

constexpr int64_t TicksUntil1970 = 621'355'968'000'000'000;

class SystemClock final : public ClockSource {
public:
    int64_t MonotonicMilliseconds() override { return Read(CLOCK_MONOTONIC) / 1'000'000; }
    int64_t BootMilliseconds() override { return Read(BootClock) / 1'000'000; }
    double Seconds() override { return double(Read(CLOCK_MONOTONIC)) / 1e9; }

    int64_t UtcTicks() override
    {
        const auto now = std::chrono::system_clock::now().time_since_epoch();
        // A tick is 100 nanoseconds, hence the division.
        return TicksUntil1970 + std::chrono::duration_cast<std::chrono::nanoseconds>(now).count() / 100;
    }

    int64_t LocalOffsetTicks(int64_t utcTicks) override
    {
        // time_t counts seconds from 1970, so that part is taken off first. An offset of one hour
        // comes back as 36,000,000,000 ticks.
        const std::time_t time = std::time_t((utcTicks - TicksUntil1970) / Clock::TicksPerSecond);
        std::tm local {};
        return localtime_r(&time, &local) ? int64_t(local.tm_gmtoff) * Clock::TicksPerSecond : 0;
    }

private:
#ifdef CLOCK_BOOTTIME
    static constexpr clockid_t BootClock = CLOCK_BOOTTIME;
#else
    static constexpr clockid_t BootClock = CLOCK_MONOTONIC;
#endif

    static int64_t Read(clockid_t clock)
    {
        std::timespec time {};
        return clock_gettime(clock, &time) == 0 ? int64_t(time.tv_sec) * 1'000'000'000 + time.tv_nsec : 0;
    }
};

} // namespace

std::unique_ptr<ClockSource> MakeSystemClock()
{
    return std::make_unique<SystemClock>();
}

// With a start time of 5 and a source at 100, _startSeconds is 95, so RealTime begins at 5 as
// well.
Clock::Clock(std::unique_ptr<ClockSource> source, double startTime)
    : _source(std::move(source)),
      _startSeconds(_source->Seconds() - startTime),
      _frameSeconds(_source->Seconds()),
      _time(startTime),
      _unscaledTime(startTime)
{
}

double Clock::RealTime() const
{
    return _source->Seconds() - _startSeconds;
}

void Clock::Advance()
{
    // The time before the first frame counts as a part of it.
    if (_hasBegun)
        ++_frameCount;
    _hasBegun = true;

    const double now = _source->Seconds();
    _unscaledDeltaTime = float(std::max(now - _frameSeconds, 0.0));
    // The cap applies before the scale: after a pause of 2 seconds at scale 0.5, unscaled time
    // grows by 2 and scaled time by a sixth.
    _deltaTime = std::min(_unscaledDeltaTime, LargestScaledStep) * _timeScale;
    _frameSeconds = now;
    _unscaledTime += double(_unscaledDeltaTime);
    _time += double(_deltaTime);
}

} // namespace Engine
