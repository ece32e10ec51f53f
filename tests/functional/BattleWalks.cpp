/*
 * Leads a player through battles and out of them again: by defeat, by a duel, by fleeing, by the
 * death of the game and with a broken link. LevelWalk brings the player from home into a level;
 * from there the walks play cards or use the pause dialog, and nearly all end by reaching home,
 * which shows that no battle is left hanging. CutLink and MendLink enclose the steps that happen
 * without a server.
 */
#include "Core/Dialogs/GemSpendConfirmationDialog.h"
#include "Game/Battle/BattleActivity.h"
#include "Game/Battle/BattleDeckInfoDialog.h"
#include "Game/Battle/BattlePauseDialog.h"
#include "Game/Battle/LevelBattleResultDialog.h"
#include "Game/Battle/PvpBattleResultDialog.h"
#include "Game/Battle/WaveInfoDialog.h"
#include "Game/BattleInformation/BattleInformationActivity.h"
#include "Game/Home/HomeActivity.h"
#include "Walk.h"

using namespace Client;

namespace {

/// A walk that begins with the player's next level.
class LevelWalk : public Walk {
protected:
    // Returns when the battle screen is there; cards may still have to wait for energy, which
    // PlayCard does itself.
    void BeginLevel()
    {
        Reach<HomeActivity>();
        Game->Touch("Home.Play");
        Reach<BattleInformationActivity>();
        Game->Touch("BattleInformation.Play");
        Reach<BattleActivity>();
    }
};

} // namespace

WALK_OF(LevelWalk, Battle, EndsWithADefeat, "--seasoned", "1")
{
    BeginLevel();
    // Without skill the same card goes to the same slot each time, and the walk relies on this
    // losing the level.
    Fight(Skill::None);
    Reach<LevelBattleResultDialog>();
    Game->Touch("LevelBattleResult.Retry");
    Reach<GemSpendConfirmationDialog>();
    // Closing the gem dialog must leave the result open, so that a retry can be chosen once more
    // and paid this time.
    Game->Touch("Dialog.Close");
    Game->Touch("LevelBattleResult.Retry");
    Game->Touch("GemSpendConfirmation.Confirm");
    Reach<BattleActivity>();
    Fight(Skill::None);
    Game->Touch("LevelBattleResult.Decline");
    SavePicture("Defeat");
    Game->Touch("LevelBattleResult.Continue");
    Reach<HomeActivity>();
}

WALK_OF(LevelWalk, Battle, IsADuel, "--seasoned", "1")
{
    Reach<HomeActivity>();
    Game->Touch("Home.Duel");
    Reach<BattleInformationActivity>();
    Game->Touch("BattleInformation.Reroll");
    Game->Touch("BattleInformation.Play");
    Reach<BattleActivity>();
    Fight();
    Reach<PvpBattleResultDialog>();
    Game->Touch("PvpBattleResult.Continue");
    Reach<HomeActivity>();
}

// Leaves the pause in each of its ways: with the back key, by a touch beside the dialog, with
// Resume, and finally by fleeing.
WALK_OF(LevelWalk, Battle, WaitsInAPauseAndIsLeft, "--seasoned", "1")
{
    BeginLevel();
    PlayCard(0, 0);
    DiscardHand();
    Game->Touch("Battle.Waves");
    Reach<WaveInfoDialog>();
    TouchBeside();
    Game->Touch("Battle.Pause");
    Reach<BattlePauseDialog>();
    Game->Touch("BattlePause.Deck");
    Reach<BattleDeckInfoDialog>();
    Game->Touch("Dialog.Close");
    Reach<BattlePauseDialog>();
    PressBackKey();
    Reach<BattleActivity>();
    Game->Touch("Battle.Pause");
    Reach<BattlePauseDialog>();
    TouchBeside();
    Reach<BattleActivity>();
    Game->Touch("Battle.Pause");
    Game->Touch("BattlePause.Resume");
    Reach<BattleActivity>();
    Game->Touch("Battle.Pause");
    Game->Touch("BattlePause.Flee");
    Reach<LevelBattleResultDialog>();
    Game->Touch("LevelBattleResult.Continue");
    Reach<HomeActivity>();
}

// Dies with a card on the field, so that the next start finds a battle that never came to a
// result.
WALK_PART_OF(LevelWalk, Battle, Begins)
{
    BeginLevel();
    PlayCard(0, 0);
    Die();
}

WALK_PART(Battle, IsOverAtTheNextStart)
{
    // The player comes home instead of back into the battle.
    Reach<HomeActivity>();
}

TEST(Battle, IsOverWhenTheGameIsKilled)
{
    PlayWalks({"Battle.Begins", "Battle.IsOverAtTheNextStart"}, {"--seasoned", "1"});
}

// ---- Without a server ----------------------------------------------------------------------------------------------

WALK(Link, IsLostAtHome, "--seasoned", "1")
{
    Reach<HomeActivity>();
    LoseLink();
    Reach<HomeActivity>();
}

WALK_OF(LevelWalk, Link, IsLostInABattle, "--seasoned", "1")
{
    BeginLevel();
    CutLink();
    PlayCard(0, 0);
    // The battle has to go on without the link: after 15 seconds another card can still be played.
    Game->WaitForSeconds(15);
    PlayCard(0, 1);
    MendLink();
    Game->Touch("Battle.Pause");
    Game->Touch("BattlePause.Flee");
    LoseLink();
    Reach<HomeActivity>();
}

WALK_OF(LevelWalk, Link, IsLostAtTheResult, "--seasoned", "1")
{
    BeginLevel();
    Game->Touch("Battle.Pause");
    Reach<BattlePauseDialog>();
    // The link is cut before fleeing, so the result arises while the server is out of reach. It is
    // back after a second, and the result dialog must still appear.
    CutLink();
    Game->Touch("BattlePause.Flee");
    Game->WaitForSeconds(1);
    MendLink();
    Reach<LevelBattleResultDialog>();
    Game->Touch("LevelBattleResult.Continue");
    Reach<HomeActivity>();
}
