/*
 * Reads the clocks in the frame step and answers from the stored readings until the next one. The
 * monotonic time is the device's reading plus an adjustment for sleep, measured on waking, on
 * resuming and when the setting changes. The played time adds up the steps of the UTC time from
 * frame to frame and stands still during a pause.
 */
#include "QorCore/Time/TimeProvider.h"

#include "Engine/Data/Describe.h"
#include "QorCore/Components/EnsureSingleton.h"
#include "QorCore/Time/RealTimeQuery.h"

#include <algorithm>

namespace QorCore {

DESCRIBE_CLASS(TimeProvider) { }

Engine::Handle<TimeProvider> TimeProvider::_instance;

TimeProvider& TimeProvider::Instance()
{
    return EnsureSingleton(_instance);
}

void TimeProvider::OnWake()
{
    // A second provider removes itself before it can touch the shared flag.
    if (_instance && _instance != this)
        return Engine::DestroyNow(this);
    _instance = this;
    RealTimeQuery::UseJni = _useAndroidJniTimeQuery.Value();
    Resume();
}

void TimeProvider::OnFrame()
{
    RefreshMonotonicClock();
    if (_isPaused)
        return;
    const int64_t now = Engine::World::Current().Clock().UtcTicks();
    // The date may be set back meanwhile.
    _ticksSinceStartup += std::max<int64_t>(now - _lastFrameTicks, 0);
    _lastFrameTicks = now;
}

void TimeProvider::OnPause(bool isPaused)
{
    if (isPaused)
        _isPaused = true;
    else
        Resume();
}

void TimeProvider::Resume()
{
    _isPaused = false;
    // The adjustment comes first, since the refresh below adds it to the reading.
    RefreshAdjustment();
    RefreshMonotonicClock();
    // Counting restarts from here, which keeps the pause out of the played time.
    _lastFrameTicks = Engine::World::Current().Clock().UtcTicks();
}

void TimeProvider::SetUseAndroidJniTimeQuery(bool use)
{
    _useAndroidJniTimeQuery.SetValue(use);
    RealTimeQuery::UseJni = use;
    // The stored time itself follows with the next refresh.
    RefreshAdjustment();
}

void TimeProvider::RefreshAdjustment()
{
    // The host's clock goes on during sleep by itself.
    _monotonicClockAdjustment = RealTimeQuery::UseJni
        ? 0
        : RealTimeQuery::AndroidBootTimeClockMillis() - RealTimeQuery::MonotonicClockMilliSeconds();
}

void TimeProvider::RefreshMonotonicClock()
{
    _monotonicClockMillis = RealTimeQuery::MonotonicClockMilliSeconds() + _monotonicClockAdjustment;
}

int64_t TimeProvider::TimeMillis() const
{
    constexpr int64_t TicksPerMillisecond = 10'000;
    constexpr int64_t TicksAtEpoch = 621'355'968'000'000'000;
    return (_lastFrameTicks - TicksAtEpoch) / TicksPerMillisecond;
}

double TimeProvider::SecondsSinceStartup() const
{
    return double(_ticksSinceStartup) / double(Engine::Clock::TicksPerSecond);
}

} // namespace QorCore
