#pragma once

#include "Engine/Core/Handle.h"
#include "QorCore/Components/QorBehaviour.h"
#include "QorCore/Language/TextKey.h"
#include "QorCore/Preferences/CachedPref.h"

namespace Client {

class ServerConnector;

/// Reminds the player of the game while it is away, if he likes that.
class NotificationHelper final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(NotificationHelper, QorCore::QorBehaviour);

public:
    /// Off until somebody switches them on.
    void EnableNotifications(bool enable) { _notificationsEnabled = enable; }
    /// One that is more than 45 days away is left out.
    void ScheduleNotification(const QorCore::TextKey& text, int delaySeconds);
    /// Also those that are shown.
    void CancelAndClearNotifications();

    void PostAwake() override;

private:
    Engine::Handle<ServerConnector> _serverConnector;
    bool _notificationsEnabled = false;
    /// A JSON array: a later run cancels them, too.
    QorCore::CachedPrefString _scheduledNotificationsIds {"scheduled_notifications_android", "[]"};
};

} // namespace Client
