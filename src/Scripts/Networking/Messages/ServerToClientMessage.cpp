#include "Networking/Messages/ServerToClientMessage.h"

#include "Networking/Messages/AccountMessages.h"
#include "Networking/Messages/AllianceMessages.h"
#include "Networking/Messages/LeaderboardMessages.h"
#include "Networking/Messages/NotificationMessages.h"
#include "Networking/Messages/ProgressMessages.h"
#include "Networking/Messages/SessionMessages.h"
#include "Networking/Messages/TrackingMessages.h"
#include "Support/Json/JsonInfo.h"

namespace Networking {

using namespace Support;

const JsonInfo& ServerToClientMessage::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<ServerToClientMessage>("ServerToClientMessage")
              .TypeTag<&ServerToClientMessage::Frame>("frame",
                  {
                      {"ErrorResponse", ErrorResponse::GetJsonInfo},
                      {"ConfigChangedNotification", ConfigChangedNotification::GetJsonInfo},
                      {"RegistrationResponse", RegistrationResponse::GetJsonInfo},
                      {"LoginResponse", LoginResponse::GetJsonInfo},
                      {"GetProgressResponse", GetProgressResponse::GetJsonInfo},
                      {"UpdateProgressOkResponse", UpdateProgressOkResponse::GetJsonInfo},
                      {"UpdateProgressConflictResponse", UpdateProgressConflictResponse::GetJsonInfo},
                      {"SocialLoginResponse", SocialLoginResponse::GetJsonInfo},
                      {"CheckPlayerNameResponse", CheckPlayerNameResponse::GetJsonInfo},
                      {"PingResponse", PingResponse::GetJsonInfo},
                      {"ClientEventsResponse", ClientEventsResponse::GetJsonInfo},
                      {"PendingOperationsNotification", PendingOperationsNotification::GetJsonInfo},
                      {"ShowLightweightNotification", ShowLightweightNotification::GetJsonInfo},
                      {"ReportPlayerResponse", ReportPlayerResponse::GetJsonInfo},
                      {"PlayerBannedResponse", PlayerBannedResponse::GetJsonInfo},
                      {"ForcedAppRestartNotification", ForcedAppRestartNotification::GetJsonInfo},
                      {"GenerateTransferCodeResponse", GenerateTransferCodeResponse::GetJsonInfo},
                      {"GenerateFriendCodeResponse", GenerateFriendCodeResponse::GetJsonInfo},
                      {"GetInviteSenderUserNameResponse", GetInviteSenderUserNameResponse::GetJsonInfo},
                      {"ApplyTransferCodeResponse", ApplyTransferCodeResponse::GetJsonInfo},
                      {"ConfirmTransferResponse", ConfirmTransferResponse::GetJsonInfo},
                      {"ImportProgressFromProductionResponse", ImportProgressFromProductionResponse::GetJsonInfo},
                      {"RecentActivityResponse", RecentActivityResponse::GetJsonInfo},
                      {"TrackingIdentifierResponse", TrackingIdentifierResponse::GetJsonInfo},
                      {"TrackAppsFlyerResponse", TrackAppsFlyerResponse::GetJsonInfo},
                      {"PinnedAnnouncementNotification", PinnedAnnouncementNotification::GetJsonInfo},
                      {"DeletePinnedAnnouncementNotification", DeletePinnedAnnouncementNotification::GetJsonInfo},
                      {"AlliancePlayerOnlineNotification", AlliancePlayerOnlineNotification::GetJsonInfo},
                      {"LeaderboardResponse", LeaderboardResponse::GetJsonInfo},
                      {"PvpHistoryResponse", PvpHistoryResponse::GetJsonInfo},
                      {"UpdateAllianceResponse", UpdateAllianceResponse::GetJsonInfo},
                      {"CreateAllianceResponse", CreateAllianceResponse::GetJsonInfo},
                      {"AllianceAckResponse", AllianceAckResponse::GetJsonInfo},
                      {"UpdateAllianceDataNotification", UpdateAllianceDataNotification::GetJsonInfo},
                      {"AllianceDisconnectedNotification", AllianceDisconnectedNotification::GetJsonInfo},
                      {"UpdateAllianceEventsNotification", UpdateAllianceEventsNotification::GetJsonInfo},
                      {"GetAllianceMembersResponse", GetAllianceMembersResponse::GetJsonInfo},
                      {"GetAlliancesResponse", GetAlliancesResponse::GetJsonInfo},
                      {"GetHordeTopPlayersResponse", GetHordeTopPlayersResponse::GetJsonInfo},
                      {"RefreshAllianceChatMessagesNotification", RefreshAllianceChatMessagesNotification::GetJsonInfo},
                      {"AllianceChatMessageNotification", AllianceChatMessageNotification::GetJsonInfo},
                  });
    return info;
}

const JsonInfo& InterServerToClientMessage::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<InterServerToClientMessage, ServerToClientMessage>("InterServerToClientMessage");
    return info;
}

} // namespace Networking
