#include "Networking/Messages/NotificationMessages.h"

#include "Support/Json/JsonInfo.h"

namespace Networking {

using namespace Support;

const JsonInfo& SetPushDataRequest::GetJsonInfo()
{
    using T = SetPushDataRequest;
    static const JsonInfo info = Describe<T, ClientToServerMessage>("SetPushDataRequest")
                                     .Member("token", &T::Token)
                                     .Member("language", &T::Language)
                                     .Member("isAndroid", &T::IsAndroid, Optional);
    return info;
}

const JsonInfo& RemovePushDataRequest::GetJsonInfo()
{
    static const JsonInfo info = Describe<RemovePushDataRequest, ClientToServerMessage>("RemovePushDataRequest");
    return info;
}

const JsonInfo& ShowLightweightNotification::GetJsonInfo()
{
    using T = ShowLightweightNotification;
    static const JsonInfo info = Describe<T, ServerToClientMessage>("ShowLightweightNotification")
                                     .Member("key", &T::Key)
                                     .Member("params", &T::Params, Optional);
    return info;
}

const JsonInfo& PinnedAnnouncementNotification::GetJsonInfo()
{
    using T = PinnedAnnouncementNotification;
    static const JsonInfo info = Describe<T, ServerToClientMessage>("PinnedAnnouncementNotification")
                                     .Member("link", &T::Link)
                                     .Member("preview", &T::Preview)
                                     .Member("label", &T::Label)
                                     .Member("timestamp", &T::Timestamp);
    return info;
}

const JsonInfo& DeletePinnedAnnouncementNotification::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<DeletePinnedAnnouncementNotification, ServerToClientMessage>("DeletePinnedAnnouncementNotification");
    return info;
}

} // namespace Networking
