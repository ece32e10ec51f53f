/*
 * Schedules local notifications through the engine's services and fetches the token for push
 * messages. The ids of scheduled notifications are kept in a preference, which
 * ScheduleNotification extends and CancelAndClearNotifications empties. Initialize must run first,
 * as it stores the listener and registers the channel that the notifications name. Enabling starts
 * InitializeMessaging once per run, and the token goes to the listener.
 */
#include "Support/AndroidNotificationsHelper.h"

#include "Core/BuildInfo.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Services/Services.h"
#include "Support/Json/JsonHandler.h"
#include "Support/QorLog.h"
#include "Support/Tracking/AppsflyerManager.h"
#include "Support/Tracking/FirebaseManager.h"

namespace Client {

using Engine::World;
using Support::JsonHandler;
using Support::QorLog;

DESCRIBE_CLASS(AndroidNotificationsHelper) { }

static constexpr const char* DefaultChannelId = "default_channel";
static constexpr const char* SmallIconId = "notify_icon_small";

void AndroidNotificationsHelper::Initialize(INotificationListener& listener)
{
    _listener = listener;
    // Asks only if the player was never asked, so an earlier refusal isn't questioned at each
    // start.
    if (Engine::Services::Current().Notifications->Permission() == Engine::NotificationPermission::NotRequested)
        Engine::Services::Current().Notifications->RequestPermission();
    Engine::Services::Current().Notifications->RegisterChannel(
        {DefaultChannelId, "Default Channel", "Generic notifications"});
}

// ---- Reminders -----------------------------------------------------------------------------------------------------

/// An unreadable list counts as empty, since a failure would interrupt the handling of a pause.
static Support::List<int> ReadIds(const std::string& text)
{
    try {
        return JsonHandler::Read<Support::List<int>>(Support::ParseJson(text));
    } catch (...) {
        QorLog::Exception("ANH: The ids of the notifications can't be read", std::current_exception());
        return {};
    }
}

void AndroidNotificationsHelper::ScheduleNotification(const std::string& text, int delaySeconds)
{
    const int id = Engine::Services::Current().Notifications->Schedule({
        .Channel = DefaultChannelId,
        .Title = std::string(BuildInfo::ProductName),
        .Text = text,
        .SmallIcon = SmallIconId,
        .LocalTicks = World::Current().Clock().LocalTicks() + delaySeconds * Engine::Clock::TicksPerSecond,
    });
    // The whole list is read and written back: with "[3]" stored, the new id 7 gives "[3,7]".
    // After an unreadable list only the new id is stored.
    Support::List<int> ids = ReadIds(_scheduledNotificationsIds.Value());
    ids.Add(id);
    _scheduledNotificationsIds.SetValue(Support::ToJsonText(JsonHandler::Write(ids)));
}

void AndroidNotificationsHelper::CancelAndClearNotifications()
{
    for (const int id : ReadIds(_scheduledNotificationsIds.Value()))
        Engine::Services::Current().Notifications->Cancel(id);
    _scheduledNotificationsIds.SetValue("[]");
    Engine::Services::Current().Notifications->CancelAll();
}

// ---- Push messages -------------------------------------------------------------------------------------------------

void AndroidNotificationsHelper::EnableNotifications(bool enable)
{
    _notificationsEnabled = enable;
    if (!enable)
        return;
    // While the first request is still running there is nothing to do, since it will deliver the
    // token itself. Later the known token is delivered again, so that the listener can register it
    // anew after a time of being disabled. It is passed as a copy, because the listener would
    // otherwise assign its own string to itself.
    if (_initStatus == InitStatus::NotInitialized)
        StartRoutine(InitializeMessaging());
    else if (!_listener->PushToken().empty())
        _listener->SetPushToken(std::string(_listener->PushToken()));
}

Engine::Routine AndroidNotificationsHelper::InitializeMessaging()
{
    // Set before the first wait, so that enabling again meanwhile doesn't start a second request.
    _initStatus = InitStatus::Initializing;
    while (!FirebaseManager::Initialized())
        co_yield Engine::NextFrame();
    QorLog::Info("ANH: Requesting push notification token async");
    const auto request = Engine::Services::Current().PushMessages->RequestToken();
    co_yield request;
    // Set for a failure too, so the token is requested once per run.
    _initStatus = InitStatus::Ready;
    if (request->HasFailed()) {
        QorLog::Info("ANH: Push notification request task failed, status: " + Support::FailureText(request->Failure()));
        co_return;
    }
    QorLog::Info("ANH: Received push notification token");
    _listener->SetPushToken(request->Result());
    AppsflyerManager::AndroidUninstallToken(request->Result());
}

} // namespace Client
