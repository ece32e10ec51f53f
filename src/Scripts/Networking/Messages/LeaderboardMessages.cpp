#include "Networking/Messages/LeaderboardMessages.h"

#include "GameLogic/Profile/PlayerData.h"
#include "GameLogic/Pvp/PvpResult.h"
#include "Support/Json/JsonInfo.h"

namespace Networking {

using namespace Support;

const Ranking Ranking::Unranked;

const JsonInfo& Ranking::GetJsonInfo()
{
    using T = Ranking;
    static const JsonInfo info = Describe<T>("Ranking").Member("rank", &T::Rank).Member("score", &T::Score);
    return info;
}

const JsonInfo& GetLeaderboardRequest::GetJsonInfo()
{
    static const JsonInfo info = Describe<GetLeaderboardRequest, ClientToServerMessage>("GetLeaderboardRequest");
    return info;
}

const JsonInfo& GetPvpLeaderboardRequest::GetJsonInfo()
{
    static const JsonInfo info = Describe<GetPvpLeaderboardRequest, GetLeaderboardRequest>("GetPvpLeaderboardRequest")
                                     .Member("local", &GetPvpLeaderboardRequest::Local, Optional);
    return info;
}

const JsonInfo& LeaderboardResponse::GetJsonInfo()
{
    using T = LeaderboardResponse;
    static const JsonInfo info
        = Describe<T, ServerToClientMessage>("LeaderboardResponse")
              .Member("topPlayers", &T::TopPlayers)
              .Member("myRankingPosition", &T::MyRankingPosition)
              .Member("cacheExpirationTimestamp", static_cast<int64_t T::*>(&T::CacheExpirationTimestamp), Optional)
              .Member("country", &T::Country);
    return info;
}

const JsonInfo& GetPvpHistoryRequest::GetJsonInfo()
{
    static const JsonInfo info = Describe<GetPvpHistoryRequest, ClientToServerMessage>("GetPvpHistoryRequest");
    return info;
}

const JsonInfo& PvpHistoryResponse::GetJsonInfo()
{
    static const JsonInfo info = Describe<PvpHistoryResponse, ServerToClientMessage>("PvpHistoryResponse")
                                     .Member("history", &PvpHistoryResponse::History);
    return info;
}

} // namespace Networking
