/*
 * Changes the configuration of a running server and follows the update into connected games. A
 * test starts a server process and a game, edits a configuration object, sends it out, and lets
 * game time pass until the game shows the effect. Much of the waiting relies on the ids, so a
 * changed part needs a new one. The tests cover updates that are cut off, refused, held back by a
 * battle or aimed at an open screen, and several check afterwards that the server still agrees
 * with the player's progress.
 */
#include "Configuration/ConfigurationManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Game/Alliance/AllianceManager.h"
#include "Game/Battle/BattleController.h"
#include "Game/BattleInformation/BattleInformationActivity.h"
#include "Game/CardInformation/CardInformationDialog.h"
#include "Game/Fuse/FuseActivity.h"
#include "Game/Home/HomeActivity.h"
#include "Game/Quests/QuestActivity.h"
#include "Game/Quests/QuestListActivity.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/BattleOperations.h"
#include "GameLogic/Battle/BattleType.h"
#include "GameLogic/Battle/BattlingState.h"
#include "GameLogic/Battle/Simulation/BattleSimulation.h"
#include "GameLogic/Cards/CardLevelUpConfiguration.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/Fusion/FusionConfiguration.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Levels/MainLevelsState.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Monsters/MonsterConfiguration.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "GameLogic/Pvp/PvpConfiguration.h"
#include "GameLogic/Quests/QuestsConfiguration.h"
#include "GameLogic/Quests/QuestsState.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "GameLogic/Tutorials/TutorialsState.h"
#include "GameLogic/Weapons/WeaponConfiguration.h"
#include "GameServer/ServerProcess.h"
#include "GameServer/TestClient.h"
#include "QorCore/Components/Registry.h"
#include "QorCore/Language/Language.h"
#include "QorCore/UI/QorTextUI.h"
#include "Scripts/Core/PlayedGame.h"
#include "Scripts/Core/ScriptedPlayer.h"
#include "Scripts/Core/TouchedGame.h"
#include "Scripts/Game/Alliance/SampleAlliance.h"
#include "Scripts/Game/Battle/PlayedBattle.h"

using namespace Client;
using namespace GameLogic;
using QorCore::Language;

/// The server's file changes during play.
TEST(LiveUpdate, ComesAsAWhole)
{
    GameServer::ServerProcess server(*GameServer::MakeConfiguration());
    const Engine::DataFolder data("");
    // Just the named components run, so nothing here activates an update but the test itself.
    RunningGame game(
        data, server.Port(), server.Pin(), "ServerConnector CrashDetection OnboardingTracker LogEventTracker");
    game.World.AddFile("Languages/English.csv", "KEY,TEXT\nshop.title,Shop\n");
    Language::Load(QorCore::LanguageType::English);
    auto& manager = QorCore::Registry::Instance().Get<ConfigurationManager>();
    game.Connector->OnAppIniCompleted();
    game.RunUntil([&] { return game.Connector->MainServiceConnected(); });
    const int id = manager.ActiveConfigAndId()->ConfigId();
    const auto rules = manager.LogicConfiguration();

    const auto news = GameServer::MakeConfiguration();
    news->LanguageOverridesConfig->Overrides.emplace().Add("English", {.OverrideEntries = {{"shop.title", "Market"}}});
    news->LanguageOverridesConfigId = 30;
    news->OtherConfig->Logic->MailExpirationTime = 77;
    news->OtherConfigId = 40;

    // The link is cut between the texts and the rules.
    server.Link.CutAfter(5000, GameServer::CuttingRelay::ToClient);
    // The limit set above counts for this update: it has to let the short texts through and stop
    // within the much longer rules.
    server.Configure(*news);
    game.RunUntil([&] { return manager.HasPendingConfig(); });
    EXPECT_FALSE(manager.CanApplyPendingConfigUpdate());
    game.RunUntil([&] { return !game.Connector->MainServiceConnected(); });
    // The limit is lifted so that the game can log in again; the half update is dropped rather
    // than completed.
    server.Link.CutAfter(INT32_MAX, GameServer::CuttingRelay::ToClient);
    game.RunUntil([&] { return !manager.HasPendingConfig(); });
    EXPECT_EQ(manager.ActiveConfigAndId()->ConfigId(), id);
    EXPECT_EQ(Language::GetText("shop.title"), "Shop");

    // The next login brings the complete update.
    game.RunUntil([&] { return manager.CanApplyPendingConfigUpdate(); });
    // Complete, yet still waiting: the rules are the same object until the activation.
    EXPECT_EQ(manager.LogicConfiguration(), rules);
    manager.ActivatePendingConfig();
    EXPECT_EQ(manager.ActiveConfigAndId()->ConfigId(), news->ConfigId());
    EXPECT_EQ(manager.LogicConfiguration()->MailExpirationTime, 77);
    EXPECT_EQ(Language::GetText("shop.title"), "Market");
}

TEST(LiveUpdate, ChangesTextsPricesAndQuestsWhilePeoplePlay)
{
    GameServer::ServerProcess server(*GameServer::MakeConfiguration(), {"--seasoned", "1"});
    const Engine::DataFolder data("");
    PlayedGame game(data, server.Port(), server.Pin(), ManagersWithoutScreens(),
        std::string(MainCanvas) + "Sign + Canvas\n    Title + QorTextUI key=common.ok font=fonts/display\n");
    Language::Load(QorCore::LanguageType::English);
    // The same label is read before and after the update, so it has to change its text without the
    // scene being built anew.
    const auto& title = game.World.Scenes().FindObject("Title")->Require<QorCore::QorTextUI>();
    game.PlayUntilSynced();
    EXPECT_EQ(title.Text(), "OK");
    // Drops the log of the start, so that the check for a restart at the end sees just what
    // followed.
    game.Log.Take();

    const auto news = GameServer::MakeConfiguration();
    news->LanguageOverridesConfig->Overrides.emplace().Add("English", {.OverrideEntries = {{"common.ok", "Right"}}});
    news->LanguageOverridesConfigId = 30;
    const ProductDefinitionId gold("gold");
    LogicConfiguration& rules = *news->OtherConfig->Logic;
    rules.Shop->Products[gold]->GemPrice = 25;
    const ProductDefinitionId withdrawn("pack.Uncommon");
    ASSERT_TRUE(rules.Shop->Products.Remove(withdrawn));
    // A copy with its own slot, so the quest rotation that is already there stays as it was.
    const auto fair = New<QuestRotationConfiguration>(*rules.Quests->QuestRotations[0]);
    fair->SlotId = QuestSlotConfigId("fair");
    rules.Quests->QuestRotations.Add(fair);
    news->OtherConfigId = 40;
    server.Configure(*news);
    const auto hasQuest
        = [&] { return game.Player.CurrentProgress().QuestsState->GetQuestStateBySlotId(fair->SlotId) != nullptr; };
    game.PlayUntil([&] { return title.Text() == "Right" && hasQuest(); });

    const int gems = game.Player.CurrentProgress().Gems();
    game.Player.PurchaseProduct(gold);
    EXPECT_EQ(game.Player.CurrentProgress().Gems(), gems - 25);
    EXPECT_FALSE(game.Player.CurrentProgress().GetConfig()->Shop->Products.ContainsKey(withdrawn));
    game.PlayUntilSynced();
    EXPECT_EQ(game.Player.CurrentProgress().ConfigId, news->ConfigId()) << "The server agrees";
    // The one reason is from the start. Another would mean that the server had sent its progress
    // again.
    EXPECT_EQ(game.Reasons.size(), 1u);
    EXPECT_EQ(game.Log.Take().find("Restarting"), std::string::npos);
}

/// Our server refuses such an update, but other servers may send it.
TEST(LiveUpdate, RefusesRulesThatLackThePlayersCards)
{
    GameServer::ServerProcess server(*GameServer::MakeConfiguration(), {"--seasoned", "1"});
    const Engine::DataFolder data("");
    // Can be replaced by a second start on the same data. emplace destroys the old game first, so
    // two never share the folder.
    std::optional<PlayedGame> game(std::in_place, data, server.Port(), server.Pin());
    const int id = game->Player.CurrentProgress().ConfigId;
    const auto news = GameServer::MakeConfiguration();
    news->OtherConfigId = 40;
    // The player has to own this tower, or the update would have nothing to be refused for.
    news->OtherConfig->Logic->Battle->Towers.RemoveAt(0);
    Networking::ConfigChangedNotification notification;
    notification.Config.Merge(*news);
    // Goes to the game without changing the server's own rules, so both still agree once the game
    // has refused.
    server.Send(notification);
    game->PlayUntil([&] { return game->Log.Take().find("The configuration update is refused") != std::string::npos; });
    // The second round starts the game again, which shows that the refused rules haven't been kept
    // on disk either.
    for (const bool isNewStart : {false, true}) {
        if (isNewStart)
            game.emplace(data, server.Port(), server.Pin());
        game->Player.PurchaseProduct(ProductDefinitionId("gold"));
        game->PlayUntilSynced();
        EXPECT_EQ(game->Player.CurrentProgress().ConfigId, id);
        EXPECT_EQ(game->Reasons.size(), 1u);
    }
}

/// A server may be newer than the game. Its rules have every kind of everything here, and the game knows none of it.
TEST(LiveUpdate, BringsThingsThatTheGameDoesNotKnow)
{
    GameServer::ServerProcess server(*GameServer::MakeConfiguration(), {"--seasoned", "1", "--makers", "1"});
    TouchedGame game(Engine::DataFolder(""), server);
    game.Await<HomeActivity>();
    ActivityManager& screens = game.Screens();
    for (const auto& card : game.Progress().CardsState->OwnedCards.Values()) {
        screens.ShowCardInformationDialog(card->Definition);
        game.AwaitDialog<CardInformationDialog>();
        screens.ResumeParentActivity();
    }
    screens.StartCollectionActivity();
    // A second lets the screen build and draw what it lists; errors are gathered for the check at
    // the end.
    game.RunFor(1);
    screens.StartShopActivity();
    game.RunFor(1);
    screens.StartQuestListActivity();
    game.RunFor(1);
    screens.StartHomeActivity();
    game.Await<HomeActivity>();
    game.Touch("Play");
    game.Await<BattleInformationActivity>();
    game.Touch("Play");
    PlayedBattle battle(game.World);
    // The battle asks for frames through this hook, so the rest of the game goes on as well.
    battle.OnFrame = [&] { game.RunFrame(); };
    battle.RunUntil([&] { return battle.IsOnTop(); });
    battle.FightUntil([&] { return battle.Controller().Simulation().KillCount() >= 3; });
    EXPECT_EQ(game.World.TakeErrors(), "");
}

static void BeginBattle(PlayedGame& game, BattleType type)
{
    // Set from a callback that holds it by reference, so the function mustn't return before the
    // battle has begun.
    bool hasBegun = false;
    const auto onStarted = [&](const auto&) { hasBegun = true; };
    const auto awaitTurn = [&] { game.PlayUntil([&] { return game.Player.CanModifyProgress(); }); };
    awaitTurn();
    if (type == BattleType::MainLevel) {
        game.Player.StartMainLevelBattle(onStarted);
    } else if (type == BattleType::Horde) {
        game.Player.StartHordeBattle(onStarted);
    } else {
        // A Pvp battle needs an opponent, and that request has to be settled before the progress
        // may change again.
        game.Player.RequestOpponent(false, nullptr);
        awaitTurn();
        game.Player.StartPvpBattle(false, onStarted);
    }
    game.PlayUntil([&] { return hasBegun; });
}

/// Also when the server or the game was closed meanwhile.
TEST(LiveUpdate, WaitsForTheEndOfABattle)
{
    const auto rules = GameServer::MakeConfiguration();
    LogicConfiguration& logic = *rules->OtherConfig->Logic;
    logic.Progression->MaxHordeEnergy = 10;
    rules->OtherConfigId = 5;
    GameServer::ServerProcess server(*rules, {"--seasoned", "1"});
    const Engine::DataFolder data("");
    std::optional<PlayedGame> game;
    // Ends the running game, if there is one, and starts another on the same data.
    const auto start = [&] { game.emplace(data, server.Port(), server.Pin()); };
    // Looked up anew at each use, as the manager is replaced when the game starts again.
    const auto manager = []() -> auto&
    {
        return QorCore::Registry::Instance().Get<ConfigurationManager>();
    };
    start();
    game->Get<AllianceManager>().CreateAlliance(*SampleAlliance::Own(), nullptr, nullptr);
    game->PlayUntil([&] { return game->Get<AllianceManager>().HordeHandler().HordeExists(); });

    // Server: it restarts in mid battle while the game plays on. ServerAndGame: both restart, and
    // the battle stays unfinished. ServerAtTheEnd: the server is gone while the battle is fought,
    // and the game restarts before it can report the result.
    enum Absence { Server, ServerAndGame, ServerAtTheEnd };
    // Nine battles on one account. StartingLives flips between two values: 3, for example, would
    // become 998 and then 3 again, and as 1001 is odd the two are never equal. So each round
    // brings rules that differ from the last.
    for (const BattleType type : {BattleType::MainLevel, BattleType::Pvp, BattleType::Horde}) {
        for (const Absence absence : {Server, ServerAndGame, ServerAtTheEnd}) {
            SCOPED_TRACE(ToText(type) + " " + std::to_string(absence));
            BeginBattle(*game, type);
            // By the new rules the battle would have another result.
            logic.Battle->StartingLives = 1001 - logic.Battle->StartingLives;
            // Keeps the id from before the increment: 5 in the first round, when the new rules get
            // 6.
            const int oldId = rules->OtherConfigId++;
            if (absence == ServerAtTheEnd) {
                server.Kill();
                ScriptedPlayer(game->Player, 1).Fight();
                // Saved because the server hasn't heard of the end of the battle; the next start
                // has to take it from here.
                game->Player.PersistState();
                server.Configure(*rules);
                server.Start();
                start();
            } else {
                // The server has to know of the battle before the rules change.
                game->PlayUntilSynced();
                server.Configure(*rules);
                game->PlayUntil([&] { return manager().HasPendingConfig(); });
                // Gives the game time in which it could wrongly put the update in force.
                game->PlayFor(0.2);
                EXPECT_EQ(manager().ActiveConfigAndId()->OtherConfigId, oldId);
                server.Start();
                if (absence == ServerAndGame)
                    start();
                else
                    ScriptedPlayer(game->Player, 1).Fight();
            }
            game->PlayUntil([&] { return manager().ActiveConfigAndId()->OtherConfigId == rules->OtherConfigId; });
            game->PlayUntilSynced();
            // A fought battle is cleared away. The one that was cut off by the restart is still
            // recorded.
            EXPECT_EQ(bool(game->Player.CurrentProgress().BattlingState->BattleData), absence == ServerAndGame);
            for (const auto reason : game->Reasons) {
                EXPECT_TRUE(reason == Networking::UpdateProgressReason::NotChanged
                    || reason == Networking::UpdateProgressReason::FastForward)
                    << "The server has seen another battle";
            }
        }
    }
}

TEST(LiveUpdate, EndsTheLessonOfWhatItSwitchesOff)
{
    const auto rules = GameServer::MakeConfiguration();
    GameLogic::LogicConfiguration& logic = *rules->OtherConfig->Logic;
    logic.Tutorials->EnabledTutorials = {TutorialId::Fusion};
    rules->OtherConfigId = 5;
    GameServer::ServerProcess server(*rules, {"--seasoned", "2"});
    const Engine::DataFolder data("");
    PlayedGame game(data, server.Port(), server.Pin(), ManagersWithoutScreens(), MainCanvas);
    const auto& manager = QorCore::Registry::Instance().Get<ConfigurationManager>();
    // Edits to logic must come before the call, since the configuration is sent here. The wait is
    // for the id, so it has to differ from the present one.
    const auto update = [&](int id) {
        rules->OtherConfigId = id;
        server.Configure(*rules);
        game.PlayUntil([&] { return manager.ActiveConfigAndId()->OtherConfigId == id; });
        game.PlayUntilSynced();
    };
    const auto isLearning
        = [&] { return game.Player.CurrentProgress().TutorialsState->IsTutorialInProgress(TutorialId::Fusion); };
    const auto isLed = [&] { return game.World.Scenes().FindObject("ForcedInput") != nullptr; };

    // The server's rules have to replace those that the game started with, as they are the ones
    // that enable the lesson.
    game.PlayUntil([&] { return manager.ActiveConfigAndId()->OtherConfigId == 5; });
    game.Player.StartTutorialIfNeeded(TutorialId::Fusion);
    // No screens run here, so the test itself puts up the block that has to vanish with the
    // lesson.
    game.Get<ActivityManager>().BlockPlayerInput(Shade::Dark);
    logic.Pvp->Enabled = false;
    update(40);
    EXPECT_TRUE(isLearning() && isLed()) << "It is about something else";
    logic.FusionConfiguration->Enabled = false;
    update(41);
    EXPECT_FALSE(isLearning() || isLed());
    EXPECT_EQ(game.Reasons.size(), 1u) << "The server agrees";
}

/// The button for it is already under the player's finger.
TEST(LiveUpdate, SaysThatSomethingIsSwitchedOff)
{
    ShippedServer server {{"--seasoned", "1"}};
    TouchedGame game(Engine::DataFolder(""), server);
    game.Await<HomeActivity>();
    // Notices in the first second after the start are dropped.
    game.RunFor(1);
    // Changes one branch of the rules on the server and returns once the player's progress shows
    // the feature gone. The screen stays open, so its button is still there to touch. The feature
    // {"quests": {"enabled": false}} is sent as configure {"logic": {"quests": {"enabled":
    // false}}}.
    const auto switchOff = [&](const std::string& feature, const auto& isThere) {
        server.Tell("configure {\"logic\": " + feature + "}");
        game.RunUntil([&] { return !isThere(game.Progress()); });
    };

    const Ref<const CardInstance> card = GLH::RandomFirst(game.Progress().CardsState->OwnedTowers().Values(),
        [](const auto& owned) { return owned->Definition.ConfigId.Is(TowerConfigId("bow")); });
    game.Screens().ShowCardInformationDialog(card->Definition, card->Id, {.IsUpgradingAllowed = true});
    game.AwaitDialog<CardInformationDialog>();
    const LogicConfiguration& rules = *game.Progress().GetConfig();
    Ref<WeaponConfiguration>& weapon = rules.Battle->Weapons[WeaponConfigId("bow")];
    // Edits the game's own rules in place, without the server. The cast throws if the weapon isn't
    // a WeaponHitConfiguration.
    dynamic_cast<WeaponHitConfiguration&>(*weapon).StatusEffectId = StatusEffectConfigId("poisoned");
    game.TapText("Level up");
    game.RunUntil([&] { return game.Shows("After-effect"); });
    const RarityType rarity = card->Definition.GetRarity(rules);
    rules.Progression->CardLevelUp->GetLevelUpCost(rarity, card->Definition.Level)->GoldCost = 77;
    // An edit in place announces nothing, so the event is fired by hand to make the open card
    // refresh.
    QorCore::Registry::Instance().Get<ConfigurationManager>().OnConfigurationUpdated.Fire();
    EXPECT_TRUE(game.Shows("77")) << "The card names its new price";
    switchOff(R"({"progression": {"cardLevelUp": {"enabled": false}}})",
        [](const GameProgress& progress) { return progress.UpgradingUnlocked(); });
    game.TapText("Level up");
    game.RunUntil([&] { return game.Shows("This road is still being built."); });
    game.Touch("Close");
    game.Await<HomeActivity>();

    game.Touch("Fuse");
    game.Await<FuseActivity>();
    // Cards are chosen first, so that the action would have something to fuse if fusion were still
    // on.
    game.Touch("AutoFill");
    switchOff(R"({"fusionConfiguration": {"enabled": false}})",
        [](const GameProgress& progress) { return progress.FusionUnlocked(); });
    game.Touch("Action");
    game.RunUntil([&] { return game.Shows("This road is still being built."); });

    game.Screens().StartHomeActivity();
    game.Await<HomeActivity>();
    game.Touch("Quests");
    game.Await<QuestListActivity>();
    const auto quest = game.Progress().QuestsState->GetActiveQuestStates().First();
    // The quest is captured by value, so the callback stays valid if the screen is configured
    // after this statement.
    game.Screens().StartQuestActivity([=](QuestActivity& screen) { screen.ConfigureActivity(quest); });
    game.Await<QuestActivity>();
    game.Get<QuestActivity>().StartQuestInformationActivity(0);
    game.Await<BattleInformationActivity>();
    switchOff(
        R"({"quests": {"enabled": false}})", [](const GameProgress& progress) { return progress.QuestsUnlocked(); });
    // Here the player is led back to the list instead of into a battle.
    game.Touch("Play");
    game.Await<QuestListActivity>();
    // Being turned away is ordinary play and mustn't leave anything in the log.
    EXPECT_EQ(game.Log.Take(), "");
}
