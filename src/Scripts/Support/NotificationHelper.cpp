#include "Support/NotificationHelper.h"

#include "Core/BuildInfo.h"
#include "Core/Connection/ServerConnector.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Services/Services.h"
#include "QorCore/Language/Language.h"
#include "Support/Json/JsonTree.h"
#include "Support/QorLog.h"

namespace Client {

using QorCore::Language;

DESCRIBE_CLASS(NotificationHelper)
{
    describe.Inject("serverConnector", &NotificationHelper::_serverConnector);
}

static constexpr const char* DefaultChannelId = "default_channel";

static Engine::Notifications& Service()
{
    return *Engine::World::Current().Part<Engine::Services>().Notifications;
}

void NotificationHelper::PostAwake()
{
    if (Service().Permission() == Engine::NotificationPermission::NotRequested)
        Service().RequestPermission();
    Service().RegisterChannel({DefaultChannelId, "Default Channel", "Generic notifications"});
}

void NotificationHelper::ScheduleNotification(const QorCore::TextKey& key, int delaySeconds)
{
    constexpr int MaximumSecondsUntilNotification = 45 * 24 * 60 * 60;
    if (delaySeconds > MaximumSecondsUntilNotification)
        return;
    const std::string text = Language::GetText(key);
    if (!_notificationsEnabled) {
        Support::QorLog::Info("NH: Would have scheduled notification " + text + " in "
            + Language::FormattedHoursMinutesSeconds(delaySeconds) + " but notifications are disabled.");
        return;
    }
    const int id = Service().Schedule({
        .Channel = DefaultChannelId,
        .Title = std::string(BuildInfo::ProductName),
        .Text = text,
        .SmallIcon = "notify_icon_small",
        .LocalTicks = Engine::World::Current().Clock().LocalTicks() + delaySeconds * Engine::Clock::TicksPerSecond,
    });
    Support::JsonDocument ids = Support::ParseJson(_scheduledNotificationsIds.Value());
    ids.PushBack(id, ids.GetAllocator());
    _scheduledNotificationsIds.SetValue(Support::ToJsonText(ids));
}

void NotificationHelper::CancelAndClearNotifications()
{
    const Support::JsonDocument ids = Support::ParseJson(_scheduledNotificationsIds.Value());
    for (const Support::JsonValue& id : ids.GetArray())
        Service().Cancel(id.GetInt());
    _scheduledNotificationsIds.SetValue("[]");
    Service().CancelAll();
}

} // namespace Client
