#pragma once

#include "Engine/Core/Handle.h"
#include "Networking/Messages/NotificationMessages.h"
#include "QorCore/Components/QorSingletonBehavior.h"

namespace Client {

class ServerConnector;

/// Stores the announcement that the server has pinned.
class PinnedAnnouncementManager final : public QorCore::QorSingletonBehavior {
    DESCRIBED_CLASS(PinnedAnnouncementManager, QorCore::QorSingletonBehavior);

public:
    void Initialize() override;

    static bool HasPinnedAnnouncement();
    /// The present one, if there is any.
    static std::optional<Networking::PinnedAnnouncementNotification> PinnedAnnouncement();
    /// Lets the server tell whether the client has the present one. 0 for none.
    static int64_t PinnedAnnouncementTimestamp();

private:
    Engine::Handle<ServerConnector> _serverConnector;
};

} // namespace Client
