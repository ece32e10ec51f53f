#include "Networking/Messages/ProgressMessages.h"

#include "GameLogic/GameProgress.h"
#include "GameLogic/Operations/Operation.h"
#include "GameLogic/Operations/PendingOperation.h"
#include "Support/Json/JsonInfo.h"
#include "Support/Text.h"

namespace Networking {

using namespace Support;

template <typename T> static std::string Listed(const List<Ref<T>>& items)
{
    std::vector<std::string> texts;
    for (const Ref<T>& item : items)
        texts.push_back(ToText(item));
    return Join(texts, ", ");
}

JsonInfo GetProgressRequest::GetJsonInfo()
{
    return Describe<GetProgressRequest, ClientToServerMessage>("GetProgressRequest");
}

JsonInfo GetProgressResponse::GetJsonInfo()
{
    using T = GetProgressResponse;
    return Describe<T, ServerToClientMessage>("GetProgressResponse")
        .Member("version", &T::Version)
        .Member("progress", &T::Progress)
        .Member("serverTime", &T::ServerTime);
}

std::string GetProgressResponse::ToString() const
{
    return "GetProgressResponse, Version: " + ToText(Version) + ", ServerTime: " + ToText(ServerTime);
}

JsonInfo SessionActivityTrackingData::GetJsonInfo()
{
    using T = SessionActivityTrackingData;
    return Describe<T>("SessionActivityTrackingData")
        .Member("shoppingViewOpenCount", &T::ShoppingViewOpenCount, Optional)
        .Member("chatMessagesSentCount", &T::ChatMessagesSentCount, Optional);
}

JsonInfo UpdateProgressRequest::GetJsonInfo()
{
    using T = UpdateProgressRequest;
    return Describe<T, ClientToServerMessage>("UpdateProgressRequest")
        .Member("baseVersion", &T::BaseVersion)
        .Member("baseHash", &T::BaseHash)
        .Member("operations", &T::Operations)
        .Member("trackingData", &T::TrackingData);
}

std::string UpdateProgressRequest::ToString() const
{
    return "UpdateProgressRequest, BaseVersion: " + ToText(BaseVersion) + ", Operations: " + Listed(Operations);
}

JsonInfo UpdateProgressOkResponse::GetJsonInfo()
{
    return Describe<UpdateProgressOkResponse, ServerToClientMessage>("UpdateProgressOkResponse")
        .Member("results", &UpdateProgressOkResponse::Results);
}

std::string UpdateProgressOkResponse::ToString() const
{
    return "UpdateProgressOkResponse, Results: " + Listed(Results);
}

JsonInfo UpdateProgressConflictResponse::GetJsonInfo()
{
    using T = UpdateProgressConflictResponse;
    return Describe<T, ServerToClientMessage>("UpdateProgressConflictResponse")
        .Member("reason", &T::Reason)
        .Member("version", &T::Version)
        .Member("progress", &T::Progress)
        .Member("serverTime", &T::ServerTime)
        .Member("conflictId", &T::ConflictId, Optional)
        .Member("conflictVersion", &T::ConflictVersion, Optional);
}

std::string UpdateProgressConflictResponse::ToString() const
{
    return "UpdateProgressConflictResponse, Reason: " + ToText(Reason) + ", Version: " + ToText(Version)
        + ", Progress: " + (Progress ? "GameProgress" : "") + ", ServerTime: " + ToText(ServerTime)
        + ", ConflictId: " + ToText(ConflictId) + ", ConflictVersion: " + ToText(ConflictVersion);
}

JsonInfo ConflictDetailsRequest::GetJsonInfo()
{
    using T = ConflictDetailsRequest;
    return Describe<T, ClientToServerMessage>("ConflictDetailsRequest")
        .Member("id", &T::Id)
        .Member("progress", &T::Progress);
}

JsonInfo SyncStateRequest::GetJsonInfo()
{
    return Describe<SyncStateRequest, ClientToServerMessage>("SyncStateRequest")
        .Member("hash", &SyncStateRequest::Hash);
}

JsonInfo PendingOperationsNotification::GetJsonInfo()
{
    return Describe<PendingOperationsNotification, ServerToClientMessage>("PendingOperationsNotification")
        .Member("operations", &PendingOperationsNotification::Operations);
}

std::string PendingOperationsNotification::ToString() const
{
    return "PendingOperationsNotification, Operations: " + Listed(Operations);
}

} // namespace Networking
