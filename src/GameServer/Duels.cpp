/*
 * Chooses whom a player fights and stores the results of duels as one JSON row per player.
 * FindOpponent hands out the opponent in the player's battling state again while
 * HasUnfoughtOpponent finds no duel against it, and otherwise makes one from the seed. Both that
 * check and AddToHistory load the history through HistoryOf and initialise it before they use it.
 */
#include "GameServer/Duels.h"

#include "GameLogic/Battle/BattleData.h"
#include "GameLogic/Battle/BattlingState.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Pvp/PvpConfiguration.h"
#include "GameServer/InventedPlayers.h"
#include "GameServer/TestSwitches.h"
#include "Support/GLH.h"

namespace GameServer {

Duels::Duels(World& world, Database& database, TestSwitches& switches)
    : _world(world), _database(database), _switches(switches)
{
    // The primary key is what lets REPLACE in AddToHistory overwrite a player's row instead of
    // adding a second one.
    _database.Run("CREATE TABLE IF NOT EXISTS histories (player TEXT PRIMARY KEY, history JSON)");
}

Ref<OpponentDataResponse> Duels::FindOpponent(const Player& player, const RequestOpponentOperation& search, int seed)
{
    const auto status = OpponentStatus(_switches.Opponents.load());
    const bool isFound = status == OpponentStatus::Ok || status == OpponentStatus::VersionMismatch;
    if (isFound && !search.Reroll && HasUnfoughtOpponent(player))
        return New<OpponentDataResponse>(player.Progress->BattlingState->PvpOpponent, status);
    // With any other status the answer carries no opponent, only the status.
    return New<OpponentDataResponse>(isFound ? MakeOpponent(*player.Progress, seed) : nullptr, status);
}

bool Duels::HasUnfoughtOpponent(const Player& player)
{
    const BattlingState& battles = *player.Progress->BattlingState;
    const Ref<const OpponentData>& opponent = battles.PvpOpponent;
    if (!opponent)
        return false;
    // Whoever has left a duel has met his opponent, too.
    const auto left = battles.BattleData.As<PvpBattleData>();
    if (left && left->OpponentData && left->OpponentData->MonsterDeck == opponent->MonsterDeck)
        return false;
    const Ref<PvpHistory> history = HistoryOf(player.Id);
    // The longest possible lifetime is passed here, so a stored duel counts as fought even if it
    // is older than HistoryTTL.
    history->Init(player.Progress->GetConfig()->Pvp->MaxHistoryResults, std::numeric_limits<int64_t>::max());
    // Opponents are recognised by their decks. Results marked as asynchronous don't count as
    // having fought this one.
    return !GLH::Any(history->GetAllResults(player.Progress->Time),
        [&](const Ref<PvpResult>& duel) { return !duel->IsAsync && duel->MonsterDeck == opponent->MonsterDeck; });
}

Ref<PvpHistory> Duels::HistoryOf(const BsonObjectId& player)
{
    const auto row = _database.Run("SELECT history FROM histories WHERE player = ?", {player.ToString()});
    return row.empty() ? New<PvpHistory>() : FromJson<Ref<PvpHistory>>(row[0]);
}

void Duels::AddToHistory(const Player& player, const List<Ref<PvpResult>>& results)
{
    const PvpConfiguration& settings = *player.Progress->GetConfig()->Pvp;
    const Ref<PvpHistory> history = HistoryOf(player.Id);
    history->Init(settings.MaxHistoryResults, settings.HistoryTTL);
    for (const Ref<PvpResult>& result : results)
        history->AddResult(result);
    // The whole history is written back, so loading, adding and saving must not overlap for the
    // same player.
    _database.Run("REPLACE INTO histories VALUES (?, ?)", {player.Id.ToString(), ToJson(*history)});
}

} // namespace GameServer
