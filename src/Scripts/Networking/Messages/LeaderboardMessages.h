#pragma once

#include "Networking/Messages/ClientToServerMessage.h"
#include "Networking/Messages/ServerToClientMessage.h"

namespace GameLogic {
class PlayerData;
class PvpHistory;
} // namespace GameLogic

namespace Networking {

/// An answer that the client may keep for a while.
class ILeaderboardResponse {
public:
    /// Until when; 0 where the answer does not say.
    int64_t CacheExpirationTimestamp = 0;
};

/// A player's place among all.
class Ranking {
public:
    int Rank = 0;
    int Score = 0;

    static const Ranking Unranked;

    static Support::JsonInfo GetJsonInfo();
};

class GetLeaderboardRequest : public ClientToServerMessage {
public:
    static Support::JsonInfo GetJsonInfo();
};

class GetPvpLeaderboardRequest final : public GetLeaderboardRequest {
public:
    MESSAGE(GetPvpLeaderboardRequest);

    /// Only the players of the same country.
    bool Local = false;
};

class LeaderboardResponse final : public ServerToClientMessage, public ILeaderboardResponse {
public:
    MESSAGE(LeaderboardResponse);

    Support::List<Support::Ref<GameLogic::PlayerData>> TopPlayers;
    int MyRankingPosition = 0;
    std::string Country;
};

class GetPvpHistoryRequest final : public ClientToServerMessage {
public:
    MESSAGE(GetPvpHistoryRequest);
};

class PvpHistoryResponse final : public ServerToClientMessage {
public:
    MESSAGE(PvpHistoryResponse);

    Support::Ref<GameLogic::PvpHistory> History;
};

} // namespace Networking
