/*
 * Plays a player's life in alliances through the screens: searching, founding, chatting, changing
 * ranks, fighting the horde, leaving. The walks touch named elements and wait for the screen that
 * follows, while TellServer makes the server act for other members. AllianceWalk bundles the
 * recurring steps and reads rank and chat straight from the AllianceManager, where changes arrive
 * some time after a touch, hence the waiting. The WALK_PART_OF pieces build on each other and are
 * played by the TEST below them, either one after the other on the same device and server, or at
 * the same time against one server.
 */
#include "Core/Dialogs/SimpleDialog.h"
#include "Core/Progress/GameProgressManager.h"
#include "Engine/Host/Host.h"
#include "Game/Alliance/AllianceActivity.h"
#include "Game/Alliance/AllianceManager.h"
#include "Game/Alliance/Dialogs/AllianceInfoDialog.h"
#include "Game/Alliance/Dialogs/AllianceMemberDialog.h"
#include "Game/Alliance/Dialogs/AllianceSearchDialog.h"
#include "Game/Battle/BattleActivity.h"
#include "Game/Battle/HordeBattleResultDialog.h"
#include "Game/BattleInformation/BattleInformationActivity.h"
#include "Game/Common/Badges/HighlightManager.h"
#include "Game/Home/HomeActivity.h"
#include "Game/Horde/HordeActivity.h"
#include "WalkingGame.h"

#include <gmock/gmock.h>

using namespace Client;
using GameLogic::AllianceRank;

namespace {

/// Walks through alliances and their chat.
class AllianceWalk : public Walk {
protected:
    /// A message, or an event with the names in it.
    struct Line {
        // The message itself, or for an event the last part of its key under
        // "chat.alliance_events.".
        std::string Text;
        // Even a single name turns the line into an event, because ExpectChat only asks whether
        // this list is empty.
        std::vector<std::string> Names = {};
    };

    // Must start where the home screen can be reached, and ends on the alliance screen, whether or
    // not the player is a member yet.
    void OpenAlliances()
    {
        Reach<HomeActivity>();
        Game->Touch("Menu.Alliance");
        Reach<AllianceActivity>();
    }
    // Picks an alliance by its place in the list shown, counted from 0. It ends once the alliance
    // screen is back and does not check the rank, so walks that depend on membership call
    // AwaitRank afterwards.
    void Join(int entry = 0)
    {
        Game->TouchOne("Alliance.Entry", entry);
        Reach<AllianceInfoDialog>();
        Game->Touch("Alliance.Join");
        Reach<SimpleDialog>();
        Game->Touch("SimpleDialog.Answer");
        Reach<AllianceActivity>();
    }
    void Say(const std::string& text)
    {
        Game->Touch("Alliance.Say");
        Type(text);
        Game->Touch("Alliance.Send");
    }
    // Presses any button of the member's dialog that asks for confirmation, so it serves for
    // "Alliance.Kick" too. The member is a place in the list, which must be showing instead of the
    // chat.
    void ChangeRank(int member, const std::string& button)
    {
        Game->TouchOne("Alliance.Member", member);
        Reach<AllianceMemberDialog>();
        Game->Touch(button);
        Confirm();
        Reach<AllianceActivity>();
    }
    // Takes the second answer, at place 1, of a dialog that asks whether to go on. Dialogs that
    // merely tell something are answered without a place, as in Join.
    void Confirm()
    {
        Reach<SimpleDialog>();
        Game->TouchOne("SimpleDialog.Answer", 1);
    }
    // Having no alliance counts as the rank None, so waiting for None means waiting until the
    // player is out.
    void AwaitRank(AllianceRank rank, Where where = Where::current())
    {
        const auto hasRank = [rank] {
            const auto& alliance = Alliances().CurrentAlliance;
            return (alliance ? alliance->Rank : AllianceRank::None) == rank;
        };
        Game->WaitForCondition(hasRank, "the rank " + Support::ToText(rank), where);
    }
    /// The chat has exactly these lines, in this order.
    void ExpectChat(const std::vector<Line>& lines, Where where = Where::current())
    {
        // Waits for at least this many lines rather than exactly as many, so that a surplus line
        // shows up as a difference in the comparison instead of as a wait that runs out.
        Game->WaitForCondition([=] { return ReadChat().size() >= lines.size(); }, "the chat to grow", where);
        const auto compare = [=] {
            std::vector<std::string> expected;
            // For example, {"joined", {"Otto"}} becomes the text of "chat.alliance_events.joined"
            // with Otto filled in, while {"Hello!"} is compared as it stands.
            for (const Line& line : lines)
                expected.push_back(line.Names.empty()
                        ? line.Text
                        : QorCore::Language::GetFormattedText(
                            "chat.alliance_events." + line.Text, {line.Names.begin(), line.Names.end()}));
            EXPECT_EQ(ReadChat(), expected);
        };
        Do(compare, where);
    }

    static AllianceManager& Alliances() { return *Engine::World::Current().Scenes().Find<AllianceManager>(); }
    // Lines with a PlayerId were written by a player and are taken literally; the others are
    // notices, which are put into the current language first.
    static std::vector<std::string> ReadChat()
    {
        std::vector<std::string> lines;
        for (const ChatMessage& message : Alliances().AllianceChatHistory().Messages())
            lines.push_back(message.PlayerId ? message.Text : QorCore::Language::GetText(message.Notice));
        return lines;
    }
    // Goes directly to the progress manager instead of through a screen. It must happen before the
    // events that are to carry the name.
    static void Rename(const std::string& name)
    {
        Engine::World::Current().Scenes().Find<GameProgressManager>()->UpdateProfileName(name);
    }
};

} // namespace

WALK(Alliance, IsFoundedAndLeft, "--seasoned", "1", "--invented", "1")
{
    Reach<HomeActivity>();
    Game->Touch("Menu.Alliance");
    Reach<AllianceActivity>();
    Game->Touch("Alliance.Wanted");
    Type("ow");
    Game->Touch("Alliance.Search");
    SavePicture("Found");

    Game->Touch("Alliance.Wanted");
    Type("ls at noon");
    Game->Touch("Alliance.Search");
    SavePicture("Nobody");

    Game->Touch("Alliance.CreateTab");
    Game->Touch("Alliance.Name");
    Type("Soup & Swords");
    Game->Touch("Alliance.Description");
    Type("First the horde, then the soup. Bring your own spoon. Nobody has to wash up alone.");
    SavePicture("Founding");
    // After a refusal the player can try again.
    TellServer("reject CreateAllianceRequest");
    Game->Touch("Alliance.Save");
    SavePicture("Refused");
    // Without the name of a request, the command ends the refusals, so the same form can now be
    // saved.
    TellServer("reject");
    Game->Touch("Alliance.Save");
    Reach<SimpleDialog>();
    Game->Touch("SimpleDialog.Answer");
    Reach<AllianceActivity>();

    TellServer("join");
    TellServer("say Welcome! The soup is on the left, the swords are on the right.");
    Game->Touch("Alliance.Say");
    // The tags are typed by the player, so the picture shows what the chat makes of them.
    Type("Are there always so <b>many</b> of them?");
    Game->Touch("Alliance.Send");
    SavePicture("Chat");
    Game->Touch("Alliance.Toggle");
    SavePicture("Members");

    TellServer("hunt 400");
    Game->Touch("Alliance.Toggle");
    SavePicture("No horde");
    Game->Touch("Alliance.Toggle");

    Game->Touch("Alliance.Leave");
    Reach<SimpleDialog>();
    Game->TouchOne("SimpleDialog.Answer", 1);
    Reach<AllianceActivity>();
    Game->Touch("Alliance.SearchTab");
    SavePicture("Alone again");
}

WALK(Alliance, IsFoundAgainAfterALostLink, "--seasoned", "1", "--invented", "1")
{
    Reach<HomeActivity>();
    Game->Touch("Menu.Alliance");
    Reach<AllianceActivity>();
    Game->Touch("Alliance.CreateTab");
    Game->Touch("Alliance.Name");
    Type("Soup & Swords");
    Game->Touch("Alliance.Description");
    Type("Bring your own spoon.");
    // The server founds the alliance, but its answer is lost with the link.
    TellServer("disconnecting 1");
    Game->Touch("Alliance.Save");
    // The alliance screen was already open before saving, so reaching it would prove nothing. The
    // chat button shows that the player is a member.
    Game->WaitForElement("Alliance.Say");
    TellServer("say You are back!");
    SavePicture("Back");
}

// Climbs from Member to Elder to Coleader, uses that rank on another member, and falls back the
// same way. One more demotion, from Member, puts the player out of the alliance.
WALK_OF(AllianceWalk, Alliance, SeesItsMembersRiseAndFall, "--seasoned", "1", "--invented", "1")
{
    OpenAlliances();
    Join();
    TellServer("promote");
    // Each step is awaited before the next promotion, so a skipped rank would be noticed.
    AwaitRank(AllianceRank::Elder);
    TellServer("promote");
    AwaitRank(AllianceRank::Coleader);
    Game->Touch("Alliance.Toggle");
    constexpr int SomeMember = 3;
    ChangeRank(SomeMember, "Alliance.Promote");
    ChangeRank(SomeMember, "Alliance.Demote");
    ChangeRank(SomeMember, "Alliance.Kick");
    SavePicture("One less");

    Game->Touch("Alliance.Others");
    Reach<AllianceSearchDialog>();
    Game->TouchOne("Alliance.Entry", 1);
    Reach<AllianceInfoDialog>();
    Game->Touch("Dialog.Close");
    Reach<AllianceSearchDialog>();
    Game->Touch("Dialog.Close");

    // Two demotions lead from Coleader past Elder to Member; only the end is awaited.
    TellServer("demote");
    TellServer("demote");
    AwaitRank(AllianceRank::Member);
    Game->Touch("Alliance.Others");
    Reach<AllianceSearchDialog>();
    // A Member has no lower rank, so this one removes the player, and the notice has to appear
    // even over the open search dialog.
    TellServer("demote");
    Reach<SimpleDialog>();
    Game->Touch("SimpleDialog.Answer");
    // Other alliances are still open to the player.
    Reach<AllianceSearchDialog>();
    Game->Touch("Dialog.Close");
    Reach<AllianceActivity>();
    Join();
    // Nothing of the former rank remains: a new membership starts at Member.
    AwaitRank(AllianceRank::Member);
}

// Takes the player away from the alliance screen, through a lost link and a horde battle, and then
// checks that the chat still receives messages there.
WALK_OF(AllianceWalk, Alliance, ListensWhereverThePlayerHasBeen, "--seasoned", "1", "--invented", "1")
{
    OpenAlliances();
    Join();
    Game->Touch("Menu.Home");
    Reach<HomeActivity>();
    LoseLink();
    OpenAlliances();
    Game->Touch("Alliance.Horde");
    Reach<HordeActivity>();
    Game->Touch("Horde.Fight");
    Reach<BattleInformationActivity>();
    Game->Touch("BattleInformation.Play");
    Reach<BattleActivity>();
    Game->Touch("Battle.Flee");
    Confirm();
    Reach<HordeBattleResultDialog>();
    SavePicture("Fled");
    // Attacking again leads to the battle information, not to the horde, so two screens have to be
    // closed to get back to the alliance.
    Game->Touch("HordeBattleResult.Attack");
    Reach<BattleInformationActivity>();
    Game->Touch("Activity.Close");
    Reach<HordeActivity>();
    Game->Touch("Activity.Close");
    Reach<AllianceActivity>();
    // Being constexpr, it can be used in the lambda below without a capture.
    constexpr const char* Line = "That was a close one!";
    Say(Line);
    Game->WaitForCondition([] { return WalkingGame::Current().Game().Shows(Line); }, "the message");
    SavePicture("Back");
    // Ages are refreshed once a minute.
    SetFrameLength(0.2);
    // A refresh may come when the message is still younger than a minute. 121 seconds hold two
    // refreshes, and at the second one it is more than a minute old.
    Game->WaitForSeconds(121);
    const auto isNew = [] { return WalkingGame::Current().Game().Shows(QorCore::Language::GetText("time.now")); };
    Do([isNew] { EXPECT_FALSE(isNew()) << "The message is older now"; });
}

// Leaves behind what the morning checks: the rank Elder, a horde with 20 less health, and two chat
// messages, the second of which comes while the player is at home.
WALK_PART_OF(AllianceWalk, Alliance, IsLeftForTheNight)
{
    OpenAlliances();
    Join();
    TellServer("promote");
    Say("Good night!");
    AwaitRank(AllianceRank::Elder);
    TellServer("hunt 20");
    Game->Touch("Menu.Home");
    Reach<HomeActivity>();
    TellServer("say Sleep well!");
    // The game goes to the background.
    Do([] { Engine::World::Current().Part<Engine::Host>().SetPaused(true); });
    // The game ends here without leaving the alliance. The next part starts it again with the same
    // data folder and the same running server.
    Die();
}

WALK_PART_OF(AllianceWalk, Alliance, IsThereInTheMorning)
{
    Reach<HomeActivity>();
    // Waits until the alliance is known again, as the checks below read from it at once.
    AwaitRank(AllianceRank::Elder);
    Do([] {
        auto& badges = *Engine::World::Current().Scenes().Find<HighlightManager>();
        // Only "Sleep well!" is unread; the player wrote "Good night!" in the open chat.
        EXPECT_EQ(badges.TotalCount(GameLogic::HighlightType::UnreadAllianceMessages), 1);
        EXPECT_EQ(Alliances().HordeHandler().HordeHealth(), Alliances().HordeHandler().HordeMaxHealth() - 20);
        const std::vector<std::string> chat = ReadChat();
        // Compares just the last two lines, since notices about joining and promotion may precede
        // them.
        EXPECT_THAT(std::vector(chat.end() - 2, chat.end()), testing::ElementsAre("Good night!", "Sleep well!"));
    });
    Game->Touch("Menu.Alliance");
    Reach<AllianceActivity>();
    SavePicture("Good morning");
}

// The order of the names matters: the second part finds only what the first has left.
TEST(Alliance, IsThereAfterANight)
{
    PlayWalks({"Alliance.IsLeftForTheNight", "Alliance.IsThereInTheMorning"}, {"--seasoned", "1", "--invented", "1"});
}

// Mira's side. Both sides call Meet four times, and their calls pair up by number: the alliance is
// founded, Otto has joined and greeted, Mira has tried the ranks, Otto has left. Adding a Meet to
// one side needs one in the other.
WALK_PART_OF(AllianceWalk, Alliance, IsFoundedForTwo)
{
    OpenAlliances();
    Do([] { Rename("Mira"); });
    Game->Touch("Alliance.CreateTab");
    Game->Touch("Alliance.Name");
    Type("Soup & Swords");
    Game->Touch("Alliance.Description");
    Type("Bring your own spoon.");
    Game->Touch("Alliance.Save");
    Reach<SimpleDialog>();
    Game->Touch("SimpleDialog.Answer");
    Reach<AllianceActivity>();
    Meet();
    // Otto joins.
    Meet();
    std::vector<Line> chat = {{"horde_appeared", {""}}, {"joined", {"Otto"}}, {"Hello!"}};
    ExpectChat(chat);
    Say("Welcome!");
    Game->Touch("Alliance.Toggle");
    constexpr int Friend = 1;
    ChangeRank(Friend, "Alliance.Promote");
    ChangeRank(Friend, "Alliance.Demote");
    // The list keeps growing because ExpectChat compares the whole history. In rank events the
    // member concerned comes first, then the one who acted.
    chat.insert(chat.end(), {{"Welcome!"}, {"promoted", {"Otto", "Mira"}}, {"demoted", {"Otto", "Mira"}}});
    ExpectChat(chat);
    SavePicture("Two members");
    Meet();
    // Otto leaves.
    Meet();
    chat.push_back({"left", {"Otto"}});
    ExpectChat(chat);
    SavePicture("Alone");
}

// Otto's side, which waits at the first Meet until there is an alliance to join.
WALK_PART_OF(AllianceWalk, Alliance, IsJoinedByAFriend)
{
    Reach<HomeActivity>();
    Do([] { Rename("Otto"); });
    Meet();
    OpenAlliances();
    Join();
    Say("Hello!");
    Meet();
    // Mira answers, and tries out what a leader can do.
    Meet();
    // Otto must see the same history as Mira, from before he joined too.
    ExpectChat({{"horde_appeared", {""}}, {"joined", {"Otto"}}, {"Hello!"}, {"Welcome!"},
        {"promoted", {"Otto", "Mira"}}, {"demoted", {"Otto", "Mira"}}});
    SavePicture("With a friend");
    Game->Touch("Alliance.Toggle");
    Game->Touch("Alliance.Leave");
    Confirm();
    // Only when he is out does the last Meet let Mira look for the event "left".
    AwaitRank(AllianceRank::None);
    Meet();
}

TEST(Alliance, BringsTwoPlayersTogether)
{
    // Unlike the other walks here, this one runs without "--invented", and the chat is compared
    // line by line.
    PlayTogether("Alliance.IsFoundedForTwo", "Alliance.IsJoinedByAFriend", {"--seasoned", "1"});
}
