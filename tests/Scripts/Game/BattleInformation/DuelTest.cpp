/*
 * Plays the way to a duel through the screens of the game against a server that the tests can
 * steer. Most tests call Seek, which opens the screen, and then either ExpectOpponent or Answer,
 * depending on whether an opponent or a dialog should come. Server.Tell changes how the server
 * behaves, and Server.Link cuts the connection. Each test has its own server and game, so changes
 * to progress or configuration don't reach the next one.
 */
#include "Core/Dialogs/SimpleDialog.h"
#include "Game/Battle/BattleActivity.h"
#include "Game/BattleInformation/BattleInformationActivity.h"
#include "Game/CardInformation/CardInformationDialog.h"
#include "Game/DeckEdit/DeckEditActivity.h"
#include "Game/Home/HomeActivity.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/BattlingState.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Items/InventoryState.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Monsters/MonsterConfiguration.h"
#include "GameLogic/Pvp/OpponentData.h"
#include "GameLogic/Pvp/PvpConfiguration.h"
#include "Networking/Messages/ProgressMessages.h"
#include "Scripts/Core/TouchedGame.h"

using namespace Client;
using namespace GameLogic;

namespace {

/// A player with both decks looks for an opponent.
class DuelTest : public testing::Test {
protected:
    DuelTest()
    {
        Game.Await<HomeActivity>();
        // Notices of the first second are dropped.
        Game.RunFor(1);
    }

    // Returns as soon as the screen is in the stack, not when an opponent has arrived. What
    // follows has to wait for that itself.
    void Seek()
    {
        Game.Touch("Duel");
        // A dialog may lie above it by then.
        Game.RunUntil([&] { return Game.Screens().ExistsInStack<BattleInformationActivity>(); });
    }
    void ExpectOpponent()
    {
        Game.RunUntil([&] { return Game.Find("Opponent"); });
        EXPECT_TRUE(Game.Find("Reroll"));
    }
    // The reward seed stands for the opponent's identity. It can only be read once there is an
    // opponent, so ExpectOpponent comes first.
    int OpponentsSeed() { return Game.Progress().BattlingState->PvpOpponent->RewardSeed; }
    // Waits for the dialog, checks its title and taps the button. It doesn't wait for the dialog
    // to close, so callers await the next screen.
    void Answer(const char* title, const char* button)
    {
        Game.AwaitDialog<SimpleDialog>();
        EXPECT_TRUE(Game.Shows(title));
        Game.TapText(button);
    }

    // Game is built from Device and Server and therefore has to stay the last member: it is made
    // after them and destroyed before them.
    ShippedServer Server {{"--seasoned", "1"}};
    const Engine::DataFolder Device {""};
    TouchedGame Game {Device, Server};
};

} // namespace

TEST_F(DuelTest, FindsAnotherOpponentAndFights)
{
    Seek();
    ExpectOpponent();
    const int first = OpponentsSeed();
    Game.Touch("Reroll");
    // A new seed alone isn't enough. The progress must also be open to changes again before the
    // test goes on to edit the deck.
    Game.RunUntil([&] { return Game.Player().CanModifyProgress() && OpponentsSeed() != first; });
    ExpectOpponent();

    // Editing the deck changes nothing about the opponent.
    const int second = OpponentsSeed();
    const auto placeOf = [&](const char* name) { return Engine::Rectangle::Of(*Game.Find(name))->WorldArea(); };
    // Taken before the deck is edited, to show that the screen comes back with exactly the same
    // layout.
    const Engine::Rect field = placeOf("Field"), monsters = placeOf("Monsters");
    Game.Touch("Edit");
    Game.Await<DeckEditActivity>();
    Game.TapText("Save");
    Game.Await<BattleInformationActivity>();
    EXPECT_EQ(placeOf("Field"), field);
    EXPECT_EQ(placeOf("Monsters"), monsters);
    Game.Touch("Close");
    Game.Await<HomeActivity>();
    // Leaving the screen and coming back must find the opponent of before, not draw a new one.
    Seek();
    ExpectOpponent();
    EXPECT_EQ(OpponentsSeed(), second);

    Game.Touch("Play");
    Game.Await<BattleActivity>();
    EXPECT_EQ(Game.Log.Take(), "");
}

TEST_F(DuelTest, ShowsWhatThePlayerCantPay)
{
    const auto labelOf
        = [&](const char* button) { return Game.Find(button)->GetInChildren<QorCore::QorTextUI>()->Text(); };
    Seek();
    ExpectOpponent();
    // The labels are read while the player can still pay, as there would be nothing to compare
    // with later.
    const std::string reroll = labelOf("Reroll"), play = labelOf("Play");
    GameProgress& progress = Game.EditProgress();
    // Adding the negative balance leaves exactly zero: with 250 gold it adds -250.
    progress.AddEntity(CurrencyType::Gold, -progress.GetBalance(CurrencyType::Gold));
    progress.AddEntity(EnergyType::PvpEnergy, -progress.PvpEnergy().GetCurrentAmount());
    // The game may have been killed in a battle.
    progress.BattlingState->BattleData = New<MainLevelBattleData>();
    Game.Touch("Reroll");
    EXPECT_TRUE(Game.Shows("Not enough gold. Every win brings some."));
    Game.RunFor(1.5);
    // How the labels show the lack is left open. They only have to differ from the ones the player
    // could afford.
    EXPECT_NE(labelOf("Reroll"), reroll);
    EXPECT_NE(labelOf("Play"), play);
}

TEST_F(DuelTest, ShowsLevelsOfMonstersThatBelongToPlayers)
{
    // Opens the card of the first monster and closes it again, so it ends on the screen where it
    // began and can be used for both kinds of battle. A card without a rank counts as one with a
    // level.
    const auto hasLevel = [&] {
        Game.Touch("M1");
        Game.AwaitDialog<CardInformationDialog>();
        const bool hasRank = Game.Find("Rank");
        Game.TapBeside();
        Game.Await<BattleInformationActivity>();
        return !hasRank;
    };
    Seek();
    ExpectOpponent();
    EXPECT_TRUE(hasLevel());
    Game.Touch("Close");
    Game.Await<HomeActivity>();
    Game.Touch("Play");
    Game.Await<BattleInformationActivity>();
    EXPECT_FALSE(hasLevel());
}

TEST_F(DuelTest, SaysWhenDuelsHaveBeenSwitchedOffMeanwhile)
{
    Seek();
    ExpectOpponent();
    // Switched off only after the opponent was found, as otherwise the screen might not get this
    // far.
    Game.Progress().GetConfig()->Pvp->Enabled = false;
    for (const char* button : {"Reroll", "Play"}) {
        Game.Touch(button);
        EXPECT_TRUE(Game.Shows("This road is still being built."));
        // Gives the message time to go, so that the one of the first button can't pass for the
        // answer to the second.
        Game.RunFor(3);
    }
    Game.Touch("Close");
    Game.Await<HomeActivity>();
}

TEST_F(DuelTest, LetsThePlayerGoWhenThereIsNoOpponent)
{
    // A status the server gives instead of an opponent, and the dialog that must follow from it.
    // Two of them lead to the same words.
    struct Case {
        const char* Status;
        const char* Title;
        const char* Button;
    };
    for (const Case& refused :
        {Case {"1", "No duel today", "Cancel"}, {"2", "Nobody around", "OK"}, {"3", "Nobody around", "OK"}}) {
        Server.Tell(std::string("opponents ") + refused.Status);
        Seek();
        Answer(refused.Title, refused.Button);
        Game.Await<HomeActivity>();
    }
    // The same screen shows a level next, and nothing of it is missing.
    Game.Touch("Play");
    Game.Await<BattleInformationActivity>();
    EXPECT_TRUE(Game.Find("Monsters") && Game.Find("Field"));
    Game.Touch("Edit");
    Game.Await<DeckEditActivity>();
    Game.Screens().StartHomeActivity();
    Game.Await<HomeActivity>();

    Server.Tell("opponents 1");
    Seek();
    // The refusal must have arrived before the server changes its mind, or the first search could
    // already succeed and no dialog would come. The retry from the dialog then finds an opponent.
    Game.AwaitDialog<SimpleDialog>();
    Server.Tell("opponents 0");
    Answer("No duel today", "Reroll");
    ExpectOpponent();
}

TEST_F(DuelTest, RefusesOpponentsWithUnknownMonsters)
{
    // Without these details no monster of an opponent can be used in a duel, so the search has to
    // end in a refusal.
    for (const auto& monster : Game.Progress().GetConfig()->Battle->Monsters.Values())
        monster->PvpDetails = nullptr;
    Seek();
    Answer("No duel today", "Cancel");
    Game.Await<HomeActivity>();
}

TEST_F(DuelTest, RefusesOpponentsWithoutATier)
{
    // Keeps the server from answering by itself, so that the answer made below is the only one.
    Server.Tell("ignore UpdateProgressRequest");
    Seek();
    // The answer may only be sent while the game waits for one, so the request has to be under
    // way.
    Game.RunUntil([&] { return Game.Player().CurrentState() == ProgressSynchronizer::State::Syncing; });
    // Has an id and a known avatar but no tier. The status says Ok, so the refusal must come from
    // the game's own check.
    const auto opponent = New<OpponentData>();
    opponent->Id = BsonObjectId::GenerateRandom();
    opponent->AvatarId = AvatarConfigId("cook");
    Networking::UpdateProgressOkResponse answer;
    answer.Results.Add(New<OpponentDataResponse>(opponent, OpponentStatus::Ok));
    Server.Send(answer);
    Answer("No duel today", "Cancel");
    Game.Await<HomeActivity>();
}

TEST_F(DuelTest, EndsItsWaitForASilentServer)
{
    Server.Tell("deaf 1000");
    // Lets the game's time run on without the server, as the wait could not end otherwise.
    Game.Speed.WaitsForServer = false;
    Seek();
    Game.AwaitDialog<SimpleDialog>();
    // Both are put back before the dialog is answered, because the second search needs a server
    // that replies.
    Server.Tell("deaf 0");
    Game.Speed.WaitsForServer = true;
    Answer("Connection lost", "OK");
    Game.Await<HomeActivity>();
    Seek();
    ExpectOpponent();
}

TEST_F(DuelTest, EndsItsWaitWhenTheLinkIsCut)
{
    Seek();
    ExpectOpponent();
    // Here an opponent is already on the screen, and the link fails during the search for another.
    Server.Link.Cut();
    Game.Touch("Reroll");
    Game.AwaitDialog<SimpleDialog>();
    // Mended only once the dialog is there, so that the loss has surely been noticed.
    Server.Link.Mend();
    Answer("Connection lost", "OK");
    Game.Await<HomeActivity>();
    Seek();
    ExpectOpponent();
}
