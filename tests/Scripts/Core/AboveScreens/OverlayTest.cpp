/*
 * Plays the overlay above the screens: menu bar, notices, counters, flying rewards, the input
 * blocker and the gem confirmation. Most tests share a fixture that connects a game to a server
 * process, taps through the real pointer path and reads texts and active flags from the canvas.
 * Time advances only as far as a test lets the game play, so the checks are snapshots at chosen
 * moments of an animation. The counter test does without a server and hands its own progress to
 * the game, and the last one just calls a function.
 */
#include "CommonUI/Particles/FlyingParticlesUi.h"
#include "Core/AboveScreens/AnimationViewController.h"
#include "Core/Counters/ResourceBar.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/FieldPath.h"
#include "Engine/Pointer/Finger.h"
#include "Engine/Text/Markup.h"
#include "Game/Common/CostsAndRewards/CostItem.h"
#include "Game/Common/MainMenu/OverlayController.h"
#include "Game/Login/AccountInfo.h"
#include "GameLogic/Fusion/FuseCardsOperation.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Items/TimedResourceState.h"
#include "GameLogic/Levels/MainLevelsState.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Profile/ProfileState.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "GameServer/ServerProcess.h"
#include "GameServer/TestClient.h"
#include "QorCore/Components/ComponentExtension.h"
#include "Scripts/Core/PlayedGame.h"
#include "Scripts/Core/ScriptedPlayer.h"
#include "SharedScripts/GameLogic/TestConfiguration.h"
#include "Support/RulesHost.h"

using namespace Client;
using namespace GameLogic;
using Engine::SceneObject;
using QorCore::QorTextUI;

namespace {

/// The main menu without a screen, for a player with some progress.
class OverlayTest : public testing::Test {
protected:
    OverlayTest() : Manager(Game.Get<ActivityManager>())
    {
        Manager.InitializeOverlay();
        Manager.SetOverlayLayoutMode(OverlayLayoutMode::MainMenu);
        // Notices in the first second after the start are dropped.
        Game.PlayFor(1.2);
    }

    SceneObject& Find(const char* name) const
    {
        // The result is used without a check, so the name must exist. To show that something is
        // absent, the tests call FindChild, which gives null.
        return *Engine::FindInside(*Game.World.Scenes().FindObject("Canvas"), name);
    }
    void Tap(const SceneObject& object)
    {
        // The finger touches a place, not the object itself, so whatever lies above the object can
        // take the tap. The test of the blocker relies on this.
        Engine::Finger(Game.World).Tap(Engine::Rectangle::Of(object)->WorldArea().Center());
        Game.PlayFor(0.1);
    }
    /// The notices on screen, oldest first.
    std::string Notices() const
    {
        std::string notices;
        // The bar after each text makes number and order visible in one comparison, and an empty
        // string means that no notice is there.
        for (const auto* notice : Find("Animations").GetAllInChildren<LightweightNotification>())
            notices += notice->Object().GetInChildren<QorTextUI>()->Text() + "|";
        return notices;
    }

    // The order of these members matters. Game needs the port and pin of the running server as
    // well as the folder, and Manager refers to an object inside Game. They are destroyed in
    // reverse, so the game ends before its server and its folder go.
    GameServer::ServerProcess _server {*GameServer::MakeConfiguration(), {"--seasoned", "1"}};
    const Engine::DataFolder _device {""};
    // Mutable, so that the const helpers can search the world.
    mutable PlayedGame Game {_device, _server.Port(), _server.Pin(), ManagersWithoutScreens(), MainCanvas};
    ActivityManager& Manager;
};

} // namespace

TEST_F(OverlayTest, LeadsFromScreenToScreen)
{
    // The tile of a menu entry is active while that entry is selected.
    const auto isOpen = [&](const char* entry) { return Find(entry).FindChild("Tile")->IsActive(); };
    EXPECT_TRUE(isOpen("Home"));
    EXPECT_TRUE(Find("TopLeft").IsActive());

    // Home is selected already, so this tap must pass without a notice.
    Tap(Find("Home"));
    EXPECT_EQ(Notices(), "");
    Tap(Find("Alliance"));
    // The screen sets the selection when it opens.
    Game.PlayUntil([&] { return isOpen("Alliance"); });

    OverlayMainMenu& menu = Manager.OverlayController().MainMenu();
    menu.SetLayout(MainMenuLayout::Alliance);
    EXPECT_TRUE(isOpen("Alliance"));
    EXPECT_FALSE(isOpen("Home"));
    EXPECT_FALSE(Find("TopLeft").IsActive());
    // Quest is a layout without a button of its own. Selecting it clears the selection, and asking
    // for its button throws.
    menu.SetLayout(MainMenuLayout::Quest);
    EXPECT_FALSE(isOpen("Alliance"));
    EXPECT_EQ(&menu.GetButton(MainMenuLayout::Fuse).Object(), &Find("Fuse"));
    EXPECT_THROW(menu.GetButton(MainMenuLayout::Quest), Support::ArgumentException);

    // As in a restart.
    menu.SetLayout(MainMenuLayout::Fuse);
    Game.PlayFor(1);
    // The selection moves from Fuse to Home while the overlay is hidden. Once it is visible again
    // the icons must agree with that.
    Manager.SetOverlayLayoutMode(OverlayLayoutMode::Hidden);
    menu.SetLayout(MainMenuLayout::Home);
    Manager.SetOverlayLayoutMode(OverlayLayoutMode::MainMenu);
    Game.PlayFor(1);
    const auto height = [&](const char* entry) { return Engine::FindInside(Find(entry), "Icon")->Position().Y; };
    // The selected icon stands higher than the rest. Shop was never selected here and serves as
    // the measure: Home must be above it, and Fuse must have come down to its height.
    EXPECT_GT(height("Home"), height("Shop"));
    EXPECT_EQ(height("Fuse"), height("Shop"));
}

TEST_F(OverlayTest, ShowsNotices)
{
    Manager.ShowLightweightNotification("common.ok");
    Manager.ShowLightweightNotification("menu.home");
    EXPECT_EQ(Notices(), "OK|") << "Of two within a second the first is shown";
    // With true as the last argument a notice is not dropped for coming too soon. Shop joins OK at
    // once while Fuse waits its turn: 1.8 seconds later it is the only one left, and after two
    // more seconds none is.
    for (const char* text : {"menu.shop", "menu.fuse"})
        Manager.ShowLightweightNotification(text, 0, true);
    EXPECT_EQ(Notices(), "OK|Shop|");

    // This is the oldest notice, OK. Its height can be read only while it is on screen, so the
    // last reading comes before the next full second of play.
    const auto* const notice = Find("Animations").GetInChildren<LightweightNotification>();
    const auto height = [&] { return notice->Object().Position().Y; };
    const float start = height();
    Game.PlayFor(0.8);
    EXPECT_GT(height(), start + 100);
    Game.PlayFor(1);
    EXPECT_EQ(Notices(), "Fuse|");
    Game.PlayFor(2);
    EXPECT_EQ(Notices(), "");

    // A notice that animates itself.
    Game.World.AddFile("mission.tree", "Mission :notice");
    auto& view = Find("Animations").Require<AnimationViewController>();
    auto& mission = Copy(*Game.World.Resources().Load<SceneObject>("mission"), &view.Object());
    // The routine runs on the view and removes the notice itself at the end. It is still there
    // after 1.5 seconds and gone after 2.1.
    QorCore::StartTask(
        view, view.AnimateMissionCompleteNotification(mission.Require<LightweightNotification>(), false));
    Game.PlayFor(1.5);
    EXPECT_NE(Find("Animations").FindChild("Mission"), nullptr);
    Game.PlayFor(0.6);
    EXPECT_EQ(Find("Animations").FindChild("Mission"), nullptr);
}

TEST_F(OverlayTest, CountsRewardsAsTheyLand)
{
    const auto shown
        = [&](const char* counter) { return Engine::FindInside(Find(counter), "Number")->Require<QorTextUI>().Text(); };
    // This is the true balance, which no flight in this test changes. The counter shows the
    // visible progress, from which rewards under way are held back.
    const auto balance = [&] { return std::to_string(Game.Player.CurrentProgress().Gems()); };
    EXPECT_EQ(shown("Gems"), balance());
    const auto& middle = *Engine::Rectangle::Of(Find("Animations"));
    // Counts the callbacks at the end of flights, to show that each is called once, even where a
    // flight is cut short or does not happen.
    int finished = 0;
    const auto fly = [&](const EntityConfigId& entity, int amount) {
        Manager.StartFlyingEntitiesAnimation(entity, amount, middle, [&] { ++finished; });
    };

    // The counter leaves a reward out until it lands.
    const int gems = Game.Player.CurrentProgress().Gems();
    fly(CurrencyType::Gems, 40);
    Game.PlayFor(0.9);
    const int halfWay = std::stoi(shown("Gems"));
    // With a balance of 500, the counter would start at 460 and has to be between 461 and 499
    // here: some of the 40 have landed, but not all.
    EXPECT_GT(halfWay, gems - 40);
    EXPECT_LT(halfWay, gems);
    Game.PlayFor(0.5);
    EXPECT_EQ(shown("Gems"), balance());
    EXPECT_EQ(finished, 1);

    // An interrupted flight still ends with the full balance.
    Game.World.AddFile("place.tree", "Place + Rectangle");
    // The place that the gems fly from is destroyed, once right after the start and once well into
    // the flight. What has not landed must be released all the same, or the counter would stay too
    // low for good.
    for (const double secondsOfFlight : {0.05, 0.9}) {
        auto& place = Copy(*Game.World.Resources().Load<SceneObject>("place"), &Find("Dialogs"));
        // No callback is passed, so these two flights leave the count of finished ones alone.
        Manager.StartFlyingEntitiesAnimation(CurrencyType::Gems, 40, *Engine::Rectangle::Of(place), nullptr, 0.1f);
        Game.PlayFor(secondsOfFlight);
        EXPECT_LT(Game.Player.VisibleProgress().GetBalance(CurrencyType::Gems), gems);
        Engine::DestroyNow(&place);
        Game.PlayFor(1.5);
        EXPECT_EQ(shown("Gems"), balance());
    }
    fly(CurrencyType::Gems, 40);
    Game.PlayFor(0.9);
    EXPECT_NE(shown("Gems"), balance());
    // Gives back what is held while the gems are still in the air. The counter must be right at
    // once, and still be right four seconds later, when the late arrivals could have been added a
    // second time.
    Game.Player.VisibleProgress().ReleaseAll();
    Game.PlayFor(0.05);
    EXPECT_EQ(shown("Gems"), balance()) << "After a restart";
    Game.PlayFor(4);
    EXPECT_EQ(shown("Gems"), balance());
    // Two flights have called back so far, the first one and the one that was released early. The
    // count goes on from 1, so the 3 at the end means that both calls below were answered,
    // including the one for which nothing flew.
    EXPECT_EQ(std::exchange(finished, 1), 2);

    // A reward without a counter does not fly.
    const auto flying = [&] { return Find("Flying").ChildCount(); };
    fly(CurrencyType::FuseCoin, 2);
    EXPECT_EQ(flying(), 0);
    // A card does fly, as a single piece for an amount of one.
    fly(CardConfigId(TowerConfigId("bow")), 1);
    EXPECT_EQ(flying(), 1);
    Game.PlayFor(4);
    EXPECT_EQ(flying(), 0);
    EXPECT_EQ(finished, 3);
}

TEST_F(OverlayTest, KeepsThePlayerFromTouchingWhileTheServerDecides)
{
    // Looks for a fusion that this player's progress allows, so the request is a valid one.
    const auto fusion = FindOperation<GameLogic::FuseCardsOperation>(Game.Player.CurrentProgress());
    // Keeps the link from passing anything on, so the fusion stays undecided until the link is
    // released below.
    _server.Link.Hold();
    Game.Player.FuseCards(fusion->CardsToFuse, fusion->Type, nullptr);
    Game.PlayFor(0.15);
    // Touches are blocked from the start, but the sign for waiting comes later: it is absent after
    // 0.15 seconds and there after 0.3.
    EXPECT_TRUE(Find("Blocker").IsActive());
    EXPECT_FALSE(Find("Waiting").IsActive()) << "Short waits are not shown";
    Game.PlayFor(0.15);
    EXPECT_TRUE(Find("Waiting").IsActive());
    // The blocker must swallow this tap.
    Tap(Find("Alliance"));
    EXPECT_EQ(Notices(), "");
    _server.Link.Hold(false);
    Game.PlayUntil([&] { return Game.Player.CanModifyProgress(); });
    EXPECT_FALSE(Find("Blocker").IsActive());

    Manager.ManuallySetUiWaitInputBlocker(true, true, "common.ok");
    EXPECT_TRUE(Find("Message").IsActive());
    // The second argument asks for a dimmed background.
    EXPECT_FLOAT_EQ(Find("Dimmer").Require<Engine::Graphic>().GetColor().A, 0.6f);
    Manager.ManuallySetUiWaitInputBlocker(false);
    EXPECT_FALSE(Find("Blocker").IsActive());
    // This blocker is never taken back by a matching call, so its end can only come from the
    // reconnect.
    Manager.ManuallySetUiWaitInputBlocker(true);
    Manager.StartReconnectActivity(false);
    EXPECT_FALSE(Find("Blocker").IsActive()) << "A restart removes it";
    // The reconnect screen needs managers that are missing here.
    Game.World.TakeErrors();
}

TEST_F(OverlayTest, AsksBeforeGemsAreSpent)
{
    // A sum and not a flag, so that a callback that ran twice would show as 80.
    int spent = 0;
    Manager.ShowGemSpendConfirmationDialog(40, [&] {
        // The callback has to close the dialog itself by resuming the activity below it.
        spent += 40;
        Manager.ResumeParentActivity();
    });
    Game.PlayFor(1);
    const std::string gems = std::to_string(Game.Player.CurrentProgress().Gems());
    // The text may have something before the number, so only its end is compared.
    EXPECT_TRUE(Find("Balance").Require<QorTextUI>().Text().ends_with(gems));
    Tap(Find("Confirm"));
    EXPECT_EQ(spent, 40);
}

TEST_F(OverlayTest, LetsThingsFlyFromScreenToScreen)
{
    Game.World.AddFile("coins.tree", "Coins :flying-things");
    const auto* const coins = Game.World.Resources().Load<SceneObject>("coins")->Get<FlyingParticlesUi>();
    auto& view = Find("Animations").Require<AnimationViewController>();
    const auto fly = [&](const char* from, const char* to) {
        const auto place = [&](const char* name) { return Engine::Handle(Engine::Rectangle::Of(Find(name))); };
        // The loaded object is const and serves as a pattern, while the routine takes a pointer
        // that is not. What appears under the target is another object, which is gone when the
        // flight is over.
        QorCore::StartTask(view,
            view.AnimateResourceWithoutCount(
                const_cast<FlyingParticlesUi*>(coins), 5, 0.5f, place(from), place(to), 1));
    };
    fly("Gems", "Dialogs");
    EXPECT_NE(Find("Dialogs").FindChild("Coins"), nullptr) << "Drawn on the upper view";
    Game.PlayFor(4);
    EXPECT_EQ(Find("Dialogs").FindChild("Coins"), nullptr);
}

TEST(Counters, ShowWhatThePlayerHas)
{
    const KnownDevice device;
    RunningGame game(device, 1, "", ManagersWithoutScreens(), MainCanvas);
    auto& manager = game.Get<ActivityManager>();
    const auto find = [&](const char* name) -> SceneObject& {
        return *Engine::FindInside(*game.World.Scenes().FindObject("Canvas"), name);
    };
    // The progress is built here and handed over before the overlay is set up. There is no server
    // whose answers could change it.
    GameProgress progress(
        ReadTestConfiguration(), Support::RulesHost::MachineTimeSeconds(), DeterministicRandom::WithSeed(1));
    const int full = progress.PveEnergy().MaxCapacity();
    // One energy less than full starts the countdown.
    progress.AddEntity(EnergyType::PveEnergy, -1);
    // Brings the gold to exactly 4000 whatever the player starts with: with 500 at first, 3500 are
    // added.
    progress.AddEntity(CurrencyType::Gold, 4000 - progress.Gold());
    game.SetProgress(progress);
    manager.InitializeOverlay();
    manager.SetOverlayLayoutMode(OverlayLayoutMode::MainMenu);
    game.World.Frame(0.1);
    const auto& energy = *find("Energy").FindChild("Well");
    EXPECT_EQ(
        energy.FindChild("Number")->Require<QorTextUI>().Text(), std::to_string(full - 1) + "/" + std::to_string(full));
    EXPECT_TRUE(energy.FindChild("Wait")->IsActive()) << "The countdown to the next energy";
    // A single frame as long as the whole wait. The counter must go by the time that has passed,
    // not by the number of frames.
    game.World.Frame(double(progress.PveEnergy().GetSecondsUntilFull()));
    EXPECT_EQ(
        energy.FindChild("Number")->Require<QorTextUI>().Text(), std::to_string(full) + "/" + std::to_string(full));
    EXPECT_FALSE(energy.FindChild("Wait")->IsActive());
    Engine::Finger(game.World).Tap(Engine::Rectangle::Of(find("Energy"))->WorldArea().Center());
    EXPECT_TRUE(find("Box").IsActive()) << "Opened by a touch";

    game.World.AddFile("cost.tree", "Cost :cost");
    auto& cost = Copy(*game.World.Resources().Load<SceneObject>("cost"), &find("Dialogs")).Require<CostItem>();
    const auto colorOf = [&](int amount) {
        cost.Initialize(CurrencyType::Gold, amount);
        return cost.Object().FindChild("Amount")->Require<QorTextUI>().GetColor();
    };
    // The player has 4000 gold. A price of 4000 can just be paid and looks like one of 3999, while
    // 4001 is one too many.
    EXPECT_NE(colorOf(4000), colorOf(4001)) << "A price that is too high has another colour";
    EXPECT_EQ(colorOf(4000), colorOf(3999));
    // The item shows prices in a currency and refuses a card.
    EXPECT_THROW(cost.Initialize(CardConfigId(TowerConfigId("bow")), 1), NotImplementedException);

    game.World.AddFile("account.tree", "Account :account");
    auto& account = Copy(*game.World.Resources().Load<SceneObject>("account"), &find("Dialogs"));
    // A name that contains markup must appear letter by letter and not make the text bold, so the
    // expected text is the escaped one.
    progress.ProfileState->Name = PlayerName("Mira <b>");
    account.Require<AccountInfo>().SetInfo(progress);
    EXPECT_EQ(account.FindChild("Name")->Require<QorTextUI>().Text(), Engine::PlainText("Mira <b>"));
    const auto level = [&] { return account.FindChild("Level")->Require<QorTextUI>().Text(); };
    EXPECT_EQ(level(), "Level 1");
    // With nothing completed the level is 1, so the number runs one ahead of the completed levels.
    // At the end it must stop: with ten levels, all completed, it stays at 10 and does not become
    // 11.
    while (!progress.MainLevelsState->AllLevelsCompleted())
        progress.CompleteMainLevel();
    account.Require<AccountInfo>().SetInfo(progress);
    EXPECT_EQ(level(), "Level " + std::to_string(progress.GetConfig()->Progression->MainLevels.Count()));
}

TEST(FlyingRewards, AreMoreForLargerAmounts)
{
    const auto count = AnimationViewController::AmountToParticleCount;
    // Up to 3 there is a particle for each gem. After that the number grows far more slowly than
    // the amount: from 100 to 10000 gems it rises from 10 to 69.
    const std::pair<int, int> gems[] = {{1, 1}, {3, 3}, {100, 10}, {10000, 69}, {100000, 200}};
    for (const auto& [amount, particles] : gems)
        EXPECT_EQ(count(amount, true), particles) << amount;
    // Without the flag even an amount of 0 gives 5 particles, and 1000 adds just two more.
    EXPECT_EQ(count(0, false), 5);
    EXPECT_EQ(count(1000, false), 7);
}
