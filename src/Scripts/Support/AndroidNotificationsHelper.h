#pragma once

#include "Engine/Core/Handle.h"
#include "Engine/Core/Routine.h"
#include "QorCore/Components/QorSingletonBehavior.h"
#include "QorCore/Preferences/CachedPref.h"
#include "Support/INotificationService.h"

namespace Client {

/// Local notifications and the token for push messages on Android.
class AndroidNotificationsHelper final : public QorCore::QorSingletonBehavior, public INotificationService {
    DESCRIBED_CLASS(AndroidNotificationsHelper, QorCore::QorSingletonBehavior);

public:
    using QorSingletonBehavior::Initialize;
    void Initialize(INotificationListener& listener) override;

    bool NotificationsEnabled() const override { return _notificationsEnabled; }
    void EnableNotifications(bool enable) override;

    void ScheduleNotification(const std::string& text, int delaySeconds) override;
    void CancelAndClearNotifications() override;

private:
    enum class InitStatus { NotInitialized, Initializing, Ready };

    Engine::Routine InitializeMessaging();

    Engine::Handle<INotificationListener> _listener;
    bool _notificationsEnabled = false;
    InitStatus _initStatus {};
    /// A JSON array, so that a later run can cancel them.
    QorCore::CachedPrefString _scheduledNotificationsIds {"scheduled_notifications_android", "[]"};
};

} // namespace Client
