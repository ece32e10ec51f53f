#include "Engine/Files/SecretStore.h"
#include "Engine/Services/LocalServices.h"
#include "Game/Home/HomeActivity.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Profile/ProfileState.h"
#include "Scripts/Core/TouchedGame.h"
#include "Support/QorLog.h"
#include "Support/Tracking/LogEventTracker.h"

#include <fstream>
#include <gmock/gmock.h>

using namespace Client;
using Support::QorLog;
using testing::HasSubstr;
using testing::Not;

/// What the server wrote down of the games.
static std::string ReadLog(const ShippedServer& server)
{
    std::ifstream log(server.Folder() / "players/events.log");
    return std::string(std::istreambuf_iterator(log), {});
}

TEST(Reports, ReachTheMakersAndDoNotSayWhoPlayed)
{
    const Engine::DataFolder device {""};
    const ShippedServer server {{"--seasoned", "1"}};
    {
        TouchedGame game(device, 1, "");
        game.RunUntil([&] { return game.World.Scenes().Find<LogEventTracker>(); });
        QorLog::Error("Test without a server, and before the end");
        game.Log.Take();
    }

    TouchedGame game(device, server);
    auto& local = game.World.Part<Engine::LocalServices>();
    game.Await<HomeActivity>();
    EXPECT_THAT(ReadLog(server), HasSubstr("Test without a server"));

    // As when the disk is full.
    device.Delete("logEventQueue");
    device.MakeFolder("logEventQueue");
    QorLog::Error("Test that can't be stored");
    LogEventTracker::Flush();
    game.RunUntil([&] { return ReadLog(server).find("Test that can't be stored") != std::string::npos; });
    EXPECT_THAT(game.Log.Take(), HasSubstr("SOME ENTRIES WILL BE MISSING!!!"));

    std::string told = ReadLog(server);
    for (const std::string& call : local.Calls)
        told += call + "\n";
    const size_t startUp = told.find("analytics.event client_startup duration_seconds=");
    EXPECT_NE(startUp, std::string::npos);
    EXPECT_EQ(told.find("client_startup", startUp + 40), std::string::npos);

    std::istringstream account(*game.World.Part<Engine::SecretStore>().Read());
    std::string deviceId, token;
    account >> deviceId >> token;
    for (const std::string& secret : {deviceId, token, game.Progress().ProfileState->Name.Unwrap()}) {
        ASSERT_FALSE(secret.empty());
        EXPECT_THAT(told, Not(HasSubstr(secret)));
    }
}
