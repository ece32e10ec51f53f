#include "GameLogic/GameProgress.h"
#include "GameLogic/Operations/PendingOperation.h"
#include "GameLogic/Operations/RootOperations.h"
#include "ServerProcess.h"
#include "TestClient.h"

#include <gmock/gmock.h>

using namespace GameServer;

TEST(ServerProgramTest, LosesNothingWhenItIsKilled)
{
    ServerProcess server(*MakeConfiguration(), {"--makers", "1"});
    TestClient client(MakeConfiguration(), server.Pin());
    int gold = 0;
    for (int run = 0; run < 3; ++run) {
        ASSERT_TRUE(client.Connect(server.Port())) << client.Error();
        const auto gift = New<DonateOperation>();
        gift->Bag = Bag(CurrencyType::Gold, 5);
        client.Apply(gift);
        ASSERT_TRUE(client.Sync().As<UpdateProgressOkResponse>());
        if (run == 0)
            gold = client.Progress->Gold();
        server.Kill();
        server.Start();
    }
    EXPECT_EQ(client.BaseVersion, 3);
    EXPECT_EQ(client.Progress->Gold(), gold + 10);
}

TEST(ServerProgramTest, CanBeSteeredWhileItRuns)
{
    ServerProcess server(*MakeConfiguration(), {"--slow", "1"});
    TestClient client(MakeConfiguration(), server.Pin());
    ASSERT_TRUE(client.Connect(server.Port()).As<RegistrationResponse>()) << client.Error();
    server.Push({New<ShowPopupPendingOperation>("", "popup")});
    EXPECT_EQ(client.Wait().As<PendingOperationsNotification>()->Operations.Count(), 1);
    server.Send(ErrorResponse("server.error"));
    EXPECT_EQ(client.Wait().As<ErrorResponse>()->Code, "server.error");
    EXPECT_THROW(server.Tell("dance"), std::runtime_error);

    const Ref<ClientConfigAndId> news = MakeConfiguration();
    news->LanguageOverridesConfigId = 9;
    server.Configure(*news);
    EXPECT_EQ(client.Wait().As<ConfigChangedNotification>()->Config.LanguageOverridesConfigId, 9);

    server.Link.Cut();
    EXPECT_FALSE(client.Ask(PingRequest()));
    server.Link.Mend();
    EXPECT_TRUE(client.Connect(server.Port()).As<ConfigChangedNotification>()) << "The client doesn't have it yet";
}

TEST(ServerProgramTest, SaysWhatIsWrongWithItsArguments)
{
    const ServerProcess server(*MakeConfiguration());
    const std::string taken = std::to_string(server.Port());
    const std::string folder = server.Folder() / "other";
    const std::string complete = folder + " " + (server.Folder() / "configuration").string();
    const std::string program = std::filesystem::read_symlink("/proc/self/exe").replace_filename("GameServer");
    for (const auto& [arguments, complaint] : std::initializer_list<std::pair<std::string, std::string>> {
             {"", "The game server for players on this machine."},
             {folder + " /no/file", "Cannot read /no/file"},
             {folder + " /dev/null", "Cannot read /dev/null"},
             {complete + " --port " + taken, "port " + taken + ": Address already in use"},
             {complete + " --port 65536", "Not a port: 65536"},
             {complete + " --port 84a", "Not a port: 84a"},
             {complete + " --port 0 --slow -1", "Expected one number, 0 or more"},
             {complete + " --port 0 --fast 1", "There is no command \"fast\""},
         }) {
        FILE* const output = popen(("\"" + program + "\" " + arguments + " 2>&1").c_str(), "r");
        std::string text(4096, ' ');
        text.resize(fread(text.data(), 1, text.size(), output));
        EXPECT_NE(pclose(output), 0) << arguments;
        EXPECT_THAT(text, testing::HasSubstr(complaint)) << arguments;
    }
}
