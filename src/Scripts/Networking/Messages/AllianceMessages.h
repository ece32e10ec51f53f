#pragma once

#include "GameLogic/Alliance/AllianceData.h"
#include "GameLogic/Alliance/AllianceEvent.h"
#include "Networking/Messages/ClientToServerMessage.h"
#include "Networking/Messages/LeaderboardMessages.h"
#include "Networking/Messages/ServerToClientMessage.h"

namespace Networking {

// Founding, finding and changing an alliance.

/// Changes the player's own alliance.
class UpdateAllianceRequest : public ClientToServerMessage {
public:
    MESSAGE(UpdateAllianceRequest);

    UpdateAllianceRequest() = default;
    UpdateAllianceRequest(const GameLogic::AllianceDataForOwnAlliance& alliance, std::string systemLanguageCode);

    std::string Name;
    std::string Description;
    std::string SymbolId;
    std::string FlagId;
    GameLogic::AllianceType Type {};
    Support::LanguageType Language {};
    int RequiredTrophiesToJoin = 0;
    std::string LanguageCode;
};

/// The player's own alliance as it is now.
class UpdateAllianceResponse : public ServerToClientMessage {
public:
    MESSAGE(UpdateAllianceResponse);

    Support::Ref<GameLogic::AllianceDataForOwnAlliance> Alliance;
};

class CreateAllianceRequest final : public UpdateAllianceRequest {
public:
    MESSAGE(CreateAllianceRequest);

    using UpdateAllianceRequest::UpdateAllianceRequest;
};

class CreateAllianceResponse final : public UpdateAllianceResponse {
public:
    MESSAGE(CreateAllianceResponse);
};

/// Confirms a request about the player's alliance.
class AllianceAckResponse final : public ServerToClientMessage {
public:
    MESSAGE(AllianceAckResponse);
};

class SearchAlliancesRequest final : public ClientToServerMessage {
public:
    MESSAGE(SearchAlliancesRequest);

    std::string SearchString;
};

class GetRecommendedAlliancesRequest final : public ClientToServerMessage {
public:
    MESSAGE(GetRecommendedAlliancesRequest);

    Support::LanguageType Language {};
};

class GetAlliancesResponse final : public ServerToClientMessage, public ILeaderboardResponse {
public:
    MESSAGE(GetAlliancesResponse);

    Support::List<Support::Ref<GameLogic::AllianceDataForOtherAlliance>> Alliances;
    int MyAllianceRanking = 0;
};

class GetAllianceMembersRequest final : public ClientToServerMessage {
public:
    MESSAGE(GetAllianceMembersRequest);

    int AllianceId = 0;
};

class GetAllianceMembersResponse final : public ServerToClientMessage {
public:
    MESSAGE(GetAllianceMembersResponse);

    Support::Ref<GameLogic::AllianceDataForOtherAlliance> AllianceData;
    Support::List<Support::Ref<GameLogic::AllianceMember>> Members;
};

// Joining and leaving.

class JoinAllianceRequest final : public ClientToServerMessage {
public:
    MESSAGE(JoinAllianceRequest);

    int AllianceId = 0;
};

/// Asks the members of an alliance that is not open.
class RequestJoinAllianceRequest final : public ClientToServerMessage {
public:
    MESSAGE(RequestJoinAllianceRequest);

    int AllianceId = 0;
    std::string Message;
};

class AcceptJoinAllianceRequest final : public ClientToServerMessage {
public:
    MESSAGE(AcceptJoinAllianceRequest);

    static constexpr std::string_view AlreadyInAllianceError = "already_in_alliance_other";

    Support::BsonObjectId PlayerId;
};

class RejectJoinAllianceRequest final : public ClientToServerMessage {
public:
    MESSAGE(RejectJoinAllianceRequest);

    Support::BsonObjectId PlayerId;
};

class LeaveAllianceRequest final : public ClientToServerMessage {
public:
    MESSAGE(LeaveAllianceRequest);
};

// Members, events and the chat.

class DemoteAllianceMemberRequest final : public ClientToServerMessage {
public:
    MESSAGE(DemoteAllianceMemberRequest);

    Support::BsonObjectId MemberId;
    GameLogic::AllianceRank CurrentRank {};
};

class PromoteAllianceMemberRequest final : public ClientToServerMessage {
public:
    MESSAGE(PromoteAllianceMemberRequest);

    Support::BsonObjectId MemberId;
    GameLogic::AllianceRank CurrentRank {};
};

class SendAllianceChatMessageNotification final : public ClientToServerMessage {
public:
    MESSAGE(SendAllianceChatMessageNotification);

    std::string Text;
};

class AllianceChatMessageNotification final : public InterServerToClientMessage {
public:
    MESSAGE(AllianceChatMessageNotification);

    GameLogic::AllianceChatMessage Message;
};

class RefreshAllianceChatMessagesNotification final : public InterServerToClientMessage {
public:
    MESSAGE(RefreshAllianceChatMessagesNotification);

    Support::List<GameLogic::AllianceChatMessage> Messages;
};

class AlliancePlayerOnlineNotification final : public InterServerToClientMessage {
public:
    MESSAGE(AlliancePlayerOnlineNotification);

    Support::BsonObjectId PlayerId;
    bool Online = false;
};

class UpdateAllianceDataNotification final : public ServerToClientMessage {
public:
    MESSAGE(UpdateAllianceDataNotification);

    /// None: the player is in no alliance.
    Support::Ref<GameLogic::AllianceDataForOwnAlliance> Alliance;
};

class UpdateAllianceEventsNotification final : public ServerToClientMessage {
public:
    MESSAGE(UpdateAllianceEventsNotification);

    Support::List<Support::Ref<GameLogic::AllianceEvent>> Events;
};

class AllianceDisconnectedNotification final : public ServerToClientMessage {
public:
    MESSAGE(AllianceDisconnectedNotification);
};

class GetHordeTopPlayersRequest final : public ClientToServerMessage {
public:
    MESSAGE(GetHordeTopPlayersRequest);

    GameLogic::HordeInstanceId HordeInstanceId;
};

class GetHordeTopPlayersResponse final : public ServerToClientMessage {
public:
    MESSAGE(GetHordeTopPlayersResponse);

    GameLogic::HordeInstanceId HordeInstanceId;
    Support::List<GameLogic::DamageByPlayerData> TopPlayers;
};

} // namespace Networking
