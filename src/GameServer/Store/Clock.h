#pragma once

#include "GameServer/Store/PlayerStore.h"

#include <unordered_map>

namespace GameServer {

/// The server's clock, in whole seconds.
class Clock {
public:
    explicit Clock(Database& database);

    int64_t Now() const;
    /// The server's time for the player. If the machine's clock was once ahead, the player's progress has a later time
    /// than the clock; then the player's time goes on from there.
    int64_t TimeOf(const Player& player);
    /// How far an operation's time may be ahead of the player's. A client that is further ahead would have to wait for
    /// the server.
    static constexpr int MaxSecondsAhead = 30;

    void Move(int64_t seconds) { _shift += seconds; }
    /// By how many seconds it was moved.
    int64_t Shift() const { return _shift; }
    /// Sets the clock forward; a persistent change also holds after a restart. The clock never goes back, or later
    /// operations would have earlier times. When two games set it, the later time counts.
    void MoveOnTo(int64_t time, bool isPersistent);

private:
    Database& _database;
    int64_t _shift = 0;
    /// By how many seconds each player's time is ahead.
    std::unordered_map<BsonObjectId, int64_t> _secondsAhead;
};

} // namespace GameServer
