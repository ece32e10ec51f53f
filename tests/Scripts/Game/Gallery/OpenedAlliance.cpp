/*
 * Shows the screen of alliances in a chosen state without an alliance on a server. For the chat
 * and the members it first fills the alliance manager with sample data, then starts the home
 * screen and, from its callback, the alliance screen above it. One callback configures that screen
 * and the other acts on it once it is there.
 */
#include "Core/Screens/ActivityManager.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Game/Alliance/AllianceActivity.h"
#include "Game/Alliance/AllianceViewController.h"
#include "Game/Home/HomeActivity.h"
#include "Scripts/Game/Alliance/SampleAlliance.h"
#include "Support/GLH.h"

namespace Client {

using namespace GameLogic;

// Only the first two put the player into an alliance. Locked gets no treatment of its own and
// shows what the screen makes of a player without one.
DEFINE_ENUM(AllianceScreen, Chat, Members, Create, Locked);

/// Opens the screen of alliances for the offline player on its object.
class OpenedAlliance final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(OpenedAlliance, QorCore::QorBehaviour);

protected:
    void OnStart() override
    {
        _activityManager->InitializeOverlay();
        // The data must be in the manager before any screen starts and reads it.
        if (_screen == AllianceScreen::Chat || _screen == AllianceScreen::Members)
            Join();
        _activityManager->StartActivityAsync<HomeActivity>(nullptr, [this](HomeActivity&) { Open(); });
    }

private:
    void Join() const
    {
        _allianceManager->CurrentAlliance = SampleAlliance::Own();
        _allianceManager->AllianceMembersUpdated(SampleAlliance::AllMembers());
        ChatHistory& chat = _allianceManager->AllianceChatHistory();
        // Listed from the oldest to the newest, 300 minutes ago to now. They mix events, members'
        // words, markup typed by a member and a line by the player.
        chat.AddMessages({Event(300, ChatMessageType::Alliance, "promoted", {"Otto", "Mira"}),
            Event(190, ChatMessageType::Alliance, "joined", {"Juniper"}),
            Say(180, 0, "Welcome! The soup is on the left, the swords are on the right."),
            Event(125, ChatMessageType::Horde, "horde_appeared"),
            Say(121, 6, "Are there <i>always</i> so <color=#C2263F>many</color> of them?"),
            Say(61, 2, "Only on weekdays."), Say(41, -1, "I got 74. Who takes the rest?"),
            Say(0, 0, "Me, after this spoonful.")});
    }
    // Counts back from the server's present time, so the ages look the same whenever the screen is
    // opened. 125 minutes ago is 7500 seconds less than now.
    static int64_t Ago(int minutes) { return Support::GLH::ServerTimeSeconds() - minutes * 60; }
    static ChatMessage Event(
        int minutes, ChatMessageType type, const std::string& event, std::vector<QorCore::TextArgument> people = {})
    {
        // The event completes the key of the text, so "joined" becomes
        // "chat.alliance_events.joined". The people fill the places in that text.
        return {type, Ago(minutes), QorCore::TextKey::Format("chat.alliance_events." + event, std::move(people))};
    }
    /// The member -1 is the player.
    ChatMessage Say(int minutes, int member, const char* text) const
    {
        const auto members = SampleAlliance::AllMembers();
        AllianceChatMessage message;
        message.Time = Ago(minutes);
        message.Text = text;
        // The sign is tested before the list is indexed. Other numbers must be valid indices of
        // the sample members.
        message.PlayerId = member < 0 ? _allianceManager->PlayerId() : members[member]->Id;
        message.Name = member < 0 ? PlayerName("Mira") : members[member]->Name;
        return {ChatMessageType::User, message};
    }

    void Open() const
    {
        const auto configure = [this](AllianceActivity& alliance) {
            if (_screen == AllianceScreen::Create)
                alliance.ConfigureActivity(TabType::AllianceCreate);
        };
        // The view's controller is looked up in the scene, so this can run only after the screen
        // has started.
        const auto conclude = [this](AllianceActivity&) {
            if (_screen == AllianceScreen::Members)
                Engine::World::Current().Scenes().Find<AllianceViewController>()->ToggleViewMode();
        };
        _activityManager->StartActivityAsync<AllianceActivity>(configure, conclude);
    }

    AllianceScreen _screen {};
    Engine::Handle<ActivityManager> _activityManager;
    Engine::Handle<AllianceManager> _allianceManager;
};

DESCRIBE_CLASS(OpenedAlliance)
{
    describe.Field("shows", &OpenedAlliance::_screen)
        .Inject("activityManager", &OpenedAlliance::_activityManager)
        .Inject("allianceManager", &OpenedAlliance::_allianceManager);
}

} // namespace Client
