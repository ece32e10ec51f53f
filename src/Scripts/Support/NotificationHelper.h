#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Core/Handle.h"
#include "Engine/Core/Routine.h"
#include "QorCore/Components/QorBehaviour.h"
#include "QorCore/Language/TextKey.h"
#include "Support/INotificationService.h"

namespace Client {

class ServerConnector;

/// Schedules local notifications and registers the device for push messages, unless the player has disabled them.
/// Conductor decides what to schedule.
class NotificationHelper final : public QorCore::QorBehaviour, public INotificationListener {
    DESCRIBED_CLASS(NotificationHelper, QorCore::QorBehaviour);

public:
    /// Off at first.
    void EnableNotifications(bool enable);
    /// Ignores delays of more than 45 days.
    void ScheduleNotification(const QorCore::TextKey& text, int delaySeconds);
    /// Including those that are shown.
    void CancelAndClearNotifications();

    const std::string& PushToken() const override { return _pushToken; }
    void SetPushToken(const std::string& pushToken) override;
    Engine::Event<const std::string&> OnPushTokenReceived;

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
