#pragma once

#include "Answer.h"
#include "Engine/Core/Event.h"

namespace Engine {

struct NotificationChannel {
    std::string Id;
    std::string Name;
    std::string Description;
    /// The platform's number: 3 is usual.
    int Importance = 3;
};

struct LocalNotification {
    std::string Channel;
    std::string Title;
    std::string Text;
    std::string SmallIcon;
    /// When it is shown, in ticks of local time.
    int64_t LocalTicks = 0;
};

enum class NotificationPermission { NotRequested, Allowed, Denied };

/// Messages that the system shows while the game is away.
class Notifications {
public:
    virtual ~Notifications() = default;

    virtual void RegisterChannel(const NotificationChannel&) { }
    virtual NotificationPermission Permission() { return NotificationPermission::Denied; }
    virtual void RequestPermission() { }
    /// Returns an id for Cancel.
    virtual int Schedule(const LocalNotification&) { return 0; }
    virtual void Cancel(int /*id*/) { }
    /// Including those that are shown already.
    virtual void CancelAll() { }
};

/// Messages from the game's makers.
class PushMessages {
public:
    virtual ~PushMessages() = default;

    /// The token by which the game's server reaches this device.
    virtual Support::Ref<AsyncResult<std::string>> RequestToken()
    {
        return Refuse<AsyncResult<std::string>>("There are no push messages");
    }
    Event<> Received;
};

} // namespace Engine
