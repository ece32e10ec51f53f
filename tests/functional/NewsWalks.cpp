/*
 * Brings a player news of several kinds, mostly by commands to the server, and checks that the
 * game shows it and remembers it. Three walks are played in a fixed order as successive games: the
 * evening fills the inbox and the past duels, the morning takes the loot, and the last one checks
 * what was kept. The first two end with Die(), so whatever a later one finds must have outlived
 * the game before it. A separate walk bans the player in the middle of a game and checks what is
 * still possible and which changes survive.
 */
#include "Core/Dialogs/SimpleDialog.h"
#include "Game/Battle/BattleActivity.h"
#include "Game/Battle/PvpBattleResultDialog.h"
#include "Game/BattleInformation/BattleInformationActivity.h"
#include "Game/Home/HomeActivity.h"
#include "Game/Inbox/InboxActivity.h"
#include "Game/Inbox/MailDialog.h"
#include "Game/Leaderboard/LeaderboardActivity.h"
#include "Game/Leaderboard/LeaderboardEntry.h"
#include "Game/MonsterLoot/MonsterLootDialog.h"
#include "Game/Pvp/AsyncPvpBattleResultsDialog.h"
#include "Game/Pvp/PvpBattleResultDecksDialog.h"
#include "Game/Pvp/PvpHistoryDialog.h"
#include "Game/Shop/ClaimBagDialog.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/Inbox/InboxState.h"
#include "GameLogic/Profile/ProfileState.h"
#include "GameLogic/Pvp/MonsterLootChestState.h"
#include "WalkingGame.h"

using namespace Client;

namespace {

class NewsWalk : public Walk {
protected:
    // The values are passed to TouchOne as indices, so their order must match the answers in the
    // information box: Ranking touches answer 0, PastDuels answer 1.
    enum Entry { Ranking, PastDuels };
    // The caller must already be on the way to the duel's information screen, either by touching
    // Home.Duel or by closing the past duels that were opened from it.
    void OpenFromDuel(Entry entry)
    {
        Reach<BattleInformationActivity>();
        Game->Touch("BattleInformation.Menu");
        Game->TouchOne("InformationBox.Answer", entry);
    }
    // Recognizes the player's row by its text: one text somewhere in the row must equal the
    // profile's name. The condition is asked repeatedly, as the rows may arrive after the screen.
    void SeeOneselfInRanking()
    {
        const auto isListed = [] {
            for (const auto* row : Engine::World::Current().Scenes().FindAll<LeaderboardEntry>()) {
                for (const auto* text : row->Object().GetAllInChildren<QorCore::QorTextUI>()) {
                    if (text->Text() == Progress().ProfileState->Name.Unwrap())
                        return true;
                }
            }
            return false;
        };
        Game->ScrollViewToPosition("Leaderboard.List", 0);
        Game->WaitForCondition(isListed, "the player's row");
        SavePicture("Himself");
    }

    static GameProgressManager& Manager() { return WalkingGame::Current().Game().Get<GameProgressManager>(); }
    static const GameLogic::GameProgress& Progress() { return Manager().CurrentProgress(); }
    // Goes from the first id in the tower deck to the owned card. The deck needs at least one
    // tower. Asking again after a restart or an update gives the card of the progress that is
    // current then.
    static const GameLogic::CardInstance& FirstTower()
    {
        const GameLogic::CardsState& cards = *Progress().CardsState;
        return *cards.OwnedCards[cards.TowerDeck[0]];
    }
};

} // namespace

WALK_PART_OF(NewsWalk, News, EndTheEvening)
{
    Reach<HomeActivity>();
    TellServer("mail 4");
    Game->Touch("Home.Inbox");
    Reach<InboxActivity>();
    Game->TouchOne("Inbox.Mail", 0);
    Reach<MailDialog>();
    Game->Touch("Mail.Claim");
    SavePicture("Claimed");
    Game->Touch("Dialog.Close");
    Reach<InboxActivity>();
    // A mail comes while the inbox is open.
    TellServer("mail 1");
    // An element 1 exists only when there are two mails. Without this wait the next touch could
    // open the mail that was claimed before.
    Game->WaitForOneElement("Inbox.Mail", 1);
    Game->TouchOne("Inbox.Mail", 0);
    Reach<MailDialog>();
    Game->Touch("Mail.Delete");
    Reach<InboxActivity>();
    Game->Touch("Activity.Close");
    Reach<HomeActivity>();

    Game->Touch("Home.Duel");
    Reach<BattleInformationActivity>();
    Game->Touch("BattleInformation.Play");
    Reach<BattleActivity>();
    // Fleeing is the quickest end of a duel and still leaves an entry among the past duels, which
    // the last walk counts on.
    Game->Touch("Battle.Pause");
    Game->Touch("BattlePause.Flee");
    Reach<PvpBattleResultDialog>();
    Game->Touch("PvpBattleResult.Continue");
    Reach<HomeActivity>();
    Game->Touch("Home.Duel");
    OpenFromDuel(PastDuels);
    Reach<PvpHistoryDialog>();
    Game->TouchOne("PastDuels.Side", 0);
    SavePicture("Who attacked whom");
    Game->TouchOne("PastDuels.Decks", 0);
    Reach<PvpBattleResultDecksDialog>();
    Game->Touch("Dialog.Close");
    Reach<PvpHistoryDialog>();
    // The game is paused until it is killed, so all this happens while the player is away.
    TellServer("time 50000");
    TellServer("attack");
    TellServer("attack");
    Die();
}

// The attacks at the end of the evening are the reason why their results open here before the home
// screen.
WALK_PART_OF(NewsWalk, News, BeginTheMorning)
{
    Reach<AsyncPvpBattleResultsDialog>();
    Game->Touch("Dialog.Close");
    Reach<HomeActivity>();
    Game->Touch("Home.MonsterLoot");
    Reach<MonsterLootDialog>();
    Game->Touch("MonsterLoot.Collect");
    Reach<ClaimBagDialog>();
    Game->Touch("ClaimBag.Claim");
    Reach<MonsterLootDialog>();
    // The game ends right after the claim, so the next walk can tell whether the claim was kept.
    Die();
}

WALK_PART_OF(NewsWalk, News, AreNotForgotten)
{
    Reach<HomeActivity>();
    Game->Touch("Home.MonsterLoot");
    Reach<MonsterLootDialog>();
    Do([] { EXPECT_FALSE(Progress().MonsterLootChestState->CanCollect()); });
    Game->Touch("Dialog.Close");

    Game->Touch("Home.Inbox");
    Reach<InboxActivity>();
    Do([] {
        const auto mails = Progress().InboxState->GetMails();
        // ASSERT leaves the lambda if the count is wrong, so mails[0] is not read from an empty
        // list. The one mail left is the claimed one, because the evening deleted the other.
        ASSERT_EQ(mails.Count(), 1);
        EXPECT_TRUE(mails[0]->Applied() && mails[0]->Read);
    });
    Game->Touch("Activity.Close");

    Game->Touch("Home.Duel");
    OpenFromDuel(PastDuels);
    Reach<PvpHistoryDialog>();
    // Two attacks and the player's own duel
    Game->TouchOne("PastDuels.Decks", 2);
    Reach<PvpBattleResultDecksDialog>();
    Game->Touch("Dialog.Close");
    Reach<PvpHistoryDialog>();
    Game->Touch("Dialog.Close");
    OpenFromDuel(Ranking);
    Reach<LeaderboardActivity>();
    SeeOneselfInRanking();
    Game->Touch("Activity.Close");
    Reach<BattleInformationActivity>();
}

TEST(News, GoOnFromDayToDay)
{
    PlayWalks(
        {"News.EndTheEvening", "News.BeginTheMorning", "News.AreNotForgotten"}, {"--seasoned", "1", "--invented", "1"});
}

WALK_OF(NewsWalk, News, AreReadByWhoIsBanned, "--seasoned", "1")
{
    // From right to left.
    enum Answer { Inbox, GetHelp, Ok };
    Reach<HomeActivity>();
    // While the link is cut, the level up stays on the device. The server bans the player before
    // it hears of the change.
    CutLink();
    Do([] { Manager().LevelUpCard(FirstTower().Id); });
    TellServer("mail 4");
    TellServer("ban 3600");
    MendLink();
    Reach<SimpleDialog>();
    Game->TouchOne("SimpleDialog.Answer", Inbox);
    Reach<InboxActivity>();
    Game->TouchOne("Inbox.Mail", 0);
    Reach<MailDialog>();
    Game->Touch("Dialog.Close");
    Game->Touch("Activity.Close");
    Reach<SimpleDialog>();
    // The pardon has to come before the touch on Ok: closing the inbox led back to the ban's
    // dialog, and only now can Ok lead home.
    TellServer("pardon");
    Game->TouchOne("SimpleDialog.Answer", Ok);
    Reach<HomeActivity>();
    Do([] {
        EXPECT_EQ(FirstTower().Definition.Level, 2)
            << "Changes that the server had not received before the ban are lost";
    });
    // The gift can still be claimed.
    Game->Touch("Home.Inbox");
    Reach<InboxActivity>();
    Game->TouchOne("Inbox.Mail", 0);
    Game->Touch("Mail.Claim");
}
