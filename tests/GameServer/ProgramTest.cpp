#include "GameLogic/GameProgress.h"
#include "GameLogic/Operations/RootOperations.h"
#include "ServerProcess.h"
#include "TestClient.h"

#include <gmock/gmock.h>

using namespace GameServer;

TEST(ServerProgramTest, LosesNothingWhenItIsKilled)
{
    ServerProcess server(*MakeConfiguration());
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

TEST(ServerProgramTest, SaysWhatIsWrongWithItsArguments)
{
    const ServerProcess server(*MakeConfiguration());
    const std::string taken = std::to_string(server.Port());
    const std::string program = std::filesystem::read_symlink("/proc/self/exe").replace_filename("GameServer");
    const std::string configuration = server.Folder() / "configuration";
    for (const auto& [arguments, complaint] : std::initializer_list<std::pair<std::string, std::string>> {
             {"", "The game server for players on this machine."},
             {"/tmp /no/file", "Cannot read /no/file"},
             {"/tmp /dev/null", "Cannot read /dev/null"},
             {server.Folder().string() + " " + configuration + " --port " + taken,
                 "port " + taken + ": Address already in use"},
             {"/tmp /dev/null --port 65536", "FOLDER CONFIGURATION"},
             {"/tmp /dev/null --port 84a", "FOLDER CONFIGURATION"},
             {"/tmp /dev/null --slow -1", "FOLDER CONFIGURATION"},
         }) {
        FILE* const output = popen((program + " " + arguments + " 2>&1").c_str(), "r");
        char text[4096] {};
        fread(text, 1, sizeof text - 1, output);
        EXPECT_NE(pclose(output), 0) << arguments;
        EXPECT_THAT(text, testing::HasSubstr(complaint)) << arguments;
    }
}
