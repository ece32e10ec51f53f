#include "CommonUI/Dialogs/SimpleDialog.h"
#include "Game/Battle/BattleActivity.h"
#include "Game/Battle/PvpBattleResultDialog.h"
#include "Game/BattleInformation/BattleInformationActivity.h"
#include "Game/Home/HomeActivity.h"
#include "Game/Inbox/InboxActivity.h"
#include "Game/Inbox/MailDialog.h"
#include "Game/Leaderboard/LeaderboardActivity.h"
#include "Game/Pvp/AsyncPvpBattleResultsDialog.h"
#include "Game/Pvp/PvpBattleResultDecksDialog.h"
#include "Game/Pvp/PvpHistoryDialog.h"
#include "Walk.h"

using namespace Client;

namespace {

class NewsWalk : public Walk {
protected:
    enum Entry { Ranking, PastDuels };
    void OpenFromDuel(Entry entry)
    {
        Reach<BattleInformationActivity>();
        Game->Touch("BattleInformation.Menu");
        Game->TouchOne("InformationBox.Answer", entry);
    }
};

} // namespace

WALK_OF(NewsWalk, News, TellOfDuels, "--seasoned", "1", "--invented", "1")
{
    Reach<HomeActivity>();
    Game->Touch("Home.Duel");
    Reach<BattleInformationActivity>();
    Game->Touch("BattleInformation.Play");
    Reach<BattleActivity>();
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
    Game->Touch("Dialog.Close");
    OpenFromDuel(Ranking);
    Reach<LeaderboardActivity>();
    Game->WaitForSeconds(1);
    SavePicture("The best");
    Game->Touch("Activity.Close");
    Reach<BattleInformationActivity>();
}

WALK_PART(News, ComeForWhoWasHere)
{
    Reach<HomeActivity>();
    Die();
}

WALK_PART_OF(NewsWalk, News, AreToldAtTheNextStart)
{
    // The server doesn't see him yet.
    TellServer("attack");
    TellServer("attack");
    Reach<AsyncPvpBattleResultsDialog>();
    Game->Touch("Dialog.Close");
    Reach<HomeActivity>();
    Game->Touch("Home.Duel");
    OpenFromDuel(PastDuels);
    Reach<PvpHistoryDialog>();
    Game->TouchOne("PastDuels.Decks", 1);
    Reach<PvpBattleResultDecksDialog>();
}

TEST(News, TellOfVisitors)
{
    PlayWalks({"News.ComeForWhoWasHere", "News.AreToldAtTheNextStart"}, {"--seasoned", "1", "--invented", "1"});
}

WALK(News, ComeByMail, "--seasoned", "1")
{
    Reach<HomeActivity>();
    TellServer("mail 4");
    Game->Touch("Home.Inbox");
    Reach<InboxActivity>();
    Game->TouchOne("Inbox.Mail", 0);
    Reach<MailDialog>();
    Game->Touch("Mail.Claim");
    SavePicture("Claimed");
    Game->Touch("Mail.Delete");
    Reach<InboxActivity>();
    // A letter comes while he looks.
    TellServer("mail 1");
    Game->TouchOne("Inbox.Mail", 0);
    Reach<MailDialog>();
    Game->Touch("Mail.Ok");
    Reach<InboxActivity>();
    Game->Touch("Activity.Close");
    Reach<HomeActivity>();
}

WALK(News, AreReadByWhoIsBanned, "--seasoned", "1")
{
    // From the right
    enum Answer { Inbox, GetHelp, Ok };
    Reach<HomeActivity>();
    CutLink();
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
    TellServer("pardon");
    Game->TouchOne("SimpleDialog.Answer", Ok);
    Reach<HomeActivity>();
    // The parcel has waited for him.
    Game->Touch("Home.Inbox");
    Reach<InboxActivity>();
    Game->TouchOne("Inbox.Mail", 0);
    Game->Touch("Mail.Claim");
}
