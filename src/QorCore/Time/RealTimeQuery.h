#pragma once

#include <cstdint>

namespace QorCore {

/// The device's own clocks, in milliseconds; 0 when one can't be read. Timers are made with RealTimer.
class RealTimeQuery {
public:
    /// Stands still while the device sleeps, unless the host is asked.
    static int64_t MonotonicClockMilliSeconds();
    /// Goes on while the device sleeps.
    static int64_t AndroidBootTimeClockMillis();

    /// Whether the host's count of the time since boot, with sleep, stands in for the monotonic clock.
    static bool UseJni;
};

} // namespace QorCore
