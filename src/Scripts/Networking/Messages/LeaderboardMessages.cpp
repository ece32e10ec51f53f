#include "Networking/Messages/LeaderboardMessages.h"

#include "GameLogic/Profile/PlayerData.h"
#include "GameLogic/Pvp/PvpResult.h"
#include "Support/Json/JsonInfo.h"

namespace Networking {

using namespace Support;

const Ranking Ranking::Unranked;

JsonInfo Ranking::GetJsonInfo()
{
    using T = Ranking;
    return Describe<T>("Ranking").Member("rank", &T::Rank).Member("score", &T::Score);
}

JsonInfo GetLeaderboardRequest::GetJsonInfo()
{
    return Describe<GetLeaderboardRequest, ClientToServerMessage>("GetLeaderboardRequest");
}

JsonInfo GetPvpLeaderboardRequest::GetJsonInfo()
{
    return Describe<GetPvpLeaderboardRequest, GetLeaderboardRequest>("GetPvpLeaderboardRequest")
        .Member("local", &GetPvpLeaderboardRequest::Local, Optional);
}

JsonInfo LeaderboardResponse::GetJsonInfo()
{
    using T = LeaderboardResponse;
    return Describe<T, ServerToClientMessage>("LeaderboardResponse")
        .Member("topPlayers", &T::TopPlayers)
        .Member("myRankingPosition", &T::MyRankingPosition)
        .Member("cacheExpirationTimestamp", static_cast<int64_t T::*>(&T::CacheExpirationTimestamp), Optional)
        .Member("country", &T::Country);
}

JsonInfo GetPvpHistoryRequest::GetJsonInfo()
{
    return Describe<GetPvpHistoryRequest, ClientToServerMessage>("GetPvpHistoryRequest");
}

JsonInfo PvpHistoryResponse::GetJsonInfo()
{
    return Describe<PvpHistoryResponse, ServerToClientMessage>("PvpHistoryResponse")
        .Member("history", &PvpHistoryResponse::History);
}

} // namespace Networking
