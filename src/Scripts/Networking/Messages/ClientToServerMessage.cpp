#include "Networking/Messages/ClientToServerMessage.h"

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

const JsonInfo& ClientToServerMessage::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<ClientToServerMessage>("ClientToServerMessage")
              .TypeTag<&ClientToServerMessage::Frame>("frame",
                  {
                      {"RegistrationRequest", RegistrationRequest::GetJsonInfo},
                      {"LoginRequest", LoginRequest::GetJsonInfo},
                      {"GetProgressRequest", GetProgressRequest::GetJsonInfo},
                      {"UpdateProgressRequest", UpdateProgressRequest::GetJsonInfo},
                      {"SocialLoginRequest", SocialLoginRequest::GetJsonInfo},
                      {"ConflictDetailsRequest", ConflictDetailsRequest::GetJsonInfo},
                      {"SetPushDataRequest", SetPushDataRequest::GetJsonInfo},
                      {"RemovePushDataRequest", RemovePushDataRequest::GetJsonInfo},
                      {"CheckPlayerNameRequest", CheckPlayerNameRequest::GetJsonInfo},
                      {"PingRequest", PingRequest::GetJsonInfo},
                      {"OnboardingStepRequest", OnboardingStepRequest::GetJsonInfo},
                      {"TrackDeepLinkRequest", TrackDeepLinkRequest::GetJsonInfo},
                      {"ClientEventsRequest", ClientEventsRequest::GetJsonInfo},
                      {"GenerateTransferCodeRequest", GenerateTransferCodeRequest::GetJsonInfo},
                      {"GenerateFriendCodeRequest", GenerateFriendCodeRequest::GetJsonInfo},
                      {"GetInviteSenderUserNameRequest", GetInviteSenderUserNameRequest::GetJsonInfo},
                      {"ApplyTransferCodeRequest", ApplyTransferCodeRequest::GetJsonInfo},
                      {"ConfirmTransferRequest", ConfirmTransferRequest::GetJsonInfo},
                      {"ImportProgressFromProductionRequest", ImportProgressFromProductionRequest::GetJsonInfo},
                      {"RecentActivityRequest", RecentActivityRequest::GetJsonInfo},
                      {"TrackingIdentifierRequest", TrackingIdentifierRequest::GetJsonInfo},
                      {"EditServerTimeRequest", EditServerTimeRequest::GetJsonInfo},
                      {"TrackPurchaseFunnelRequest", TrackPurchaseFunnelRequest::GetJsonInfo},
                      {"TrackAppTrackingTransparencyRequest", TrackAppTrackingTransparencyRequest::GetJsonInfo},
                      {"TrackConversionValueRequest", TrackConversionValueRequest::GetJsonInfo},
                      {"TrackVideoAdsRequest", TrackVideoAdsRequest::GetJsonInfo},
                      {"TrackAppsFlyerRequest", TrackAppsFlyerRequest::GetJsonInfo},
                      {"SyncStateRequest", SyncStateRequest::GetJsonInfo},
                      {"GetPvpLeaderboardRequest", GetPvpLeaderboardRequest::GetJsonInfo},
                      {"GetPvpHistoryRequest", GetPvpHistoryRequest::GetJsonInfo},
                      {"UpdateAllianceRequest", UpdateAllianceRequest::GetJsonInfo},
                      {"CreateAllianceRequest", CreateAllianceRequest::GetJsonInfo},
                      {"JoinAllianceRequest", JoinAllianceRequest::GetJsonInfo},
                      {"SearchAlliancesRequest", SearchAlliancesRequest::GetJsonInfo},
                      {"GetAllianceMembersRequest", GetAllianceMembersRequest::GetJsonInfo},
                      {"GetRecommendedAlliancesRequest", GetRecommendedAlliancesRequest::GetJsonInfo},
                      {"LeaveAllianceRequest", LeaveAllianceRequest::GetJsonInfo},
                      {"RequestJoinAllianceRequest", RequestJoinAllianceRequest::GetJsonInfo},
                      {"DemoteAllianceMemberRequest", DemoteAllianceMemberRequest::GetJsonInfo},
                      {"PromoteAllianceMemberRequest", PromoteAllianceMemberRequest::GetJsonInfo},
                      {"AcceptJoinAllianceRequest", AcceptJoinAllianceRequest::GetJsonInfo},
                      {"RejectJoinAllianceRequest", RejectJoinAllianceRequest::GetJsonInfo},
                      {"GetHordeTopPlayersRequest", GetHordeTopPlayersRequest::GetJsonInfo},
                      {"SendAllianceChatMessageNotification", SendAllianceChatMessageNotification::GetJsonInfo},
                      {"TrackTutorialStepRequest", TrackTutorialStepRequest::GetJsonInfo},
                  });
    return info;
}

} // namespace Networking
