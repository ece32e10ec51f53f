#pragma once

#include "GameLogic/Pvp/OpponentData.h"
#include "GameLogic/Pvp/PvpOperations.h"
#include "GameLogic/Pvp/PvpResult.h"
#include "GameServer/World.h"

namespace GameServer {

struct TestSwitches;

/// Battles against others: whom a player meets, and how it went.
class Duels {
public:
    Duels(World& world, Database& database, TestSwitches& switches);

    /// Somebody to fight. The same seed finds the same one.
    Ref<OpponentDataResponse> FindOpponent(const Player& player, const RequestOpponentOperation& search, int seed);

    void AddToHistory(const Player& player, const List<Ref<PvpResult>>& results);
    /// A new player's keeps nothing until it is initialised.
    Ref<PvpHistory> HistoryOf(const BsonObjectId& player);

private:
    /// Such an opponent waits for the player, so that nobody gets another one for nothing.
    bool HasUnfoughtOpponent(const Player& player);

    World& _world;
    Database& _database;
    TestSwitches& _switches;
};

} // namespace GameServer
