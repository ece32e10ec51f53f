#include "Networking/Messages/AllianceMessages.h"

#include "Support/Json/JsonInfo.h"

namespace Networking {

using namespace GameLogic;

const JsonInfo& UpdateAllianceRequest::GetJsonInfo()
{
    using T = UpdateAllianceRequest;
    static const JsonInfo info = Describe<T, ClientToServerMessage>("UpdateAllianceRequest")
                                     .Member("name", &T::Name)
                                     .Member("description", &T::Description)
                                     .Member("symbolId", &T::SymbolId)
                                     .Member("flagId", &T::FlagId)
                                     .Member("type", &T::Type)
                                     .Member("language", &T::Language)
                                     .Member("requiredTrophiesToJoin", &T::RequiredTrophiesToJoin)
                                     .Member("languageCode", &T::LanguageCode);
    return info;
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

const JsonInfo& UpdateAllianceResponse::GetJsonInfo()
{
    static const JsonInfo info = Describe<UpdateAllianceResponse, ServerToClientMessage>("UpdateAllianceResponse")
                                     .Member("alliance", &UpdateAllianceResponse::Alliance);
    return info;
}

const JsonInfo& CreateAllianceRequest::GetJsonInfo()
{
    static const JsonInfo info = Describe<CreateAllianceRequest, UpdateAllianceRequest>("CreateAllianceRequest");
    return info;
}

const JsonInfo& CreateAllianceResponse::GetJsonInfo()
{
    static const JsonInfo info = Describe<CreateAllianceResponse, UpdateAllianceResponse>("CreateAllianceResponse");
    return info;
}

const JsonInfo& AllianceAckResponse::GetJsonInfo()
{
    static const JsonInfo info = Describe<AllianceAckResponse, ServerToClientMessage>("AllianceAckResponse");
    return info;
}

const JsonInfo& SearchAlliancesRequest::GetJsonInfo()
{
    static const JsonInfo info = Describe<SearchAlliancesRequest, ClientToServerMessage>("SearchAlliancesRequest")
                                     .Member("searchString", &SearchAlliancesRequest::SearchString);
    return info;
}

const JsonInfo& GetRecommendedAlliancesRequest::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<GetRecommendedAlliancesRequest, ClientToServerMessage>("GetRecommendedAlliancesRequest")
              .Member("language", &GetRecommendedAlliancesRequest::Language);
    return info;
}

const JsonInfo& GetAlliancesResponse::GetJsonInfo()
{
    using T = GetAlliancesResponse;
    static const JsonInfo info = Describe<T, ServerToClientMessage>("GetAlliancesResponse")
                                     .Member("alliances", &T::Alliances)
                                     .Member("myAllianceRanking", &T::MyAllianceRanking, Optional);
    return info;
}

const JsonInfo& GetAllianceMembersRequest::GetJsonInfo()
{
    static const JsonInfo info = Describe<GetAllianceMembersRequest, ClientToServerMessage>("GetAllianceMembersRequest")
                                     .Member("allianceId", &GetAllianceMembersRequest::AllianceId);
    return info;
}

const JsonInfo& GetAllianceMembersResponse::GetJsonInfo()
{
    using T = GetAllianceMembersResponse;
    static const JsonInfo info = Describe<T, ServerToClientMessage>("GetAllianceMembersResponse")
                                     .Member("allianceData", &T::AllianceData)
                                     .Member("members", &T::Members);
    return info;
}

const JsonInfo& JoinAllianceRequest::GetJsonInfo()
{
    static const JsonInfo info = Describe<JoinAllianceRequest, ClientToServerMessage>("JoinAllianceRequest")
                                     .Member("allianceId", &JoinAllianceRequest::AllianceId);
    return info;
}

const JsonInfo& RequestJoinAllianceRequest::GetJsonInfo()
{
    using T = RequestJoinAllianceRequest;
    static const JsonInfo info = Describe<T, ClientToServerMessage>("RequestJoinAllianceRequest")
                                     .Member("allianceId", &T::AllianceId)
                                     .Member("message", &T::Message);
    return info;
}

const JsonInfo& AcceptJoinAllianceRequest::GetJsonInfo()
{
    static const JsonInfo info = Describe<AcceptJoinAllianceRequest, ClientToServerMessage>("AcceptJoinAllianceRequest")
                                     .Member("playerId", &AcceptJoinAllianceRequest::PlayerId);
    return info;
}

const JsonInfo& RejectJoinAllianceRequest::GetJsonInfo()
{
    static const JsonInfo info = Describe<RejectJoinAllianceRequest, ClientToServerMessage>("RejectJoinAllianceRequest")
                                     .Member("playerId", &RejectJoinAllianceRequest::PlayerId);
    return info;
}

const JsonInfo& LeaveAllianceRequest::GetJsonInfo()
{
    static const JsonInfo info = Describe<LeaveAllianceRequest, ClientToServerMessage>("LeaveAllianceRequest");
    return info;
}

const JsonInfo& DemoteAllianceMemberRequest::GetJsonInfo()
{
    using T = DemoteAllianceMemberRequest;
    static const JsonInfo info = Describe<T, ClientToServerMessage>("DemoteAllianceMemberRequest")
                                     .Member("memberId", &T::MemberId)
                                     .Member("currentRank", &T::CurrentRank);
    return info;
}

const JsonInfo& PromoteAllianceMemberRequest::GetJsonInfo()
{
    using T = PromoteAllianceMemberRequest;
    static const JsonInfo info = Describe<T, ClientToServerMessage>("PromoteAllianceMemberRequest")
                                     .Member("memberId", &T::MemberId)
                                     .Member("currentRank", &T::CurrentRank);
    return info;
}

const JsonInfo& SendAllianceChatMessageNotification::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<SendAllianceChatMessageNotification, ClientToServerMessage>("SendAllianceChatMessageNotification")
              .Member("text", &SendAllianceChatMessageNotification::Text);
    return info;
}

const JsonInfo& AllianceChatMessageNotification::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<AllianceChatMessageNotification, InterServerToClientMessage>("AllianceChatMessageNotification")
              .Member("message", &AllianceChatMessageNotification::Message);
    return info;
}

const JsonInfo& RefreshAllianceChatMessagesNotification::GetJsonInfo()
{
    static const JsonInfo info = Describe<RefreshAllianceChatMessagesNotification, InterServerToClientMessage>(
        "RefreshAllianceChatMessagesNotification")
                                     .Member("messages", &RefreshAllianceChatMessagesNotification::Messages);
    return info;
}

const JsonInfo& AlliancePlayerOnlineNotification::GetJsonInfo()
{
    using T = AlliancePlayerOnlineNotification;
    static const JsonInfo info = Describe<T, InterServerToClientMessage>("AlliancePlayerOnlineNotification")
                                     .Member("playerId", &T::PlayerId)
                                     .Member("online", &T::Online);
    return info;
}

const JsonInfo& UpdateAllianceDataNotification::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<UpdateAllianceDataNotification, ServerToClientMessage>("UpdateAllianceDataNotification")
              .Member("alliance", &UpdateAllianceDataNotification::Alliance, Optional);
    return info;
}

const JsonInfo& UpdateAllianceEventsNotification::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<UpdateAllianceEventsNotification, ServerToClientMessage>("UpdateAllianceEventsNotification")
              .Member("events", &UpdateAllianceEventsNotification::Events);
    return info;
}

const JsonInfo& AllianceDisconnectedNotification::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<AllianceDisconnectedNotification, ServerToClientMessage>("AllianceDisconnectedNotification");
    return info;
}

const JsonInfo& GetHordeTopPlayersRequest::GetJsonInfo()
{
    static const JsonInfo info = Describe<GetHordeTopPlayersRequest, ClientToServerMessage>("GetHordeTopPlayersRequest")
                                     .Member("hordeInstanceId", &GetHordeTopPlayersRequest::HordeInstanceId);
    return info;
}

const JsonInfo& GetHordeTopPlayersResponse::GetJsonInfo()
{
    using T = GetHordeTopPlayersResponse;
    static const JsonInfo info = Describe<T, ServerToClientMessage>("GetHordeTopPlayersResponse")
                                     .Member("hordeInstanceId", &T::HordeInstanceId)
                                     .Member("topPlayers", &T::TopPlayers);
    return info;
}

} // namespace Networking
