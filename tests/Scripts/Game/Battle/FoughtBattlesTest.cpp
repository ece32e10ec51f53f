/*
 * Fights battles in the whole game against a running server and checks what remains of them:
 * objects, sounds, gold and levels. Begin goes from the home screen into a battle, a test fights
 * or flees it, and End takes the result back home. Start replaces the running game by a new one on
 * the same device and server, which lets a test quit at any moment. Server.Link cuts and mends the
 * connection between the two.
 */
#include "Authoring/AuthoredConfiguration.h"
#include "Engine/Audio/AudioSource.h"
#include "Game/Battle/BattleActivity.h"
#include "Game/Battle/BattleController.h"
#include "Game/BattleInformation/BattleInformationActivity.h"
#include "Game/Home/HomeActivity.h"
#include "Game/Legal/TermsOfServiceDialog.h"
#include "GameLogic/Battle/Simulation/BattleSimulation.h"
#include "GameLogic/Items/InventoryState.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/Levels/MainLevelsState.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "GameLogic/Tutorials/TutorialsConfiguration.h"
#include "PlayedBattle.h"
#include "Scripts/Core/TouchedGame.h"

using namespace Client;
using namespace GameLogic;

namespace {

/// The shipped rules, except that levels cost nothing and their monsters die of a few hits.
Networking::ClientConfigAndId MakeEasyRules()
{
    Networking::ClientConfigAndId rules;
    rules.LanguageOverridesConfig = New<Networking::LanguageOverridesConfiguration>();
    rules.OtherConfig = New<Networking::ClientConfig>();
    rules.OtherConfig->Logic = Authoring::ReadConfiguration(Authoring::JsonFilesIn("content/rules"));
    for (const auto& [id, level] : rules.OtherConfig->Logic->Progression->MainLevels) {
        level->EnergyCost = 0;
        // One hundredth of the health, so a monster with 500 points is left with 5.
        level->MonsterHealthMultiplier = Fix::Ratio100(1);
    }
    rules.LanguageOverridesConfigId = rules.OtherConfigId = 1;
    return rules;
}

/// Levels that are started from the home screen.
class FoughtBattlesTest : public testing::Test {
protected:
    explicit FoughtBattlesTest(const Networking::ClientConfigAndId& rules = MakeEasyRules(), bool isSeasoned = true)
        : Server(rules, {"--seasoned", isSeasoned ? "1" : "0", "--makers", "1"})
    {
        Start();
    }
    // Apart from the constructor, because a new player has to get past a dialog before the home
    // screen appears.
    void SetUp() override { Game->Await<HomeActivity>(); }

    /// Kills the game that runs.
    void Start()
    {
        // The old game is destroyed before the new one is made. Played refers to the world of the
        // game, so it has to be made anew each time, after the game.
        Game.emplace(Device, Server);
        Played.emplace(Game->World);
        // Time can pass through either object, so both use the same frame length, and Played runs
        // frames of the whole game instead of the world alone.
        Game->FrameLength = Played->SecondsPerFrame = 0.05;
        Played->OnFrame = [this] { Game->RunFrame(); };
    }
    void Begin()
    {
        // The first "Play" opens the information about the level, the second starts the battle.
        Game->Touch("Play");
        Game->Await<BattleInformationActivity>();
        Game->Touch("Play");
        Game->Await<BattleActivity>();
    }
    void End()
    {
        // The battle has to be over or fled by now, as nothing here ends it.
        Played->RunUntil([&] { return Played->IsResultShown(); });
        Played->Touch("LevelBattleResult.Continue");
        Game->Await<HomeActivity>();
        Game->RunFor(1);
    }
    void Win()
    {
        Begin();
        Played->FightUntil([&] { return Battle().IsOver(); });
        // A failed ASSERT leaves only this method, and the calling test goes on.
        ASSERT_TRUE(Battle().IsVictory());
    }
    const BattleSimulation& Battle() { return Played->Controller().Simulation(); }
    int Gold() { return Game->Progress().InventoryState->GetBalance(CurrencyType::Gold); }
    int Level() { return Game->Progress().MainLevelsState->CurrentLevelIndex(); }

    // Server and Device come before Game, so they exist when the constructor calls Start, and they
    // outlive each game.
    GameServer::ServerProcess Server;
    const Engine::DataFolder Device {""};
    std::optional<TouchedGame> Game;
    std::optional<PlayedBattle> Played;
};

/// A new player without lessons, which hide the button to flee.
class FirstBattleTest : public FoughtBattlesTest {
protected:
    FirstBattleTest() : FoughtBattlesTest(MakeRulesWithoutLessons(), false) { }

    void SetUp() override
    {
        Game->AwaitDialog<TermsOfServiceDialog>();
        Game->Touch("Accept");
        FoughtBattlesTest::SetUp();
    }

private:
    // Static, because it is called before the base class is constructed.
    static Networking::ClientConfigAndId MakeRulesWithoutLessons()
    {
        Networking::ClientConfigAndId rules = MakeEasyRules();
        rules.OtherConfig->Logic->Tutorials->EnabledTutorials.Clear();
        return rules;
    }
};

} // namespace

/// Each battle is left halfway, while rewards still fly.
TEST_F(FoughtBattlesTest, LeaveNothingForTheNextOne)
{
    const auto countShown = [this] {
        const auto objects = Game->World.Scenes().FindAll<Engine::SceneObject>();
        return std::count_if(objects.begin(), objects.end(), [](const auto* object) { return object->IsActive(); });
    };
    // Counted before the first battle, as the measure for the state after each one.
    const auto shownAtHome = countShown();
    constexpr int Battles = 10;
    for (int i = 0; i < Battles; ++i) {
        Begin();
        // Leaves after 1, 2 or 3 kills in turn, so the battles break off at different moments.
        const int enough = 1 + i % 3;
        // A battle may end before there are enough kills, and waiting for them alone would then
        // not finish.
        Played->FightUntil([&] { return Battle().KillCount() >= enough || Battle().IsOver(); });
        Played->Controller().Flee();
        End();
        EXPECT_EQ(countShown(), shownAtHome) << "after battle " << i;
        EXPECT_FALSE(Game->World.Scenes().Find<BattleController>());
        // Effects of the battle may not go on sounding at home. Other groups may.
        for (const auto* source : Game->World.Scenes().FindAll<Engine::AudioSource>())
            EXPECT_FALSE(source->IsPlaying() && source->Group() == "BattleSfx") << source->Clip()->Path();
    }
}

TEST_F(FoughtBattlesTest, BringTheirRewardOnceWhereverTheLinkIsCut)
{
    constexpr double SecondsWithoutLink = 5;
    const int goldBefore = Gold(), levelBefore = Level();
    Begin();
    Played->FightUntil([&] { return Battle().KillCount() > 0; });
    Server.Link.Cut();
    const int tick = Battle().CurrentTick();
    // Five seconds are counted in ticks of the battle, so the player really fights on without the
    // link.
    Played->FightUntil(
        [&] { return Battle().CurrentTick() >= tick + SecondsWithoutLink * BattleSimulation::TicksPerSecond; });
    Server.Link.Mend();
    Played->FightUntil([&] { return Battle().IsOver(); });
    ASSERT_TRUE(Battle().IsVictory());

    // The second cut falls between the last tick and the result, so the victory can't be reported
    // yet.
    Server.Link.Cut();
    Played->RunUntil([&] { return Played->IsResultShown(); });
    Played->RunFor(SecondsWithoutLink);
    EXPECT_TRUE(Played->Shows("Victory!"));
    // The victory is shown at once, but the gold waits for the link.
    EXPECT_EQ(Gold(), goldBefore);
    Server.Link.Mend();
    End();
    EXPECT_EQ(Level(), levelBefore + 1);
    const int reward = Gold() - goldBefore;
    EXPECT_GT(reward, 0);
    // Loads the progress once more, so that a reward given twice would show in the balance.
    Game->Player().TriggerProgressRefresh();
    Game->RunFor(5);
    EXPECT_EQ(Gold() - goldBefore, reward);
}

TEST_F(FoughtBattlesTest, AreWonFromTheirLastTickOn)
{
    const int goldBefore = Gold(), levelBefore = Level();
    for (int i = 1; i <= 3; ++i) {
        SCOPED_TRACE(i);
        Win();
        // The first round quits right at the last tick, the second once the result is shown, and
        // the third with the link cut just before.
        if (i == 2)
            Played->RunUntil([&] { return Played->IsResultShown(); });
        if (i == 3)
            Server.Link.Cut();
        Start();
        // Only the third round has cut the link, but the new game needs it in every round.
        Server.Link.Mend();
        Game->Await<HomeActivity>();
        // Each round has to bring exactly one level, so that none is lost or counted twice.
        EXPECT_EQ(Level(), levelBefore + i);
        EXPECT_GT(Gold(), goldBefore);
        EXPECT_EQ(Game->Log.Take(), "");
    }
}

TEST_F(FoughtBattlesTest, GoOnWithoutALink)
{
    constexpr double Long = 25;
    const int levelBefore = Level();
    Begin();
    const double start = Game->World.Clock().UnscaledTime();
    Server.Link.Cut();
    // The link is gone for 25 seconds before the first card is played.
    Game->RunFor(Long);
    Played->FightUntil([&] { return Battle().IsOver(); });
    ASSERT_TRUE(Battle().IsVictory());
    Played->RunUntil([&] { return Played->IsResultShown(); });
    Game->RunFor(7);
    EXPECT_TRUE(Played->IsResultShown()) << "The link may still come back";
    Game->RunUntil([&] { return Game->Shows("Connection lost"); });
    // Time has passed for the server, too.
    Server.Tell("time " + std::to_string(int(Game->World.Clock().UnscaledTime() - start)));
    Server.Link.Mend();
    Game->TapText("OK");
    Game->Await<HomeActivity>();
    EXPECT_EQ(Level(), levelBefore + 1);
    Game->Log.Take();
}

TEST_F(FirstBattleTest, CanBeFled)
{
    Begin();
    // A card is played first, so that the player flees a battle that is under way.
    Played->Drag(0, [&] { return Played->PlaceOfSlot(0); });
    Played->Touch("Battle.Pause");
    Played->Touch("BattlePause.Flee");
    Played->RunUntil([&] { return Played->IsResultShown(); });
    EXPECT_TRUE(Played->Shows("Fled"));
    End();
    // A new player starts at level 0, and fleeing doesn't lead to the next one.
    EXPECT_EQ(Level(), 0);
}
