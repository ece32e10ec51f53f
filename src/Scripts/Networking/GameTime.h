#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <vector>

namespace Networking {

/// The server's clock as the client knows it: the time that the server last told, moved on by the device's monotonic
/// clock, so that nobody gains anything by setting the device's date. For the main thread.
///
/// Game time, on the wire too, is in whole seconds since the start of the year 2000, UTC.
class GameTime {
public:
    using Date = std::chrono::sys_seconds;

    static constexpr Date ReferenceDate = std::chrono::sys_days(std::chrono::year(2000) / 1 / 1);

    /// What the time is moved on by, in milliseconds. The client puts its frame clock in, which counts sleep.
    static int64_t (*MonotonicClockMillis)();

    static int64_t ServerTimeMillis();
    static int64_t ServerTimeSeconds() { return ServerTimeMillis() / 1000; }

    /// Whether the server has told its time in this run. Until then the time means nothing.
    static bool ServerTimeSynced() { return _serverTimeSynced; }
    /// Calls the action now or as soon as the time is known.
    static void InvokeWhenServerTimeAvailable(std::function<void()> action);

    /// Takes over a time that the server told. One that came with a login counts only when it is the first of the run,
    /// or was asked for: the clock must not leap while the player plays.
    static void UpdateClientServerTimeDiff(int64_t serverTimeSeconds, bool viaLogin);
    static void ForceResyncOnNextLogin() { _forceResyncOnNextLogin = true; }

    static Date GameTimeToDateTime(int64_t gameTime) { return ReferenceDate + std::chrono::seconds(gameTime); }
    static int64_t DateTimeToGameTime(std::chrono::system_clock::time_point date);

    /// 1 in January 2000, which has to have begun.
    static int GetMonthsSinceReference(Date date);
    /// 0 in the first seven days, and before.
    static int GetWeeksSinceReference(Date date);

private:
    inline static bool _serverTimeSynced = false;
    inline static int64_t _serverTimeMillisAtSync = 0;
    inline static int64_t _clockMillisAtSync = 0;
    inline static std::vector<std::function<void()>> _pendingOnSyncActions;
    inline static bool _forceResyncOnNextLogin = true;
};

} // namespace Networking
