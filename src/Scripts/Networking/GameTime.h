#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <vector>

namespace Networking {

/// The server's clock: the time that the server told last, plus what has passed on the device's monotonic clock, so
/// that changing the device's date has no effect. For the main thread.
///
/// Game time, on the wire too, is in whole seconds since the start of the year 2000, UTC.
class GameTime {
public:
    using Date = std::chrono::sys_seconds;

    static constexpr Date ReferenceDate = std::chrono::sys_days(std::chrono::year(2000) / 1 / 1);

    /// The monotonic clock in use. The client sets its frame clock, which goes on while the device sleeps.
    static int64_t (*MonotonicClockMillis)();

    static int64_t ServerTimeMillis();
    static int64_t ServerTimeSeconds() { return ServerTimeMillis() / 1000; }

    /// Whether the server has told its time in this run. Until then the clock is not set.
    static bool ServerTimeSynced() { return _serverTimeSynced; }
    /// Calls the action now or as soon as the time is known.
    static void InvokeWhenServerTimeAvailable(std::function<void()> action);

    /// Sets the clock. The time of a login counts only when it is the first of the run or a resync was requested, so
    /// that the clock doesn't jump during play.
    static void UpdateClientServerTimeDiff(int64_t serverTimeSeconds, bool viaLogin);
    static void ForceResyncOnNextLogin() { _forceResyncOnNextLogin = true; }

    static Date GameTimeToDateTime(int64_t gameTime) { return ReferenceDate + std::chrono::seconds(gameTime); }
    static int64_t DateTimeToGameTime(std::chrono::system_clock::time_point date);

    /// 1 in January 2000. Earlier dates throw.
    static int GetMonthsSinceReference(Date date);
    /// 0 in the first seven days and before.
    static int GetWeeksSinceReference(Date date);

private:
    inline static bool _serverTimeSynced = false;
    inline static int64_t _serverTimeMillisAtSync = 0;
    inline static int64_t _clockMillisAtSync = 0;
    inline static std::vector<std::function<void()>> _pendingOnSyncActions;
    inline static bool _forceResyncOnNextLogin = true;
};

} // namespace Networking
