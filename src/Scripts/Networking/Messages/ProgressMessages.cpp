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

const JsonInfo& GetProgressRequest::GetJsonInfo()
{
    static const JsonInfo info = Describe<GetProgressRequest, ClientToServerMessage>("GetProgressRequest");
    return info;
}

const JsonInfo& GetProgressResponse::GetJsonInfo()
{
    using T = GetProgressResponse;
    static const JsonInfo info = Describe<T, ServerToClientMessage>("GetProgressResponse")
                                     .Member("version", &T::Version)
                                     .Member("progress", &T::Progress)
                                     .Member("serverTime", &T::ServerTime);
    return info;
}

std::string GetProgressResponse::ToString() const
{
    return "GetProgressResponse, Version: " + ToText(Version) + ", ServerTime: " + ToText(ServerTime);
}

const JsonInfo& SessionActivityTrackingData::GetJsonInfo()
{
    using T = SessionActivityTrackingData;
    static const JsonInfo info = Describe<T>("SessionActivityTrackingData")
                                     .Member("shoppingViewOpenCount", &T::ShoppingViewOpenCount, Optional)
                                     .Member("chatMessagesSentCount", &T::ChatMessagesSentCount, Optional);
    return info;
}

const JsonInfo& UpdateProgressRequest::GetJsonInfo()
{
    using T = UpdateProgressRequest;
    static const JsonInfo info = Describe<T, ClientToServerMessage>("UpdateProgressRequest")
                                     .Member("baseVersion", &T::BaseVersion)
                                     .Member("baseHash", &T::BaseHash)
                                     .Member("operations", &T::Operations)
                                     .Member("trackingData", &T::TrackingData);
    return info;
}

std::string UpdateProgressRequest::ToString() const
{
    return "UpdateProgressRequest, BaseVersion: " + ToText(BaseVersion) + ", Operations: " + Listed(Operations);
}

const JsonInfo& UpdateProgressOkResponse::GetJsonInfo()
{
    static const JsonInfo info = Describe<UpdateProgressOkResponse, ServerToClientMessage>("UpdateProgressOkResponse")
                                     .Member("results", &UpdateProgressOkResponse::Results);
    return info;
}

std::string UpdateProgressOkResponse::ToString() const
{
    return "UpdateProgressOkResponse, Results: " + Listed(Results);
}

const JsonInfo& UpdateProgressConflictResponse::GetJsonInfo()
{
    using T = UpdateProgressConflictResponse;
    static const JsonInfo info = Describe<T, ServerToClientMessage>("UpdateProgressConflictResponse")
                                     .Member("reason", &T::Reason)
                                     .Member("version", &T::Version)
                                     .Member("progress", &T::Progress)
                                     .Member("serverTime", &T::ServerTime)
                                     .Member("conflictId", &T::ConflictId, Optional)
                                     .Member("conflictVersion", &T::ConflictVersion, Optional);
    return info;
}

std::string UpdateProgressConflictResponse::ToString() const
{
    return "UpdateProgressConflictResponse, Reason: " + ToText(Reason) + ", Version: " + ToText(Version)
        + ", Progress: " + (Progress ? "GameProgress" : "") + ", ServerTime: " + ToText(ServerTime)
        + ", ConflictId: " + ToText(ConflictId) + ", ConflictVersion: " + ToText(ConflictVersion);
}

const JsonInfo& ConflictDetailsRequest::GetJsonInfo()
{
    using T = ConflictDetailsRequest;
    static const JsonInfo info = Describe<T, ClientToServerMessage>("ConflictDetailsRequest")
                                     .Member("id", &T::Id)
                                     .Member("progress", &T::Progress);
    return info;
}

const JsonInfo& SyncStateRequest::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<SyncStateRequest, ClientToServerMessage>("SyncStateRequest").Member("hash", &SyncStateRequest::Hash);
    return info;
}

const JsonInfo& PendingOperationsNotification::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<PendingOperationsNotification, ServerToClientMessage>("PendingOperationsNotification")
              .Member("operations", &PendingOperationsNotification::Operations);
    return info;
}

std::string PendingOperationsNotification::ToString() const
{
    return "PendingOperationsNotification, Operations: " + Listed(Operations);
}

} // namespace Networking
