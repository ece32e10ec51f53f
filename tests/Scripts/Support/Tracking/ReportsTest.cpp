/*
 * Plays one long session against a shipped server and then searches everything that was told or
 * stored for the player's personal data. A first game without a server leaves an error on the
 * device, which the second one delivers. The second then goes through a failing queue file, a
 * purchase, a new name, a chat message, a refused sign-in and a broken rule, since each could put
 * a secret into a log. At the end the server's log, the game's log and the calls of the local
 * services are joined into one text, and the device's files are added after the device id has been
 * checked.
 */
#include "Engine/Files/SecretStore.h"
#include "Engine/Host/Host.h"
#include "Engine/Services/LocalServices.h"
#include "Game/Alliance/AllianceManager.h"
#include "Game/Home/HomeActivity.h"
#include "Game/Shop/ClaimBagDialog.h"
#include "Game/Shop/OfferDialog.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Profile/ProfileState.h"
#include "Scripts/Core/TouchedGame.h"
#include "Scripts/Game/Alliance/SampleAlliance.h"
#include "Social/SocialLoginHelper.h"
#include "Support/QorLog.h"
#include "Support/Tracking/LogEventTracker.h"

#include <fstream>
#include <gmock/gmock.h>

using namespace Client;
using Support::QorLog;
using testing::ContainsRegex;
using testing::HasSubstr;

static std::string ReadFile(const std::filesystem::path& path)
{
    // A file that can't be opened gives an empty text, so polling for a log that isn't there yet
    // simply goes on.
    std::ifstream file(path, std::ios::binary);
    return std::string(std::istreambuf_iterator(file), {});
}

/// The logs that the server has received.
static std::string ReadLog(const ShippedServer& server)
{
    return ReadFile(server.Folder() / "players/events.log");
}

/// All files on the device except the account's key and the progress, which contains the player's name.
static std::string ReadDisk(const Engine::DataFolder& device)
{
    std::string all;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(device.Path())) {
        // Relative paths keep the name of the device folder out of the text; that name is itself
        // one of the secrets searched for.
        const std::filesystem::path path = entry.path().lexically_relative(device.Path());
        if (entry.is_regular_file() && *path.begin() != "keys" && path != "Progress")
            all += path.string() + ": " + ReadFile(entry.path()) + "\n";
    }
    return all;
}

TEST(Reports, ReachTheServerWithoutPersonalData)
{
    // As in the home folder of a desktop user.
    const Engine::DataFolder home {""};
    // The folder's name stands for a user name in a path. A message that quotes a full path would
    // give it away.
    const Engine::DataFolder device {home.Path() / "home-of-mira"};
    ShippedServer server {{"--seasoned", "1", "--invented", "1"}};
    {
        TouchedGame game(device, 1, "");
        // Waiting for the tracker makes sure that it is there to queue the error.
        game.RunUntil([&] { return game.World.Scenes().Find<LogEventTracker>(); });
        QorLog::Error("Test without a server, and before the end");
        game.Log.Take();
    }

    TouchedGame game(device, server);
    auto& local = game.World.Part<Engine::LocalServices>();
    // Both values are searched for at the end, so they have to be distinctive.
    local.Account = {"sign-in-of-mira", "Mira at the games"};
    game.Await<HomeActivity>();
    EXPECT_THAT(ReadLog(server), HasSubstr("Test without a server"));

    // As when the disk is full.
    device.Delete("logEventQueue");
    device.MakeFolder("logEventQueue");
    QorLog::Error("Test that can't be stored");
    LogEventTracker::Flush();
    game.RunUntil([&] { return ReadLog(server).find("Test that can't be stored") != std::string::npos; });
    EXPECT_THAT(game.Log.Take(), HasSubstr("SOME ENTRIES WILL BE MISSING!!!"));
    // The log writes a line break as an escape, whose backslash is matched by the dot before
    // "x0A". The last part finds this test's own function in the first frame of the stack.
    EXPECT_THAT(ReadLog(server), ContainsRegex("be stored.x0AStackTrace:.x0A  at [^ ]*ReachTheServer"))
        << "An error comes with the stack of its caller";
    device.DeleteFolder("logEventQueue");

    // The player has a name, buys, chats, and signs in again, which fails; then a rule does.
    constexpr const char* Name = "Mirabelle";
    constexpr const char* Transaction = "transaction-of-mira";
    game.AwaitDialog<OfferDialog>();
    game.TapBeside();
    // Fires the store's event directly, as if a purchase had been completed, so that the
    // transaction's id passes through the game.
    game.World.Part<Engine::Services>().Store->Completed.Fire({"lark_gems_pouch", Transaction});
    game.AwaitDialog<ClaimBagDialog>();
    game.TapText("Claim");
    game.Player().UpdateProfileName(Name);
    auto& alliances = game.Get<AllianceManager>();
    alliances.CreateAlliance(*SampleAlliance::Own(), nullptr, nullptr);
    game.RunUntil([&] { return alliances.AllianceJoined(); });
    alliances.SendAllianceChatMessage("The soup is ready");
    game.RunUntil([&] { return !alliances.AllianceChatHistory().Messages().IsEmpty(); });
    server.Tell("reject SocialLoginRequest");
    game.Get<SocialLoginHelper>().SignIn();
    game.RunUntil([&] { return game.Shows("Sign-in failed"); });
    Engine::Log::Exception(std::make_exception_ptr(Support::GameLogicException("A rule")));
    game.World.TakeErrors();
    game.RunUntil([&] { return game.Shows("A stone in the way"); });
    game.TapText("OK");
    game.Await<HomeActivity>();
    game.World.Part<Engine::Host>().SetPaused(true);

    std::string told = ReadLog(server) + game.Log.Take();
    // The store knows its own transactions.
    for (const std::string& call : local.Calls)
        told += call.starts_with("store.") ? "" : call + "\n";
    // The start is to be reported exactly once. In the match, "client_startup" takes the
    // characters 16 to 29, so searching on from 40 skips it and finds only a second report.
    const size_t startUp = told.find("analytics.event client_startup duration_seconds=");
    EXPECT_NE(startUp, std::string::npos);
    EXPECT_EQ(told.find("client_startup", startUp + 40), std::string::npos);

    // The secret store holds the device id and the token, separated by white space.
    std::istringstream account(*game.World.Part<Engine::SecretStore>().Read());
    std::string deviceId, token;
    account >> deviceId >> token;
    // The id must not be logged.
    EXPECT_EQ(told.find(deviceId), std::string::npos);
    // The files are added only now because the device id is barred from the logs alone, while the
    // secrets below may not be on the disk either.
    told += ReadDisk(device);
    for (const std::string& secret : {token, std::string(Name), std::string(Transaction), local.Account.Id,
             local.Account.Name, std::string("local-code"), std::string("home-of-mira")}) {
        // An empty text is found at position 0 of any other, so the search would say nothing about
        // a leak.
        ASSERT_FALSE(secret.empty());
        EXPECT_EQ(told.find(secret), std::string::npos) << secret;
    }
}
