#pragma once

#include "GameServer/Store/PlayerStore.h"

#include <unordered_map>

namespace GameServer {

/// The server's clock, in whole seconds.
class Clock {
public:
    explicit Clock(Database& database);

    int64_t Now() const;
    /// The server's time for the player. The machine's clock may once have run ahead, so it begins no earlier than the
    /// progress's and runs on from there.
    int64_t TimeOf(const Player& player);
    /// By how much a player's clock may run before his time. Who is further ahead would have to wait for the server.
    static constexpr int MaxSecondsAhead = 30;

    void Move(int64_t seconds) { _shift += seconds; }
    /// For good when the server is to remember it. It never goes back, or what players do next would seem to have
    /// happened before: of two games that tell the time, the one that is ahead counts.
    void MoveOnTo(int64_t time, bool isPersistent);

private:
    Database& _database;
    int64_t _shift = 0;
    /// How far each player's time is ahead.
    std::unordered_map<BsonObjectId, int64_t> _secondsAhead;
};

} // namespace GameServer
