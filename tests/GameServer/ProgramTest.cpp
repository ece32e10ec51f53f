#include "GameLogic/GameProgress.h"
#include "GameLogic/Operations/RootOperations.h"
#include "Networking/Eva/Eva1DataWriter.h"
#include "TestClient.h"

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

using namespace GameServer;

namespace {

/// The server as a program of its own, which is killed in the end.
class ServerProcess {
public:
    explicit ServerProcess(const std::filesystem::path& folder)
    {
        const auto program = std::filesystem::read_symlink("/proc/self/exe").replace_filename("GameServer").string();
        const std::string players = folder / "players";
        const std::string configuration = folder / "configuration";
        const char* const arguments[] {program.c_str(), players.c_str(), configuration.c_str(), "--port", "0", nullptr};
        int output[2];
        if (pipe(output) != 0)
            throw std::runtime_error("No pipe");
        posix_spawn_file_actions_t actions;
        posix_spawn_file_actions_init(&actions);
        posix_spawn_file_actions_adddup2(&actions, output[1], STDOUT_FILENO);
        const int error
            = posix_spawn(&_id, program.c_str(), &actions, nullptr, const_cast<char* const*>(arguments), environ);
        posix_spawn_file_actions_destroy(&actions);
        close(output[1]);
        if (error != 0)
            throw std::runtime_error("The program does not start");

        FILE* const lines = fdopen(output[0], "r");
        char pin[65] {};
        const int found = fscanf(lines, "Port: %d Pin: %64s", &Port, pin);
        fclose(lines);
        if (found != 2)
            throw std::runtime_error("The program does not tell how to reach it");
        Pin = pin;
    }

    ~ServerProcess()
    {
        kill(_id, SIGKILL);
        waitpid(_id, nullptr, 0);
    }

    int Port = 0;
    std::string Pin;

private:
    pid_t _id = 0;
};

TEST(ServerProgramTest, LosesNothingWhenItIsKilled)
{
    const auto folder
        = std::filesystem::temp_directory_path() / ("server-" + BsonObjectId::GenerateRandom().ToString());
    std::filesystem::create_directory(folder);
    Eva1DataWriter configuration;
    configuration.Write(MakeConfiguration());
    std::ofstream(folder / "configuration", std::ios::binary)
        .write(reinterpret_cast<const char*>(configuration.Written().data()),
            std::streamsize(configuration.Written().size()));

    std::optional<TestClient> client;
    int gold = 0;
    for (int run = 0; run < 3; ++run) {
        const ServerProcess server(folder);
        if (!client)
            client.emplace(MakeConfiguration(), server.Pin);
        ASSERT_TRUE(client->Connect(server.Port)) << client->Error();
        const auto gift = New<DonateOperation>();
        gift->Bag = Bag(CurrencyType::Gold, 5);
        client->Apply(gift);
        ASSERT_TRUE(client->Sync().As<UpdateProgressOkResponse>());
        if (run == 0)
            gold = client->Progress->Gold();
    }
    EXPECT_EQ(client->BaseVersion, 3);
    EXPECT_EQ(client->Progress->Gold(), gold + 10);
    std::filesystem::remove_all(folder);
}

} // namespace
