/*
 * Builds the JSON descriptions of the base classes for what the server sends. The root description
 * ties the value of "frame" to a list of concrete classes, so the text alone tells which class it
 * holds. Those classes describe their own members in their own GetJsonInfo and name their base
 * there, which links them back to this root.
 */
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

JsonInfo ServerToClientMessage::GetJsonInfo()
{
    // A new message class must join this list as well as get its own GetJsonInfo, and its header
    // must be included above. InterServerToClientMessage is absent because it leaves Frame pure
    // and has no objects; ErrorResponse, which derives from it, is listed.
    return Describe<ServerToClientMessage>("ServerToClientMessage")
        .TypeTag<&ServerToClientMessage::Frame, ErrorResponse, ConfigChangedNotification, RegistrationResponse,
            LoginResponse, GetProgressResponse, UpdateProgressOkResponse, UpdateProgressConflictResponse,
            SocialLoginResponse, CheckPlayerNameResponse, PingResponse, ClientEventsResponse,
            PendingOperationsNotification, ShowLightweightNotification, ReportPlayerResponse, PlayerBannedResponse,
            ForcedAppRestartNotification, GenerateTransferCodeResponse, GenerateFriendCodeResponse,
            GetInviteSenderUserNameResponse, ApplyTransferCodeResponse, ConfirmTransferResponse,
            ImportProgressFromProductionResponse, RecentActivityResponse, TrackingIdentifierResponse,
            TrackAppsFlyerResponse, PinnedAnnouncementNotification, DeletePinnedAnnouncementNotification,
            AlliancePlayerOnlineNotification, LeaderboardResponse, PvpHistoryResponse, UpdateAllianceResponse,
            CreateAllianceResponse, AllianceAckResponse, UpdateAllianceDataNotification,
            AllianceDisconnectedNotification, UpdateAllianceEventsNotification, GetAllianceMembersResponse,
            GetAlliancesResponse, GetHordeTopPlayersResponse, RefreshAllianceChatMessagesNotification,
            AllianceChatMessageNotification>("frame");
}

JsonInfo InterServerToClientMessage::GetJsonInfo()
{
    // No members of its own: it is the middle link between ErrorResponse and the root description.
    return Describe<InterServerToClientMessage, ServerToClientMessage>("InterServerToClientMessage");
}

} // namespace Networking
