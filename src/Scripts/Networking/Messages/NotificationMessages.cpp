#include "Networking/Messages/NotificationMessages.h"

#include "Support/Json/JsonInfo.h"

namespace Networking {

using namespace Support;

JsonInfo SetPushDataRequest::GetJsonInfo()
{
    using T = SetPushDataRequest;
    return Describe<T, ClientToServerMessage>("SetPushDataRequest")
        .Member("token", &T::Token)
        .Member("language", &T::Language)
        .Member("isAndroid", &T::IsAndroid, Optional);
}

JsonInfo RemovePushDataRequest::GetJsonInfo()
{
    return Describe<RemovePushDataRequest, ClientToServerMessage>("RemovePushDataRequest");
}

JsonInfo ShowLightweightNotification::GetJsonInfo()
{
    using T = ShowLightweightNotification;
    return Describe<T, ServerToClientMessage>("ShowLightweightNotification")
        .Member("key", &T::Key)
        .Member("params", &T::Params, Optional);
}

JsonInfo PinnedAnnouncementNotification::GetJsonInfo()
{
    using T = PinnedAnnouncementNotification;
    return Describe<T, ServerToClientMessage>("PinnedAnnouncementNotification")
        .Member("link", &T::Link)
        .Member("preview", &T::Preview)
        .Member("label", &T::Label)
        .Member("timestamp", &T::Timestamp);
}

JsonInfo DeletePinnedAnnouncementNotification::GetJsonInfo()
{
    return Describe<DeletePinnedAnnouncementNotification, ServerToClientMessage>(
        "DeletePinnedAnnouncementNotification");
}

} // namespace Networking
