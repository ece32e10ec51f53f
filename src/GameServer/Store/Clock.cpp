/*
 * Adds a stored shift to the host's time, and keeps a lead for each player whose progress is later
 * than that.
 */
#include "GameServer/Store/Clock.h"

#include "Support/RulesHost.h"

namespace GameServer {

Clock::Clock(Database& database) : _database(database)
{
    _database.Define("clock (id INTEGER PRIMARY KEY, shift INTEGER)");
    _shift = _database.First<int64_t>("SELECT shift FROM clock").value_or(0);
}

int64_t Clock::Now() const
{
    return RulesHost::ServerTimeSeconds() + _shift;
}

int64_t Clock::TimeOf(const Player& player)
{
    const int64_t now = Now();
    // A new player's lead starts at 0 and is taken over without tolerance: at 1000, progress of
    // 1100 gives a lead of 100. At 1010 the player's time is 1110, and progress up to 1140 leaves
    // the lead alone.
    const auto [entry, isFirst] = _secondsAhead.try_emplace(player.Id, 0);
    int64_t& ahead = entry->second;
    // Without this limit, the tolerance of each operation would add up.
    if (player.Progress->Time > now + ahead + (isFirst ? 0 : MaxSecondsAhead))
        ahead = player.Progress->Time - now;
    return now + ahead;
}

void Clock::MoveOnTo(int64_t time, bool isPersistent)
{
    if (time <= Now())
        return;
    _shift += time - Now();
    // The leads were measured against the old shift, so TimeOf has to measure them anew.
    _secondsAhead.clear();
    if (isPersistent)
        _database.Run("REPLACE INTO clock VALUES (1, ?)", _shift);
}

} // namespace GameServer
