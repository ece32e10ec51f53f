#include "Configuration/AllianceClientConfiguration.h"
#include "Game/Alliance/AllianceActivity.h"
#include "Game/Alliance/AllianceManager.h"
#include "Game/Alliance/Dialogs/AllianceInfoDialog.h"
#include "Game/Alliance/Dialogs/AllianceMemberDialog.h"
#include "Game/Alliance/Dialogs/AllianceSettingsDialog.h"
#include "Game/Home/HomeActivity.h"
#include "Game/Profile/EditProfileDialog.h"
#include "GameLogic/Alliance/AllianceConfiguration.h"
#include "Scripts/Core/TouchedGame.h"

using namespace Client;
using namespace GameLogic;

namespace {

/// Somebody in a world where others have founded alliances.
class AllianceDialogsTest : public testing::Test {
protected:
    AllianceDialogsTest()
    {
        Game.FrameLength = 0.05;
        Game.Await<HomeActivity>();
    }

    AllianceManager& Alliances() { return Game.Get<AllianceManager>(); }
    AllianceDataForOwnAlliance& Own() { return *Alliances().CurrentAlliance; }
    void Found(const std::string& symbol = "soup", const std::string& flag = "picnic")
    {
        Alliances().CreateAlliance("Soup & Swords", "Bring a spoon.", symbol, flag, 0, AllianceType::Open,
            LanguageType::Danish, nullptr, nullptr);
        Game.RunUntil([&] { return Alliances().AllianceJoined(); });
    }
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
    /// Somebody who has just come.
    Ref<AllianceMember> FindFriend()
    {
        Server.Tell("join");
        const auto isOther = [this](const auto& member) { return member->Id != Alliances().PlayerId(); };
        AllianceManager::MemberList members;
        Game.RunUntil([&] {
            Alliances().GetMembersForCurrentAlliance([&](const auto& all) { members = all; });
            return std::ranges::any_of(members, isOther);
        });
        return *std::ranges::find_if(members, isOther);
    }
    void ExpectTouchesToWork()
    {
        Game.Touch("Face");
        Game.AwaitDialog<EditProfileDialog>();
        Game.TapBeside();
        Game.Await<HomeActivity>();
    }

    /// Prepares a touch that asks the server for something.
    using Request = std::function<std::function<void()>()>;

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
                    Server.Link.Hold();
                    ask();
                    Server.Link.Cut();
                    Server.Link.Hold(false);
                }},
            {"cut before its answer",
                [&](const Touch& ask) {
                    Server.Tell("disconnecting 1");
                    ask();
                }},
        };
        for (const auto& [trouble, meet] : troubles) {
            for (const Request& request : requests) {
                SCOPED_TRACE(trouble);
                meet(request());
                Game.RunUntil([&] { return !Game.Get<ServerConnector>().MainServiceConnected(); });
                Server.Link.Mend();
                ExpectToGoOn(isReady);
            }
        }
    }
    void ExpectToGoOn(const std::function<bool()>& isReady)
    {
        // On a busy machine the game may give up.
        const auto hasGivenUp = [this] { return Game.Top() == "DialogSimpleRestartDueToError"; };
        const auto isBack = [&] {
            return Game.Get<ServerConnector>().MainServiceConnected() && Game.Player().CanModifyProgress() && isReady();
        };
        Game.RunUntil([&] { return isBack() || hasGivenUp(); });
        if (hasGivenUp()) {
            Game.TapText("OK");
            Game.RunUntil(isBack);
        }
        if (Game.Screens().IsDialogActive<AllianceSettingsDialog>())
            Game.TapBeside();
        Game.Await<HomeActivity>();
        ExpectTouchesToWork();
    }

    ShippedServer Server {{"--seasoned", "1", "--invented", "1"}};
    const Engine::DataFolder Device {""};
    TouchedGame Game {Device, Server};
};

} // namespace

TEST_F(AllianceDialogsTest, OfferToJoinUntilTheyTakeThePlayerIn)
{
    AllianceManager::AllianceList alliances;
    Alliances().FetchRecommendedAlliances([&](const AllianceManager::AllianceList& found) { alliances = found; });
    Game.RunUntil([&] { return !alliances.IsEmpty(); });
    const int members = alliances.First()->MembersCount;
    Ref<AllianceDataForOtherAlliance> shownLast;
    Game.Screens().ShowAllianceInfoDialog(
        alliances.First(), false, [&](const auto& alliance) { shownLast = alliance; });
    Game.AwaitDialog<AllianceInfoDialog>();

    Server.Tell("reject JoinAllianceRequest");
    Game.Touch("Join");
    Game.RunUntil([&] { return Game.Shows("They can't take you in now. Try another one."); });
    Server.Tell("reject");
    Game.Touch("Join");
    Game.RunUntil([&] { return Game.Top() == "DialogSimpleAllianceDialogAllianceJoined"; });
    EXPECT_EQ(Own().Id, alliances.First()->Id);
    EXPECT_EQ(Own().MembersCount, members + 1);
    ASSERT_TRUE(shownLast) << "The list behind it shows what is new";
    Game.TapText("Confirm");
    Game.Await<HomeActivity>();
}

TEST_F(AllianceDialogsTest, LetThePlayerGoOnWhateverBecomesOfTheirRequests)
{
    Found();
    // He leaves before the answer comes.
    EditSettings();
    Server.Link.Hold();
    Game.Touch("Button");
    Game.Screens().ResumeParentActivity();
    Server.Link.Hold(false);
    ExpectTouchesToWork();

    EditSettings();
    Server.Tell("reject UpdateAllianceRequest");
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
        if (Alliances().AllianceJoined()) {
            Alliances().LeaveAlliance();
            Game.RunUntil([&] { return !Alliances().AllianceJoined(); });
        }
        AllianceManager::AllianceList alliances;
        Alliances().FetchRecommendedAlliances([&](const AllianceManager::AllianceList& found) { alliances = found; });
        Game.RunUntil([&] { return !alliances.IsEmpty(); });
        Game.Screens().ShowAllianceInfoDialog(alliances.First(), false, nullptr);
        Game.AwaitDialog<AllianceInfoDialog>();
        Game.RunUntil([&] { return Game.Find("Join"); });
        return [&] { Game.Touch("Join"); };
    };
    TryWithLostLinks({join}, [] { return true; });

    if (Alliances().AllianceJoined())
        Alliances().LeaveAlliance();
    Game.RunUntil([&] { return !Alliances().AllianceJoined(); });
    Found();
    const BsonObjectId other = FindFriend()->Id;
    const auto changeSettings = [&] {
        EditSettings();
        Game.Get<AllianceBannerCreator>().FlagStep(Own().FlagId == "night");
        return [&] { Game.Touch("Button"); };
    };
    const auto changeRank = [&] {
        ShowMember(Alliances().TryGetMemberFromId(other));
        Game.Touch(Game.Find("Demote") ? "Demote" : "Promote");
        return [&] { Game.TapText("Confirm"); };
    };
    TryWithLostLinks({changeSettings, changeRank}, [&] { return bool(Alliances().TryGetMemberFromId(other)); });
}

TEST_F(AllianceDialogsTest, AreFoundedAndPaidOnce)
{
    Game.Screens().StartAllianceActivity(
        [](AllianceActivity& screen) { screen.ConfigureActivity(TabType::AllianceCreate); });
    Game.Await<AllianceActivity>();
    for (QorInputField* const field : Game.World.Scenes().FindAll<QorInputField>())
        field->SetText("Soup");
    const int gems = Game.Progress().Gems();
    // The server founds it, and nobody hears of that.
    Server.Tell("disconnecting 1");
    Game.Touch("Button");
    Game.RunUntil([&] { return Alliances().AllianceJoined(); });
    Game.Touch("Toggle");
    const int paid = gems - Alliances().AllianceConfig().CreateCostGems;
    Game.RunUntil([&] { return Game.Progress().Gems() == paid; });
    Game.RunFor(3);
    EXPECT_EQ(Game.Progress().Gems(), paid);
    EXPECT_TRUE(Game.IsOnTop<AllianceActivity>());
}

TEST_F(AllianceDialogsTest, ChangeRanksAsTheRulesAllow)
{
    const auto buttons = [this] {
        std::string shown;
        for (const char* name : {"Promote", "Demote", "Kick", "Block", "Unblock"})
            shown += Game.Find(name) ? std::string(name) + " " : "";
        return shown;
    };
    Found();
    const Ref<AllianceMember> other = FindFriend();

    ShowMember(other);
    EXPECT_EQ(buttons(), "Promote Kick Block ");
    const struct {
        const char* Request;
        const char* Button;
        const char* Notice;
    } refusals[] = {
        {"PromoteAllianceMemberRequest", "Promote", "error.promotion_failed"},
        {"DemoteAllianceMemberRequest", "Kick", "error.kicking_failed"},
    };
    for (const auto& [request, button, notice] : refusals) {
        Server.Tell(std::string("reject ") + request);
        Game.Touch(button);
        Game.TapText("Confirm");
        Game.Await<HomeActivity>();
        EXPECT_TRUE(Game.Shows(QorCore::Language::GetText(notice)));
        ShowMember(other);
    }
    Server.Tell("reject");
    Game.Touch("Promote");
    Game.TapText("Confirm");
    Game.Await<HomeActivity>();
    ShowMember(other);
    EXPECT_EQ(buttons(), "Promote Demote Block ");
    Game.Touch("Block");
    Game.Touch([&]() -> Engine::Rectangle* {
        const Engine::SceneObject* const answers = Game.Find("Buttons");
        return answers && answers->ChildCount() > 0 ? Engine::Rectangle::Of(answers->Child(0)) : nullptr;
    });
    Game.AwaitDialog<AllianceMemberDialog>();
    EXPECT_EQ(buttons(), "Promote Demote Unblock ");
    Game.Screens().ResumeParentActivity();

    ShowMember(Alliances().TryGetMemberFromId(Alliances().PlayerId()));
    EXPECT_EQ(buttons(), "") << "Nobody promotes or blocks himself";
}

TEST_F(AllianceDialogsTest, PickBannersFromEndToEnd)
{
    Found("from a later version", "from a later version");
    const AllianceSettingsView& form = EditSettings();
    EXPECT_EQ(form.SelectedLanguage(), LanguageType::Danish);
    Game.Touch("Language");
    EXPECT_TRUE(Game.Find("Languages"));
    Game.TapBeside();
    Game.RunFor(0.1);
    EXPECT_FALSE(Game.Find("Languages"));
    EXPECT_TRUE(Game.Screens().IsDialogActive<AllianceSettingsDialog>());
    EXPECT_TRUE(form.ValidateFields());
    EXPECT_EQ(form.SelectedFlagId(), "blue");
    EXPECT_EQ(form.SelectedSymbolId(), AllianceClientConfiguration::NoSymbol) << "None comes first";

    auto& banner = Game.Get<AllianceBannerCreator>();
    banner.FlagStep(true);
    EXPECT_EQ(form.SelectedFlagId(), "blue");
    for (int i = 0; i < 30; ++i)
        banner.FlagStep(false);
    EXPECT_EQ(form.SelectedFlagId(), "evening");
    Game.RunFor(1);
    EXPECT_EQ(form.SelectedFlagId(), "evening");
    banner.SymbolStep(false);
    EXPECT_EQ(form.SelectedSymbolId(), "mushroom");
}
