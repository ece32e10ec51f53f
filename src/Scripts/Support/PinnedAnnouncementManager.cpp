/*
 * Keeps the server's pinned announcement as JSON text in the preferences, where it outlasts the
 * run. Two message handlers write and delete it, and the static methods read it from there, so
 * they need no instance and hold no copy that could become outdated.
 */
#include "Support/PinnedAnnouncementManager.h"

#include "Core/Connection/ServerConnector.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Files/PreferenceStore.h"
#include "Support/Json/JsonHandler.h"
#include "Support/QorLog.h"

namespace Client {

using Networking::DeletePinnedAnnouncementNotification;
using Networking::PinnedAnnouncementNotification;

DESCRIBE_CLASS(PinnedAnnouncementManager)
{
    describe.Inject("serverConnector", &PinnedAnnouncementManager::_serverConnector);
}

static constexpr const char* AnnouncementPrefKey = "PinnedAnnouncement";

static Engine::PreferenceStore& Preferences()
{
    return Engine::World::Current().Part<Engine::PreferenceStore>();
}

void PinnedAnnouncementManager::Initialize()
{
    // The handlers capture nothing and work on the preferences alone. Saving at once keeps the
    // change even if the game is ended soon after.
    _serverConnector->HandleMainServiceMessage<PinnedAnnouncementNotification>([](const auto& announcement) {
        Preferences().SetString(AnnouncementPrefKey, Support::ToJsonText(Support::JsonHandler::Write(announcement)));
        Preferences().Save();
    });
    _serverConnector->HandleMainServiceMessage<DeletePinnedAnnouncementNotification>([](const auto&) {
        Preferences().DeleteKey(AnnouncementPrefKey);
        Preferences().Save();
    });
    QorSingletonBehavior::Initialize();
}

bool PinnedAnnouncementManager::HasPinnedAnnouncement()
{
    // Looks only for stored text. It is true even for text that can't be read, for which
    // PinnedAnnouncement returns nothing.
    return !Preferences().GetString(AnnouncementPrefKey).empty();
}

std::optional<PinnedAnnouncementNotification> PinnedAnnouncementManager::PinnedAnnouncement()
{
    const std::string text = Preferences().GetString(AnnouncementPrefKey);
    if (text.empty())
        return std::nullopt;
    try {
        return Support::JsonHandler::Read<PinnedAnnouncementNotification>(Support::ParseJson(text));
    } catch (...) {
        // The server will send it again.
        Support::QorLog::Exception("The pinned announcement can't be read", std::current_exception());
        return std::nullopt;
    }
}

int64_t PinnedAnnouncementManager::PinnedAnnouncementTimestamp()
{
    const auto announcement = PinnedAnnouncement();
    // An unreadable announcement gives 0 as well, so to the server it looks like none.
    return announcement ? announcement->Timestamp : 0;
}

} // namespace Client
