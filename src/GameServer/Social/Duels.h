#pragma once

#include "GameLogic/Pvp/OpponentData.h"
#include "GameLogic/Pvp/PvpOperations.h"
#include "GameLogic/Pvp/PvpResult.h"
#include "GameServer/World.h"
#include "Networking/Messages/LeaderboardMessages.h"

namespace GameLogic {
class FinishBattleOperation;
}

namespace GameServer {

struct TestSwitches;

/// Battles against others: whom a player meets, how it went, and who is the best.
///
/// A duel moves the trophies of both. Who was attacked gets the result as a pending operation, and it stands in his
/// history once he has taken it over.
class Duels {
public:
    Duels(World& world, Database& database, TestSwitches& switches);

    /// Somebody to fight: another player with as many trophies, or an invented one whose deck fits. Who was found for a
    /// request comes again for its operation, whatever has become of him.
    Ref<OpponentDataResponse> FindOpponent(const Player& player, const RequestOpponentOperation& search);

    void OnFinished(const Player& player, const FinishBattleOperation& battle, int trophiesBefore);
    void OnAttackApplied(const Player& player, const Ref<PvpResult>& result) { AddToHistory(player, result); }
    /// Lets an invented player attack.
    void Attack(const Player& defender, int64_t time);

    /// A new player's keeps nothing until it is initialised.
    Ref<PvpHistory> HistoryOf(const BsonObjectId& player);
    Ref<LeaderboardResponse> GetLeaderboard(const BsonObjectId& player);

private:
    Ref<OpponentDataResponse> Search(const Player& player, bool wantsAnother);
    /// Such an opponent waits for the player, so that nobody gets another one for nothing.
    bool HasUnfoughtOpponent(const Player& player);
    /// A player who can be attacked, or none.
    Ref<OpponentData> FindRival(const Player& player, IRandom& random);
    Ref<OpponentData> InventOpponent(const Player& player, IRandom& random) const;
    /// One with about as many trophies.
    Ref<PlayerData> PickInventedPlayer(int trophies, IRandom& random) const;
    void AddToHistory(const Player& player, const Ref<PvpResult>& result);
    /// Moves the trophies of who was attacked.
    void Suffer(const BsonObjectId& defender, const Ref<PvpResult>& result);

    World& _world;
    Database& _database;
    TestSwitches& _switches;
};

} // namespace GameServer
