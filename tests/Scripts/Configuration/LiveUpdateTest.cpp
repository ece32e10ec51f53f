#include "Configuration/ConfigurationManager.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameServer/ServerProcess.h"
#include "GameServer/TestClient.h"
#include "QorCore/Components/Registry.h"
#include "QorCore/Language/Language.h"
#include "Scripts/Core/RunningGame.h"

using namespace Client;
using QorCore::Language;

/// The server's file changes while somebody plays.
TEST(LiveUpdate, ComesAsAWhole)
{
    GameServer::ServerProcess server(*GameServer::MakeConfiguration());
    const Engine::DataFolder data("");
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
    server.Configure(*news);
    game.RunUntil([&] { return manager.HasPendingConfig(); });
    EXPECT_FALSE(manager.CanApplyPendingConfigUpdate());
    game.RunUntil([&] { return !game.Connector->MainServiceConnected(); });
    server.Link.CutAfter(INT32_MAX, GameServer::CuttingRelay::ToClient);
    game.RunUntil([&] { return !manager.HasPendingConfig(); });
    EXPECT_EQ(manager.ActiveConfigAndId()->ConfigId(), id);
    EXPECT_EQ(Language::GetText("shop.title"), "Shop");

    // The next login brings the whole.
    game.RunUntil([&] { return manager.CanApplyPendingConfigUpdate(); });
    EXPECT_EQ(manager.LogicConfiguration(), rules);
    manager.ActivatePendingConfig();
    EXPECT_EQ(manager.ActiveConfigAndId()->ConfigId(), news->ConfigId());
    EXPECT_EQ(manager.LogicConfiguration()->MailExpirationTime, 77);
    EXPECT_EQ(Language::GetText("shop.title"), "Market");
}
