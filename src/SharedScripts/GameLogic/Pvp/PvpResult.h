#pragma once

#include "GameLogic/Cards/CardInstance.h"
#include "Support/BoundedQueue.h"
#include "Support/Ref.h"

namespace GameLogic {

class BattleData;
class PlayerData;
class PvpBattleResult;

/// The result of a battle against another player.
class PvpResult {
public:
    /// When it was fought, in seconds.
    int64_t ServerTime = 0;
    Ref<PlayerData> Opponent;
    int TrophyDelta = 0;
    /// Whether the opponent attacked the player's monster deck.
    bool IsAsync = false;
    std::optional<List<CardDefinition>> MonsterDeck;
    std::optional<List<CardDefinition>> TowerDeck;

    bool Victory() const { return TrophyDelta > 0; }

    /// The result of the player's own battle. Nobody loses more trophies than they had.
    static Ref<PvpResult> OfOwnBattle(
        const PvpBattleResult& result, const BattleData& battle, int64_t time, int trophiesBefore);

    static JsonInfo GetJsonInfo();
};

/// The latest results. The client stores them beside the progress.
class PvpHistory {
public:
    /// Sets limit and age from the configuration and keeps the stored results.
    void Init(int maximumResults, int64_t ttl);
    /// Forgets everything.
    void Reset(int maximumResults);
    bool IsInitialized() const { return _results.Limit() > 0; }

    void AddResult(Ref<PvpResult> result);
    /// The results that are not too old, the oldest first.
    List<Ref<PvpResult>> GetAllResults(int64_t gameTime) const;

    static JsonInfo GetJsonInfo();

private:
    BoundedQueue<Ref<PvpResult>> _results;
    /// Seconds.
    int64_t _entryTTL = 0;
};

} // namespace GameLogic
