#pragma once

#include <string>

namespace Client {

/// Receives the token by which push messages reach this device.
class INotificationListener {
public:
    virtual ~INotificationListener() = default;

    /// Empty until one came.
    virtual const std::string& PushToken() const = 0;
    virtual void SetPushToken(const std::string& pushToken) = 0;
};

/// The platform's notifications.
class INotificationService {
public:
    virtual ~INotificationService() = default;

    /// Must be called first.
    virtual void Initialize(INotificationListener& listener) = 0;

    /// Off at first.
    virtual bool NotificationsEnabled() const = 0;
    virtual void EnableNotifications(bool enable) = 0;

    virtual void ScheduleNotification(const std::string& text, int delaySeconds) = 0;
    /// Including those that are shown.
    virtual void CancelAndClearNotifications() = 0;
};

} // namespace Client
