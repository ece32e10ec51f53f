#include "Networking/Messages/AllianceMessages.h"

#include "Support/Json/JsonInfo.h"

namespace Networking {

using namespace GameLogic;

JsonInfo UpdateAllianceRequest::GetJsonInfo()
{
    using T = UpdateAllianceRequest;
    return Describe<T, ClientToServerMessage>("UpdateAllianceRequest")
        .Member("name", &T::Name)
        .Member("description", &T::Description)
        .Member("symbolId", &T::SymbolId)
        .Member("flagId", &T::FlagId)
        .Member("type", &T::Type)
        .Member("language", &T::Language)
        .Member("requiredTrophiesToJoin", &T::RequiredTrophiesToJoin)
        .Member("languageCode", &T::LanguageCode);
}

UpdateAllianceRequest::UpdateAllianceRequest(const AllianceDataForOwnAlliance& alliance, std::string systemLanguageCode)
    : Name(alliance.Name),
      Description(alliance.Description),
      SymbolId(alliance.SymbolId),
      FlagId(alliance.FlagId),
      Type(alliance.Type),
      Language(alliance.Language),
      RequiredTrophiesToJoin(alliance.TrophyRequirement),
      LanguageCode(std::move(systemLanguageCode))
{
}

JsonInfo UpdateAllianceResponse::GetJsonInfo()
{
    return Describe<UpdateAllianceResponse, ServerToClientMessage>("UpdateAllianceResponse")
        .Member("alliance", &UpdateAllianceResponse::Alliance);
}

JsonInfo CreateAllianceRequest::GetJsonInfo()
{
    return Describe<CreateAllianceRequest, UpdateAllianceRequest>("CreateAllianceRequest");
}

JsonInfo CreateAllianceResponse::GetJsonInfo()
{
    return Describe<CreateAllianceResponse, UpdateAllianceResponse>("CreateAllianceResponse");
}

JsonInfo AllianceAckResponse::GetJsonInfo()
{
    return Describe<AllianceAckResponse, ServerToClientMessage>("AllianceAckResponse");
}

JsonInfo SearchAlliancesRequest::GetJsonInfo()
{
    return Describe<SearchAlliancesRequest, ClientToServerMessage>("SearchAlliancesRequest")
        .Member("searchString", &SearchAlliancesRequest::SearchString);
}

JsonInfo GetRecommendedAlliancesRequest::GetJsonInfo()
{
    return Describe<GetRecommendedAlliancesRequest, ClientToServerMessage>("GetRecommendedAlliancesRequest")
        .Member("language", &GetRecommendedAlliancesRequest::Language);
}

JsonInfo GetAlliancesResponse::GetJsonInfo()
{
    using T = GetAlliancesResponse;
    return Describe<T, ServerToClientMessage>("GetAlliancesResponse")
        .Member("alliances", &T::Alliances)
        .Member("myAllianceRanking", &T::MyAllianceRanking, Optional);
}

JsonInfo GetAllianceMembersRequest::GetJsonInfo()
{
    return Describe<GetAllianceMembersRequest, ClientToServerMessage>("GetAllianceMembersRequest")
        .Member("allianceId", &GetAllianceMembersRequest::AllianceId);
}

JsonInfo GetAllianceMembersResponse::GetJsonInfo()
{
    using T = GetAllianceMembersResponse;
    return Describe<T, ServerToClientMessage>("GetAllianceMembersResponse")
        .Member("allianceData", &T::AllianceData)
        .Member("members", &T::Members);
}

JsonInfo JoinAllianceRequest::GetJsonInfo()
{
    return Describe<JoinAllianceRequest, ClientToServerMessage>("JoinAllianceRequest")
        .Member("allianceId", &JoinAllianceRequest::AllianceId);
}

JsonInfo RequestJoinAllianceRequest::GetJsonInfo()
{
    using T = RequestJoinAllianceRequest;
    return Describe<T, ClientToServerMessage>("RequestJoinAllianceRequest")
        .Member("allianceId", &T::AllianceId)
        .Member("message", &T::Message);
}

JsonInfo AcceptJoinAllianceRequest::GetJsonInfo()
{
    return Describe<AcceptJoinAllianceRequest, ClientToServerMessage>("AcceptJoinAllianceRequest")
        .Member("playerId", &AcceptJoinAllianceRequest::PlayerId);
}

JsonInfo RejectJoinAllianceRequest::GetJsonInfo()
{
    return Describe<RejectJoinAllianceRequest, ClientToServerMessage>("RejectJoinAllianceRequest")
        .Member("playerId", &RejectJoinAllianceRequest::PlayerId);
}

JsonInfo LeaveAllianceRequest::GetJsonInfo()
{
    return Describe<LeaveAllianceRequest, ClientToServerMessage>("LeaveAllianceRequest");
}

JsonInfo DemoteAllianceMemberRequest::GetJsonInfo()
{
    using T = DemoteAllianceMemberRequest;
    return Describe<T, ClientToServerMessage>("DemoteAllianceMemberRequest")
        .Member("memberId", &T::MemberId)
        .Member("currentRank", &T::CurrentRank);
}

JsonInfo PromoteAllianceMemberRequest::GetJsonInfo()
{
    using T = PromoteAllianceMemberRequest;
    return Describe<T, ClientToServerMessage>("PromoteAllianceMemberRequest")
        .Member("memberId", &T::MemberId)
        .Member("currentRank", &T::CurrentRank);
}

JsonInfo SendAllianceChatMessageNotification::GetJsonInfo()
{
    return Describe<SendAllianceChatMessageNotification, ClientToServerMessage>("SendAllianceChatMessageNotification")
        .Member("text", &SendAllianceChatMessageNotification::Text);
}

JsonInfo AllianceChatMessageNotification::GetJsonInfo()
{
    return Describe<AllianceChatMessageNotification, InterServerToClientMessage>("AllianceChatMessageNotification")
        .Member("message", &AllianceChatMessageNotification::Message);
}

JsonInfo RefreshAllianceChatMessagesNotification::GetJsonInfo()
{
    return Describe<RefreshAllianceChatMessagesNotification, InterServerToClientMessage>(
        "RefreshAllianceChatMessagesNotification")
        .Member("messages", &RefreshAllianceChatMessagesNotification::Messages);
}

JsonInfo AlliancePlayerOnlineNotification::GetJsonInfo()
{
    using T = AlliancePlayerOnlineNotification;
    return Describe<T, InterServerToClientMessage>("AlliancePlayerOnlineNotification")
        .Member("playerId", &T::PlayerId)
        .Member("online", &T::Online);
}

JsonInfo UpdateAllianceDataNotification::GetJsonInfo()
{
    return Describe<UpdateAllianceDataNotification, ServerToClientMessage>("UpdateAllianceDataNotification")
        .Member("alliance", &UpdateAllianceDataNotification::Alliance, Optional);
}

JsonInfo UpdateAllianceEventsNotification::GetJsonInfo()
{
    return Describe<UpdateAllianceEventsNotification, ServerToClientMessage>("UpdateAllianceEventsNotification")
        .Member("events", &UpdateAllianceEventsNotification::Events);
}

JsonInfo AllianceDisconnectedNotification::GetJsonInfo()
{
    return Describe<AllianceDisconnectedNotification, ServerToClientMessage>("AllianceDisconnectedNotification");
}

JsonInfo GetHordeTopPlayersRequest::GetJsonInfo()
{
    return Describe<GetHordeTopPlayersRequest, ClientToServerMessage>("GetHordeTopPlayersRequest")
        .Member("hordeInstanceId", &GetHordeTopPlayersRequest::HordeInstanceId);
}

JsonInfo GetHordeTopPlayersResponse::GetJsonInfo()
{
    using T = GetHordeTopPlayersResponse;
    return Describe<T, ServerToClientMessage>("GetHordeTopPlayersResponse")
        .Member("hordeInstanceId", &T::HordeInstanceId)
        .Member("topPlayers", &T::TopPlayers);
}

} // namespace Networking
