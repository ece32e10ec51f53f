#pragma once

#include "Networking/Messages/ClientToServerMessage.h"
#include "Networking/Messages/ServerToClientMessage.h"

namespace Networking {

/// Lets the server reach the device while the game is closed.
class SetPushDataRequest final : public ClientToServerMessage {
public:
    MESSAGE(SetPushDataRequest);

    std::string Token;
    std::string Language;
    bool IsAndroid = false;
};

class RemovePushDataRequest final : public ClientToServerMessage {
public:
    MESSAGE(RemovePushDataRequest);
};

/// Shows a short text for a moment.
class ShowLightweightNotification final : public ServerToClientMessage {
public:
    MESSAGE(ShowLightweightNotification);

    ShowLightweightNotification() = default;
    /// The parameters fill the text of that key.
    explicit ShowLightweightNotification(std::string key, std::optional<Support::List<std::string>> params = {})
        : Key(std::move(key)), Params(std::move(params))
    {
    }

    std::string Key;
    std::optional<Support::List<std::string>> Params;
};

/// An announcement to all players that stays until it is deleted.
class PinnedAnnouncementNotification final : public ServerToClientMessage {
public:
    MESSAGE(PinnedAnnouncementNotification);

    std::string Link;
    std::string Preview;
    std::string Label;
    int64_t Timestamp = 0;
};

class DeletePinnedAnnouncementNotification final : public ServerToClientMessage {
public:
    MESSAGE(DeletePinnedAnnouncementNotification);
};

} // namespace Networking
