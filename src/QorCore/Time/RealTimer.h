#pragma once

#include "QorCore/Time/TimeProvider.h"

namespace QorCore {

/// Measures real time, including the device's sleep. One that was never started counts from 0 and is not active.
class RealTimer {
public:
    RealTimer() = default;
    explicit RealTimer(int64_t startTime) : _startTime(startTime), _active(true) { }

    static RealTimer Start() { return RealTimer(TimeProvider::MonotonicClockMillis()); }
    /// Until the offset has passed, the elapsed time is negative.
    static RealTimer StartWithOffset(int64_t millis)
    {
        return RealTimer(TimeProvider::MonotonicClockMillis() + millis);
    }

    /// Goes on when the timer is not active.
    int64_t ElapsedMillis() const { return TimeProvider::MonotonicClockMillis() - _startTime; }
    int64_t MillisBehind(const RealTimer& other) const { return _startTime - other._startTime; }

    bool Active() const { return _active; }
    void Deactivate() { _active = false; }

private:
    int64_t _startTime = 0;
    bool _active = false;
};

} // namespace QorCore
