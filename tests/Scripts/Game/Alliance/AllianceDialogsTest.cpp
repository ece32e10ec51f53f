/*
 * Plays through the alliance screens of a whole game that is connected to a real server process,
 * and checks that they survive refusals, lost links and answers that come late. The tests steer
 * the server with short commands and the link by holding, cutting and mending it, while the game
 * is driven by touches and by frames that run until a condition holds. A command such as "reject"
 * stays in force until it is replaced, so the tests lift it before they expect success. The
 * fixture's helpers bring the game to a known screen, from which a test makes the one touch that
 * matters.
 */
#include "Configuration/AllianceClientConfiguration.h"
#include "Core/UserSettings.h"
#include "Game/Alliance/AllianceActivity.h"
#include "Game/Alliance/AllianceManager.h"
#include "Game/Alliance/Dialogs/AllianceInfoDialog.h"
#include "Game/Alliance/Dialogs/AllianceMemberDialog.h"
#include "Game/Alliance/Dialogs/AllianceSettingsDialog.h"
#include "Game/Common/Badges/HighlightManager.h"
#include "Game/Home/HomeActivity.h"
#include "Game/Profile/EditProfileDialog.h"
#include "GameLogic/Alliance/AllianceConfiguration.h"
#include "Scripts/Core/TouchedGame.h"
#include "Scripts/Game/Alliance/SampleAlliance.h"
#include "Support/GLH.h"

using namespace Client;
using namespace GameLogic;

namespace {

/// A player without an alliance on a server that has some.
class AllianceDialogsTest : public testing::Test {
protected:
    // Waits for the home screen, because the tests open their dialogs from there and return to it.
    AllianceDialogsTest()
    {
        Game.FrameLength = 0.05;
        Game.Await<HomeActivity>();
    }

    AllianceManager& Alliances() { return Game.Get<AllianceManager>(); }
    // May be called only while the player is in an alliance.
    AllianceDataForOwnAlliance& Own() { return *Alliances().CurrentAlliance; }
    // Asks the manager directly instead of filling in the form, so a test can also use flags and
    // symbols that the form doesn't know. Returns when the player has joined.
    void CreateAlliance(const std::string& symbol = "soup", const std::string& flag = "picnic")
    {
        AllianceDataForOwnAlliance settings = *SampleAlliance::Own();
        settings.SymbolId = symbol;
        settings.FlagId = flag;
        settings.Language = LanguageType::Danish;
        settings.Description = "Bring a spoon.\nOr two.";
        settings.TrophyRequirement = 0;
        Alliances().CreateAlliance(settings, nullptr, nullptr);
        Game.RunUntil([&] { return Alliances().AllianceJoined(); });
    }
    void Open(TabType tab = TabType::None)
    {
        Game.Screens().StartAllianceActivity([tab](AllianceActivity& screen) { screen.ConfigureActivity(tab); });
        Game.Await<AllianceActivity>();
    }
    // Opens the dialog for the current alliance and returns its form, which is to be used only
    // while the dialog is open.
    AllianceSettingsView& EditSettings()
    {
        Game.Screens().ShowAllianceSettingsDialog(Alliances().CurrentAlliance);
        Game.AwaitDialog<AllianceSettingsDialog>();
        return Game.Get<AllianceSettingsView>();
    }
    void ShowMember(const Ref<AllianceMember>& member)
    {
        Game.Screens().ShowAllianceMemberDialog(member, Alliances().CurrentAlliance,
            *Game.World.Resources().Load<AllianceClientConfiguration>("Configuration/AllianceClientConfiguration"));
        Game.AwaitDialog<AllianceMemberDialog>();
    }
    /// Another member, who has just joined.
    Ref<AllianceMember> FindFriend()
    {
        Server.Tell("join");
        const auto isOther = [this](const auto& member) { return member->Id != Alliances().PlayerId(); };
        AllianceManager::MemberList members;
        // The list may arrive some frames after it was asked for, so each round asks again and
        // looks at what has come so far. The loop ends only when another member is in it, so the
        // search below always finds one.
        Game.RunUntil([&] {
            Alliances().GetMembersForCurrentAlliance([&](const auto& all) { members = all; });
            return std::ranges::any_of(members, isOther);
        });
        return *std::ranges::find_if(members, isOther);
    }
    // Opens and closes a dialog from the home screen. Anything left lying over the screen by an
    // earlier step would keep the touch from its target.
    void ExpectTouchesToWork()
    {
        Game.Touch("Face");
        Game.AwaitDialog<EditProfileDialog>();
        Game.TapBeside();
        Game.Await<HomeActivity>();
    }

    /// Prepares a touch that sends a request, and returns it.
    using Request = std::function<std::function<void()>()>;

    // Puts each request through each way of losing the link. A request first brings the game to
    // the point just before sending and returns the last touch, so the trouble can be placed
    // exactly around it.
    void TryWithLostLinks(std::initializer_list<Request> requests, const std::function<bool()>& isReady)
    {
        using Touch = std::function<void()>;
        const std::pair<const char*, std::function<void(const Touch&)>> troubles[] = {
            {"cut before it is sent",
                [&](const Touch& ask) {
                    Server.Link.Cut();
                    ask();
                }},
            {"cut on its way",
                [&](const Touch& ask) {
                    // The held link keeps the request back until the cut destroys it. The hold is
                    // lifted afterwards, or the mended link would stay silent.
                    Server.Link.Hold();
                    ask();
                    Server.Link.Cut();
                    Server.Link.Hold(false);
                }},
            {"cut before its answer",
                [&](const Touch& ask) {
                    // The server still gets the request and may act on it, but the link breaks
                    // before the client hears of it.
                    Server.Tell("disconnecting 1");
                    ask();
                }},
        };
        for (const auto& [trouble, meet] : troubles) {
            for (const Request& request : requests) {
                SCOPED_TRACE(trouble);
                meet(request());
                // The client must have noticed the loss first. Otherwise the old connection would
                // still count as being back, and the check below would pass too early.
                Game.RunUntil([&] { return !Game.Get<ServerConnector>().MainServiceConnected(); });
                Server.Link.Mend();
                ExpectToGoOn(isReady);
            }
        }
    }
    // Waits until the game is connected, may change its progress and meets the caller's own
    // condition, then checks that the player can go on from the home screen.
    void ExpectToGoOn(const std::function<bool()>& isReady)
    {
        // On a busy machine the game may give up.
        const auto hasGivenUp = [this] { return Game.Top() == "DialogSimpleRestartDueToError"; };
        const auto isBack = [&] {
            return Game.Get<ServerConnector>().MainServiceConnected() && Game.Player().CanModifyProgress() && isReady();
        };
        Game.RunUntil([&] { return isBack() || hasGivenUp(); });
        // Giving up is accepted as long as the restart offered by the dialog leads back into a
        // working game.
        if (hasGivenUp()) {
            Game.TapText("OK");
            Game.RunUntil(isBack);
        }
        // A change of settings that failed leaves its dialog open, and the home screen wouldn't
        // come to the top beneath it.
        if (Game.Screens().IsDialogActive<AllianceSettingsDialog>())
            Game.TapBeside();
        Game.Await<HomeActivity>();
        ExpectTouchesToWork();
    }

    // The order of these members matters: the game is built from the server and the device, and it
    // is destroyed before them.
    ShippedServer Server {{"--seasoned", "1", "--invented", "1"}};
    const Engine::DataFolder Device {""};
    TouchedGame Game {Device, Server};
};

} // namespace

TEST_F(AllianceDialogsTest, OfferToJoinUntilTheyTakeThePlayerIn)
{
    AllianceManager::AllianceList alliances;
    Alliances().FetchRecommendedAlliances(
        [&](const AllianceManager::AllianceList& found) { alliances = found; }, nullptr);
    Game.RunUntil([&] { return !alliances.IsEmpty(); });
    // Noted before joining, since the alliance must have exactly one member more afterwards.
    const int members = alliances.First()->MembersCount;
    const auto isRefused = [&] { return Game.Shows("They can't take you in now. Try another one."); };
    // The server refuses this kind of request from now on, until "reject" without a name lifts the
    // refusal.
    Server.Tell("reject JoinAllianceRequest");
    // The player closes the dialog before the answer comes.
    Game.Screens().ShowAllianceInfoDialog(alliances.First(), false, nullptr);
    Game.AwaitDialog<AllianceInfoDialog>();
    Game.RunUntil([&] { return Game.Find("Join"); });
    // Holding the link makes sure that the answer can't come before the dialog is closed.
    Server.Link.Hold();
    Game.Touch("Join");
    Game.Screens().ResumeParentActivity();
    Game.RunFor(0.5);
    Server.Link.Hold(false);
    Game.RunUntil(isRefused);
    // The notice has to disappear first, or the next wait for a refusal would be satisfied by this
    // old one.
    Game.RunUntil([&] { return !isRefused(); });

    Ref<AllianceDataForOtherAlliance> shownLast;
    Game.Screens().ShowAllianceInfoDialog(
        alliances.First(), false, [&](const auto& alliance) { shownLast = alliance; });
    Game.AwaitDialog<AllianceInfoDialog>();

    Game.Touch("Join");
    // The dialog stays open after a refusal, so the same button can be touched again once the
    // server accepts.
    Game.RunUntil(isRefused);
    Server.Tell("reject");
    Game.Touch("Join");
    Game.RunUntil([&] { return Game.Top() == "DialogSimpleAllianceDialogAllianceJoined"; });
    EXPECT_EQ(Own().Id, alliances.First()->Id);
    EXPECT_EQ(Own().MembersCount, members + 1);
    ASSERT_TRUE(shownLast) << "The list behind the dialog gets the new data";
    Game.TapText("All right");
    Game.Await<HomeActivity>();
}

TEST_F(AllianceDialogsTest, LetThePlayerGoOnWhateverBecomesOfTheirRequests)
{
    CreateAlliance();
    // The player closes the dialog before the answer comes.
    EditSettings();
    // Keeps the answer back until the dialog has closed, so it finds the form gone.
    Server.Link.Hold();
    Game.Touch("Button");
    Game.Screens().ResumeParentActivity();
    Server.Link.Hold(false);
    ExpectTouchesToWork();

    EditSettings();
    Server.Tell("reject UpdateAllianceRequest");
    // This step leads from "picnic" to "night". The form keeps the choice when the server refuses
    // it, so the second touch sends "night" without choosing it again, while the alliance itself
    // stays with "picnic" until then.
    Game.Get<AllianceBannerCreator>().FlagStep(true);
    Game.Touch("Button");
    Game.RunUntil([&] { return Game.Shows(QorCore::Language::GetText("common.error_message")); });
    EXPECT_EQ(Own().FlagId, "picnic");
    Server.Tell("reject");
    Game.Touch("Button");
    Game.Await<HomeActivity>();
    EXPECT_EQ(Own().FlagId, "night");
}

TEST_F(AllianceDialogsTest, NeverWaitForALinkThatIsGone)
{
    const auto join = [&] {
        // An earlier attempt may have succeeded on the server although its answer was lost, and a
        // player in an alliance can't be offered another one.
        if (Alliances().AllianceJoined()) {
            Alliances().LeaveAlliance();
            Game.RunUntil([&] { return !Alliances().AllianceJoined(); });
        }
        AllianceManager::AllianceList alliances;
        Alliances().FetchRecommendedAlliances(
            [&](const AllianceManager::AllianceList& found) { alliances = found; }, nullptr);
        Game.RunUntil([&] { return !alliances.IsEmpty(); });
        Game.Screens().ShowAllianceInfoDialog(alliances.First(), false, nullptr);
        Game.AwaitDialog<AllianceInfoDialog>();
        Game.RunUntil([&] { return Game.Find("Join"); });
        return [&] { Game.Touch("Join"); };
    };
    // Whether the player was taken in depends on where the link broke. Either outcome is accepted,
    // so there is nothing more to wait for.
    TryWithLostLinks({join}, [] { return true; });

    // The last attempt may have ended either way. The player has to be without an alliance before
    // founding one in which they may change ranks.
    if (Alliances().AllianceJoined())
        Alliances().LeaveAlliance();
    Game.RunUntil([&] { return !Alliances().AllianceJoined(); });
    CreateAlliance();
    // Only the id is kept, and the member is looked up again for each attempt, because the
    // alliance's data is loaded anew after a lost link.
    const BsonObjectId other = FindFriend()->Id;
    const auto changeSettings = [&] {
        EditSettings();
        // Steps to "night" from "picnic" and back again, so each attempt has a real change to
        // send, whether or not the one before it got through.
        Game.Get<AllianceBannerCreator>().FlagStep(Own().FlagId == "night");
        return [&] { Game.Touch("Button"); };
    };
    const auto changeRank = [&] {
        ShowMember(Alliances().TryGetMemberFromId(other));
        // A plain member can't be demoted and is promoted to Elder; an Elder is demoted again. The
        // rank swings between these two and never climbs so high that the player would lose their
        // own.
        Game.Touch(Game.Find("Demote") ? "Demote" : "Promote");
        return [&] { Game.TapText("All right"); };
    };
    // Here the other member must be known again before the next attempt, since changing the rank
    // starts from their entry.
    TryWithLostLinks({changeSettings, changeRank}, [&] { return bool(Alliances().TryGetMemberFromId(other)); });
}

TEST_F(AllianceDialogsTest, AreFoundedAndPaidOnce)
{
    Open(TabType::AllianceCreate);
    // Fills in all the fields alike, so the test needn't know which of them the form requires.
    for (QorInputField* const field : Game.World.Scenes().FindAll<QorInputField>())
        field->SetText("Soup");
    auto& banner = Game.Get<AllianceBannerCreator>();
    // Moves the banner away from what the form begins with, so that the comparison below proves
    // that the choice was sent.
    banner.FlagStep(false);
    banner.SymbolStep(false);
    const std::string flag = banner.CurrentFlagId(), symbol = banner.CurrentSymbolId();
    const int gems = Game.Progress().Gems();
    // The server founds it, but its answer is lost.
    Server.Tell("disconnecting 1");
    Game.Touch("Button");
    // The client learns only after it has connected again that the alliance exists. It must
    // neither found a second one nor stay on the form.
    Game.RunUntil([&] { return Alliances().AllianceJoined(); });
    EXPECT_EQ(Own().FlagId + Own().SymbolId, flag + symbol);
    Game.Touch("Toggle");
    const auto showsMembers = [&] { return Game.Find("Cup"); };
    Game.RunUntil(showsMembers);
    const int paid = gems - Alliances().AllianceConfig().CreateCostGems;
    Game.RunUntil([&] { return Game.Progress().Gems() == paid; });
    // Leaves time for a request that was repeated after the lost answer to take the price a second
    // time.
    Game.RunFor(3);
    EXPECT_EQ(Game.Progress().Gems(), paid);
    EXPECT_TRUE(Game.IsOnTop<AllianceActivity>());

    const auto other = SampleAlliance::Own();
    other->Id = Own().Id + 1;
    // The members must vanish within this call, as no frame runs before the check.
    Game.Get<AllianceInfoView>().SetData(other);
    EXPECT_FALSE(showsMembers()) << "They belong to the former alliance";
}

TEST_F(AllianceDialogsTest, ChangeRanksAsTheRulesAllow)
{
    // Names the buttons that are visible, in a fixed order and each followed by a space, such as
    // "Promote Kick Block ".
    const auto buttons = [this] {
        std::string shown;
        for (const char* name : {"Promote", "Demote", "Kick", "Block", "Unblock"})
            shown += Game.Find(name) ? std::string(name) + " " : "";
        return shown;
    };
    CreateAlliance();
    const Ref<AllianceMember> other = FindFriend();
    const std::string name = other->Name.Unwrap();

    ShowMember(other);
    EXPECT_EQ(buttons(), "Promote Kick Block ");
    // Removing a member is also sent as a DemoteAllianceMemberRequest, so that is the request to
    // refuse for "Kick".
    const struct {
        const char* Request;
        const char* Button;
        std::string Question;
        const char* Notice;
    } refusals[] = {
        {"PromoteAllianceMemberRequest", "Promote", "Promote " + name + " from Member to Elder?",
            "error.promotion_failed"},
        {"DemoteAllianceMemberRequest", "Kick",
            "Remove " + name + " from the alliance? For a while, " + name + " can't come back.",
            "error.kicking_failed"},
    };
    // A refused action closes the dialog and shows its notice. The member is opened again for the
    // next round, which works only if the refusal left their rank, and with it the buttons, as
    // they were.
    for (const auto& [request, button, question, notice] : refusals) {
        Server.Tell(std::string("reject ") + request);
        Game.Touch(button);
        EXPECT_TRUE(Game.Shows(question));
        Game.TapText("All right");
        Game.Await<HomeActivity>();
        EXPECT_TRUE(Game.Shows(QorCore::Language::GetText(notice)));
        ShowMember(other);
    }
    Server.Tell("reject");
    Game.Touch("Promote");
    Game.TapText("All right");
    Game.Await<HomeActivity>();
    ShowMember(other);
    // An Elder can be demoted but not removed, whereas a plain member can be removed but not
    // demoted.
    EXPECT_EQ(buttons(), "Promote Demote Block ");
    Game.Touch("Block");
    // The answers have no names of their own here, so the first one is taken by its position. Null
    // means that they aren't there yet, and the touch looks again.
    Game.Touch([&]() -> Engine::Rectangle* {
        const Engine::SceneObject* const answers = Game.Find("Buttons");
        return answers && answers->ChildCount() > 0 ? Engine::Rectangle::Of(answers->Child(0)) : nullptr;
    });
    Game.AwaitDialog<AllianceMemberDialog>();
    EXPECT_EQ(buttons(), "Promote Demote Unblock ");
    Game.Screens().ResumeParentActivity();

    const std::string questions[] = {"Promote " + name + " from Elder to Coleader?",
        "Promote " + name + " from Coleader to Leader? There can only be one, so you would step down to Coleader."};
    // The first round makes the other a Coleader and the second makes them Leader. The member is
    // looked up each time, because the question depends on their present rank.
    for (const std::string& question : questions) {
        ShowMember(Alliances().TryGetMemberFromId(other->Id));
        Game.Touch("Promote");
        EXPECT_TRUE(Game.Shows(question)) << question;
        Game.TapText("All right");
        Game.Await<HomeActivity>();
    }
    // The player founded the alliance as its Leader and has handed that rank on.
    EXPECT_EQ(Own().Rank, AllianceRank::Coleader);

    ShowMember(Alliances().TryGetMemberFromId(Alliances().PlayerId()));
    EXPECT_EQ(buttons(), "") << "No actions for the player's own entry";
}

TEST_F(AllianceDialogsTest, ListOthersWhateverBecomesOfTheQuestion)
{
    const auto isConnected = [&] { return Game.Get<ServerConnector>().MainServiceConnected(); };
    const auto listsOthers = [&] { return Game.Find("Led"); };
    // The player is on another screen when the link breaks.
    Server.Tell("deaf 1");
    Open();
    Game.RunFor(0.5);
    // The server doesn't answer the question for alliances, so the list stays empty.
    EXPECT_FALSE(listsOthers());
    Game.Screens().StartHomeActivity();
    Game.Await<HomeActivity>();
    Server.Link.Cut();
    Game.RunUntil([&] { return !isConnected(); });
    Server.Link.Mend();
    Game.RunUntil(isConnected);
    // The answer to the first question was lost with the old connection, so the screen has to ask
    // again instead of waiting for it.
    Open();
    Game.RunUntil(listsOthers);

    // A refused search ends like one without a result and leaves the player on the screen, where
    // they can try again.
    Server.Tell("reject SearchAlliancesRequest");
    Game.Get<QorInputField>().SetText("ow");
    Game.Touch("Go");
    Game.RunUntil([&] { return Game.Find("Nobody"); });
    EXPECT_TRUE(Game.IsOnTop<AllianceActivity>());
    Server.Tell("reject");
    Game.Touch("Go");
    Game.RunUntil(listsOthers);
    // This name doesn't contain the "ow" searched for, so it shows only in the unfiltered list.
    // Seeing it at the end proves that the search was forgotten after the restart.
    const auto listsAll = [&] { return Game.Shows("Die Teichritter"); };
    EXPECT_FALSE(listsAll());
    Game.Screens().StartHomeActivity();
    Game.Await<HomeActivity>();

    // Without a link the game says so at once.
    Server.Link.Cut();
    Game.RunUntil([&] { return !isConnected(); });
    Game.Screens().StartAllianceActivity();
    Game.RunUntil([&] { return Game.Top() == "DialogSimpleRestartDueToError"; });
    Server.Link.Mend();
    Game.TapText("OK");
    Game.Await<HomeActivity>();
    Open();
    Game.RunUntil(listsAll);
}

TEST_F(AllianceDialogsTest, LetPlayersReadOnWhileOthersTalk)
{
    CreateAlliance();
    FindFriend();
    Open();
    // Looks the text up at each call, so that after the change of language it is compared with the
    // German one. The line on the screen must change without a new message.
    const auto notice = [] { return QorCore::Language::GetText("chat.alliance_events.horde_appeared"); };
    Game.RunUntil([&] { return Game.Shows(notice()); });
    QorCore::Language::Load(LanguageType::German);
    EXPECT_TRUE(Game.Shows(notice()));

    // Lets the other member say something and waits until it has arrived, then a little longer for
    // the layout to settle. The text must differ from the last message, or the wait would end at
    // once.
    const auto hear = [&](const std::string& text) {
        Server.Tell("say " + text);
        Game.RunUntil([&] { return Alliances().AllianceChatHistory().Messages().Last().Text == text; });
        Game.RunFor(0.2);
    };
    for (int i = 0; i < 12; ++i)
        hear("Spoon " + std::to_string(i));
    // Gives 0 for a text that isn't shown. The check that the height is above 0 therefore makes
    // sure that the line was found before it is compared.
    const auto heightOf = [&](const std::string& text) {
        for (const auto* shown : Game.World.Scenes().FindAll<QorCore::QorTextUI>()) {
            if (shown->Text() == text)
                return shown->GetRectangle().WorldArea().Center().Y;
        }
        return 0.0f;
    };
    // Scrolls to the middle of the chat, like a player who reads older messages. The next message
    // must not move the lines by more than a pixel.
    Game.Find("Chat")->Require<Engine::ScrollView>().SetNormalizedPosition(Engine::Axis::Vertical, 0.5f);
    Game.RunFor(0.2);
    const float before = heightOf("Spoon 6");
    EXPECT_GT(before, 0);
    hear("Where is the soup?");
    EXPECT_NEAR(heightOf("Spoon 6"), before, 1);
    // The message came in while the chat was open, so it doesn't count as unread although it is
    // below the visible part.
    EXPECT_EQ(Game.Get<HighlightManager>().TotalCount(HighlightType::UnreadAllianceMessages), 0);

    auto& field = Game.Find("Say")->Require<QorInputField>();
    field.SetText("On the left");
    Game.Touch("Send");
    // The field is emptied on sending, without waiting for the server to return the message.
    EXPECT_EQ(field.Text(), "");
    Game.RunUntil([&] { return Game.Shows("On the left"); });
    EXPECT_TRUE(Game.Shows("Guest"));
    // Moves the server's time as the client sees it ahead by 7300 seconds, which is two hours and
    // 100 seconds, so the messages are two full hours old.
    Networking::GameTime::UpdateClientServerTimeDiff(GLH::ServerTimeSeconds() + 7300, false);
    // Leaves the chat and comes back, so that the ages of the messages are written anew.
    Game.Touch("Toggle");
    Game.Touch("Toggle");
    EXPECT_TRUE(Game.Shows("Vor 2 Stunden"));

    // The search would find the former alliance, too.
    const int former = Own().Id;
    // The id was noted before, because there is no own alliance to ask after leaving.
    Alliances().LeaveAlliance();
    // The description has a line break, but the list shows it on one line with a space instead.
    Game.RunUntil([&] { return !Alliances().AllianceJoined() && Game.Shows("Bring a spoon. Or two."); });
    // The ban lasts another hour, so the search leaves out the only alliance that it would have
    // found.
    UserSettings::AllianceBans().Add({former, GLH::ServerTimeSeconds() + 3600});
    Game.Get<QorInputField>().SetText("Soup");
    Game.Touch("Go");
    Game.RunUntil([&] { return Game.Find("Nobody"); });
}

TEST_F(AllianceDialogsTest, PickBannersFromEndToEnd)
{
    // These names are unknown to the client. The form must replace them with its first flag and
    // with no symbol, and still be valid.
    CreateAlliance("from a later version", "from a later version");
    const AllianceSettingsView& form = EditSettings();
    EXPECT_EQ(form.SelectedLanguage(), LanguageType::Danish);
    Game.Touch("Language");
    EXPECT_TRUE(Game.Find("Languages"));
    // A tap beside the open list closes only the list; the dialog beneath it must stay.
    Game.TapBeside();
    Game.RunFor(0.1);
    EXPECT_FALSE(Game.Find("Languages"));
    EXPECT_TRUE(Game.Screens().IsDialogActive<AllianceSettingsDialog>());
    EXPECT_TRUE(form.ValidateFields());
    EXPECT_EQ(form.SelectedFlagId(), "blue");
    EXPECT_EQ(form.SelectedSymbolId(), AllianceClientConfiguration::NoSymbol) << "\"No symbol\" comes first";

    auto& banner = Game.Get<AllianceBannerCreator>();
    // "blue" is the end of the row in this direction, so the step changes nothing instead of
    // jumping to the other end.
    banner.FlagStep(true);
    EXPECT_EQ(form.SelectedFlagId(), "blue");
    // More steps than there are flags to pass must stop at "evening", the other end, and not begin
    // again at "blue".
    for (int i = 0; i < 30; ++i)
        banner.FlagStep(false);
    EXPECT_EQ(form.SelectedFlagId(), "evening");
    // Nothing that is still moving after so many quick steps may change the choice later.
    Game.RunFor(1);
    EXPECT_EQ(form.SelectedFlagId(), "evening");
    // One step away from "no symbol" leads to the first real one.
    banner.SymbolStep(false);
    EXPECT_EQ(form.SelectedSymbolId(), "mushroom");
}
