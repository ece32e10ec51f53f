#include "GameLogic/Pvp/PvpResult.h"

#include "GameLogic/Profile/PlayerData.h"
#include "Support/GLH.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& PvpResult::GetJsonInfo()
{
    static const JsonInfo info = Describe<PvpResult>("PvpResult")
                                     .Member("st", &PvpResult::ServerTime)
                                     .Member("opn", &PvpResult::Opponent)
                                     .Member("tro", &PvpResult::TrophyDelta)
                                     .Member("asy", &PvpResult::IsAsync)
                                     .Member("mod", &PvpResult::MonsterDeck, Optional)
                                     .Member("tod", &PvpResult::TowerDeck, Optional);
    return info;
}

const JsonInfo& PvpHistory::GetJsonInfo()
{
    static const JsonInfo info = Describe<PvpHistory>("PvpHistory").Member("results", &PvpHistory::_results);
    return info;
}

void PvpHistory::Init(int maximumResults, int64_t ttl)
{
    _results.UpdateLimit(maximumResults);
    _entryTTL = ttl;
}

void PvpHistory::Reset(int maximumResults)
{
    _results = {};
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
    return GLH::Where(_results.VisibleItems(),
        [&](const Ref<PvpResult>& result) { return gameTime - result->ServerTime < _entryTTL; });
}

} // namespace GameLogic
