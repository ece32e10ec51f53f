/*
 * Keeps the server's clock as a pair of values taken at the same moment, the server's time and the
 * monotonic clock, and adds what has passed since. Actions that need the time wait in a list until
 * the first update.
 */
#include "Networking/GameTime.h"

#include "Support/GLH.h"
#include "Support/QorLog.h"

namespace Networking {

using namespace Support;
using namespace std::chrono;

int64_t (*GameTime::MonotonicClockMillis)()
    = [] { return int64_t(duration_cast<milliseconds>(steady_clock::now().time_since_epoch()).count()); };

int64_t GameTime::ServerTimeMillis()
{
    // Synced to 1000000 at clock 5000, a clock of 7500 gives 1002500.
    return _serverTimeMillisAtSync + MonotonicClockMillis() - _clockMillisAtSync;
}

void GameTime::InvokeWhenServerTimeAvailable(std::function<void()> action)
{
    if (_serverTimeSynced)
        action();
    else
        _pendingOnSyncActions.push_back(std::move(action));
}

void GameTime::UpdateClientServerTimeDiff(int64_t serverTimeSeconds, bool viaLogin)
{
    const bool isApplied = !viaLogin || _forceResyncOnNextLogin || !_serverTimeSynced;
    _forceResyncOnNextLogin = false;
    QorLog::Info("Server time offset: " + std::to_string(serverTimeSeconds - MonotonicClockMillis() / 1000));
    if (_serverTimeSynced) {
        // Has to run before the new values are stored, as it compares with the old clock.
        QorLog::Info("Offset change: " + std::to_string(serverTimeSeconds - ServerTimeSeconds())
            + (isApplied ? "" : " (not applied)"));
    }

    if (isApplied) {
        _serverTimeMillisAtSync = serverTimeSeconds * 1000;
        _clockMillisAtSync = MonotonicClockMillis();
    }
    // Set before the actions run, so one that registers another has it called at once.
    _serverTimeSynced = true;
    for (const auto& action : std::exchange(_pendingOnSyncActions, {}))
        action();
}

int64_t GameTime::DateTimeToGameTime(system_clock::time_point date)
{
    return duration_cast<seconds>(date - ReferenceDate).count();
}

int GameTime::GetMonthsSinceReference(Date date)
{
    GLH::Assert(date > ReferenceDate);
    const year_month_day day(floor<days>(date));
    // March 2021 gives 21 * 12 + 3 = 255.
    return (int(day.year()) - 2000) * 12 + int(unsigned(day.month()));
}

int GameTime::GetWeeksSinceReference(Date date)
{
    // January 7 gives 0 and January 8 gives 1.
    return date < ReferenceDate ? 0 : int(duration_cast<weeks>(date - ReferenceDate).count());
}

} // namespace Networking
