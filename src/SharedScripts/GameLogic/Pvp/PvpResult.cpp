/*
 * Records battles against other players and keeps them in a history of limited length and age. The
 * history needs a limit above 0 from Init or Reset before results are added or read. The maximum
 * age is not stored with the results, so Init must supply it after loading.
 */
#include "GameLogic/Pvp/PvpResult.h"

#include "GameLogic/Battle/BattleData.h"
#include "GameLogic/Battle/BattleResult.h"
#include "GameLogic/Pvp/OpponentData.h"
#include "Support/GLH.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

JsonInfo PvpResult::GetJsonInfo()
{
    return Describe<PvpResult>("PvpResult")
        .Member("st", &PvpResult::ServerTime)
        .Member("opn", &PvpResult::Opponent)
        .Member("tro", &PvpResult::TrophyDelta)
        .Member("asy", &PvpResult::IsAsync)
        .Member("mod", &PvpResult::MonsterDeck, Optional)
        .Member("tod", &PvpResult::TowerDeck, Optional);
}

Ref<PvpResult> PvpResult::OfOwnBattle(
    const PvpBattleResult& result, const BattleData& battle, int64_t time, int trophiesBefore)
{
    const auto entry = New<PvpResult>();
    entry->ServerTime = time;
    // Only the PlayerData part of the opponent is copied, so the monster deck has to be kept
    // separately below.
    entry->Opponent = New<PlayerData>(*result.Opponent);
    // With 20 trophies before the battle, a delta of -30 is recorded as -20.
    entry->TrophyDelta = std::max(result.TrophyDelta, -trophiesBefore);
    entry->MonsterDeck = result.Opponent->MonsterDeck;
    entry->TowerDeck = battle.Deck.Cards;
    return entry;
}

JsonInfo PvpHistory::GetJsonInfo()
{
    return Describe<PvpHistory>("PvpHistory").Member("results", &PvpHistory::_results);
}

void PvpHistory::Init(int maximumResults, int64_t ttl)
{
    _results.UpdateLimit(maximumResults);
    _entryTTL = ttl;
}

void PvpHistory::Reset(int maximumResults)
{
    _results = {};
    // The new queue needs its limit again, since IsInitialized checks for one. The maximum age
    // stays as it was.
    _results.UpdateLimit(maximumResults);
}

void PvpHistory::AddResult(Ref<PvpResult> result)
{
    GLH::Assert(IsInitialized());
    _results.Add(std::move(result));
}

List<Ref<PvpResult>> PvpHistory::GetAllResults(int64_t gameTime) const
{
    GLH::Assert(IsInitialized());
    // Old results are only left out of the answer, not removed. With an age limit of 100 seconds,
    // a result 99 seconds old is returned and one of exactly 100 is not.
    return GLH::Where(_results.VisibleItems(),
        [&](const Ref<PvpResult>& result) { return gameTime - result->ServerTime < _entryTTL; });
}

} // namespace GameLogic
