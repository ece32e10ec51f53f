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

JsonInfo ClientToServerMessage::GetJsonInfo()
{
    return Describe<ClientToServerMessage>("ClientToServerMessage")
        .TypeTag<&ClientToServerMessage::Frame, RegistrationRequest, LoginRequest, GetProgressRequest,
            UpdateProgressRequest, SocialLoginRequest, ConflictDetailsRequest, SetPushDataRequest,
            RemovePushDataRequest, CheckPlayerNameRequest, PingRequest, OnboardingStepRequest, TrackDeepLinkRequest,
            ClientEventsRequest, GenerateTransferCodeRequest, GenerateFriendCodeRequest, GetInviteSenderUserNameRequest,
            ApplyTransferCodeRequest, ConfirmTransferRequest, ImportProgressFromProductionRequest,
            RecentActivityRequest, TrackingIdentifierRequest, EditServerTimeRequest, TrackPurchaseFunnelRequest,
            TrackAppTrackingTransparencyRequest, TrackConversionValueRequest, TrackVideoAdsRequest,
            TrackAppsFlyerRequest, SyncStateRequest, GetPvpLeaderboardRequest, GetPvpHistoryRequest,
            UpdateAllianceRequest, CreateAllianceRequest, JoinAllianceRequest, SearchAlliancesRequest,
            GetAllianceMembersRequest, GetRecommendedAlliancesRequest, LeaveAllianceRequest, RequestJoinAllianceRequest,
            DemoteAllianceMemberRequest, PromoteAllianceMemberRequest, AcceptJoinAllianceRequest,
            RejectJoinAllianceRequest, GetHordeTopPlayersRequest, SendAllianceChatMessageNotification,
            TrackTutorialStepRequest>("frame");
}

} // namespace Networking
