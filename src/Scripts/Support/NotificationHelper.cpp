/*
 * Stands between the game and the platform's notification service, and keeps the server informed
 * of the push token. A token arrives through SetPushToken and is sent by SendPushToken; disabling
 * starts RemovePushToken. Both routines wait for the main service and then check the current
 * setting, so that the player's last decision counts.
 */
#include "Support/NotificationHelper.h"

#include "Core/Connection/ServerConnector.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Data/Describe.h"
#include "Networking/Messages/NotificationMessages.h"
#include "QorCore/Language/Language.h"
#include "Support/AndroidNotificationsHelper.h"
#include "Support/QorLog.h"

namespace Client {

using Engine::NextFrame;

DESCRIBE_CLASS(NotificationHelper)
{
    describe.Inject("serverConnector", &NotificationHelper::_serverConnector);
}

/// Before the injection, so that the platform asks for its permission at the start.
void NotificationHelper::OnWake()
{
    _notificationService = static_cast<INotificationService&>(Object().Add<AndroidNotificationsHelper>());
    _notificationService->Initialize(*this);
    QorBehaviour::OnWake();
}

// ---- Reminders -----------------------------------------------------------------------------------------------------

void NotificationHelper::ScheduleNotification(const QorCore::TextKey& key, int delaySeconds)
{
    // 3,888,000 seconds. A delay of exactly that length is still scheduled.
    constexpr int MaximumSecondsUntilNotification = 45 * 24 * 60 * 60;
    if (delaySeconds > MaximumSecondsUntilNotification)
        return;
    const std::string text = QorCore::Language::GetText(key);
    if (_notificationService->NotificationsEnabled())
        return _notificationService->ScheduleNotification(text, delaySeconds);
    Support::QorLog::Info("NH: Would have scheduled notification " + text + " in "
        + QorCore::Language::FormattedHoursMinutesSeconds(delaySeconds) + " but notifications are disabled.");
}

void NotificationHelper::CancelAndClearNotifications()
{
    _notificationService->CancelAndClearNotifications();
}

void NotificationHelper::EnableNotifications(bool enable)
{
    // An unchanged setting must not request the token or its removal again.
    if (_notificationService->NotificationsEnabled() == enable)
        return;
    // The service has to know the new setting before the routine starts, as RemovePushToken does
    // nothing while notifications are enabled.
    _notificationService->EnableNotifications(enable);
    if (!enable)
        StartRoutine(RemovePushToken());
}

// ---- The token -----------------------------------------------------------------------------------------------------

void NotificationHelper::SetPushToken(const std::string& pushToken)
{
    if (pushToken.empty())
        return;
    // Stored before the event, so that subscribers who read PushToken get the same value.
    _pushToken = pushToken;
    OnPushTokenReceived.Fire(_pushToken);
    StartRoutine(SendPushToken());
}

Engine::Routine NotificationHelper::SendPushToken()
{
    while (!_serverConnector->MainServiceConnected())
        co_yield NextFrame();
    // They may have been disabled meanwhile.
    if (!_notificationService->NotificationsEnabled())
        co_return;
    Networking::SetPushDataRequest request;
    request.IsAndroid = true;
    // Read only now, so a token that was replaced during the wait goes out in its newest form.
    request.Token = _pushToken;
    request.Language = Support::ToText(QorCore::Language::Current());
    _serverConnector->SendMainServiceMessage(request, true);
}

Engine::Routine NotificationHelper::RemovePushToken()
{
    while (!_serverConnector->MainServiceConnected())
        co_yield NextFrame();
    // If the player enabled notifications again during the wait, the server must keep the token.
    if (!_notificationService->NotificationsEnabled())
        _serverConnector->SendMainServiceMessage(Networking::RemovePushDataRequest(), true);
}

} // namespace Client
