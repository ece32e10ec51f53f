#pragma once

#include "Engine/Core/Handle.h"
#include "Engine/Core/Routine.h"
#include "QorCore/Components/QorBehaviour.h"
#include "QorCore/Language/TextKey.h"
#include "Support/INotificationService.h"

namespace Client {

class ServerConnector;

/// Reminds the player of the game while it is away, if he likes that, and lets the server do so, too. Conductor says of
/// what and when.
class NotificationHelper final : public QorCore::QorBehaviour, public INotificationListener {
    DESCRIBED_CLASS(NotificationHelper, QorCore::QorBehaviour);

public:
    /// Off until somebody switches them on.
    void EnableNotifications(bool enable);
    /// One that is more than 45 days away is left out.
    void ScheduleNotification(const QorCore::TextKey& text, int delaySeconds);
    /// Also those that are shown.
    void CancelAndClearNotifications();

    const std::string& PushToken() const override { return _pushToken; }
    void OnPushTokenReceived(const std::string& pushToken) override;

protected:
    void OnWake() override;

private:
    Engine::Routine SendPushToken();
    Engine::Routine RemovePushToken();

    Engine::Handle<ServerConnector> _serverConnector;
    Engine::Handle<INotificationService> _notificationService;
    std::string _pushToken;
};

} // namespace Client
