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

/// Battles against other players: opponents, results and the ranking.
///
/// A duel changes the trophies of both players. The defender gets the result as a pending operation, and it is added to
/// their history once they have applied it.
class Duels {
public:
    Duels(World& world, Database& database, TestSwitches& switches);

    /// Finds an opponent: another player with a similar number of trophies, or an invented one with a similar deck. The
    /// operation that follows a request gets the same opponent, even if that player has changed meanwhile.
    Ref<OpponentDataResponse> FindOpponent(const Player& player, const RequestOpponentOperation& search);

    void OnFinished(const Player& player, const FinishBattleOperation& battle, int trophiesBefore);
    void OnAttackApplied(const Player& player, const Ref<PvpResult>& result) { AddToHistory(player, result); }
    /// Simulates an attack by an invented player.
    void Attack(const Player& defender, int64_t time);

    /// A new history must be initialised before results can be added.
    Ref<PvpHistory> HistoryOf(const BsonObjectId& player);
    Ref<LeaderboardResponse> GetLeaderboard(const BsonObjectId& player);

private:
    Ref<OpponentDataResponse> Search(const Player& player, bool wantsAnother);
    /// Whether the current opponent was not fought yet. Players keep such an opponent, or they would get another one
    /// without paying for it.
    bool HasUnfoughtOpponent(const Player& player);
    /// Another player who can be attacked, or none.
    Ref<OpponentData> FindRival(const Player& player, IRandom& random);
    Ref<OpponentData> InventOpponent(const Player& player, IRandom& random) const;
    /// Picks an invented player with a similar number of trophies.
    Ref<PlayerData> PickInventedPlayer(int trophies, IRandom& random) const;
    void AddToHistory(const Player& player, const Ref<PvpResult>& result);
    /// Changes the defender's trophies.
    void Suffer(const BsonObjectId& defender, const Ref<PvpResult>& result);

    World& _world;
    Database& _database;
    TestSwitches& _switches;
};

} // namespace GameServer
