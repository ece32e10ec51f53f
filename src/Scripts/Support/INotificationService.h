#pragma once

#include <string>

namespace Client {

/// Whoever wants to know by which token the game's makers reach this device.
class INotificationListener {
public:
    virtual ~INotificationListener() = default;

    /// Empty until one came.
    virtual const std::string& PushToken() const = 0;
    virtual void OnPushTokenReceived(const std::string& pushToken) = 0;
};

/// What the platform does to remind players.
class INotificationService {
public:
    virtual ~INotificationService() = default;

    /// Before everything else.
    virtual void Initialize(INotificationListener& listener) = 0;

    /// Off until somebody switches them on.
    virtual bool NotificationsEnabled() const = 0;
    virtual void EnableNotifications(bool enable) = 0;

    virtual void ScheduleNotification(const std::string& text, int delaySeconds) = 0;
    /// Also those that are shown.
    virtual void CancelAndClearNotifications() = 0;
};

} // namespace Client
