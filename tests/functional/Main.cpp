#include "GameServer/ChildProgram.h"
#include "Scripts/Core/StartedGame.h"
#include "WalkingGame.h"

#include <csignal>
#include <gmock/gmock.h>
#include <iostream>
#include <thread>
#include <unistd.h>

// The program of the walks. Called with "--play" it is the game, else it runs the tests, each of which starts it again.

/// Known to the sanitizers; absent in builds without them.
extern "C" void __sanitizer_print_stack_trace() __attribute__((weak));

namespace Client {

namespace {

/// Kinds of screens that players have.
struct ScreenShape {
    std::string Name;
    Engine::Vector2 Size;
    /// Above and below the safe area.
    Engine::Vector2 Margins;
};

const ScreenShape Shapes[] = {
    {"long phone", {1080, 2340}, {110, 60}},
    {"phone", {1080, 1920}, {}},
    {"tablet", {1536, 2048}, {}},
};

/// Plays them and obeys what they ask of the world outside.
class PlayedDevice {
public:
    explicit PlayedDevice(GameServer::ServerProcess::Options serverOptions) : _server(std::move(serverOptions)) { }

    /// Nothing for a success, else what went wrong.
    std::string Play(const std::string& walk, const ScreenShape& shape, const std::string& pictures)
    {
        WalkOptions options;
        options.Name = walk;
        options.DataFolder = _device.Path();
        options.ServerPort = _server.Port();
        options.ServerPin = _server.Pin();
        options.ScreenSize = shape.Size;
        options.Margins = shape.Margins;
        options.PictureFolder = pictures;
        std::vector<std::string> arguments = options.ToArguments();
        arguments.insert(arguments.begin(), "--play");
        GameServer::ChildProgram game("FunctionalTests", std::move(arguments));
        bool isDone = false;
        std::string story;
        char line[4096];
        while (fgets(line, sizeof line, game.Output())) {
            const std::string wish(line, strlen(line) - 1);
            isDone = isDone || wish == "done";
            std::string answer = "ok";
            try {
                if (!isDone && !Obey(wish)) {
                    story += line;
                    continue;
                }
            } catch (const std::exception& exception) {
                answer = exception.what();
            }
            fprintf(game.Input(), "%s\n", answer.c_str());
            fflush(game.Input());
        }
        const int status = game.Wait();
        if (isDone && (status == 0 || (WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL)))
            return "";
        return story + "The game ended with "
            + (WIFSIGNALED(status) ? strsignal(WTERMSIG(status)) : "exit code " + std::to_string(WEXITSTATUS(status)));
    }

private:
    /// False when it is no wish.
    bool Obey(const std::string& wish)
    {
        if (wish.starts_with("server "))
            _server.Tell(wish.substr(7));
        else if (wish == "kill")
            _server.Kill();
        else if (wish == "start")
            _server.Start();
        else if (wish == "cut")
            _server.Link.Cut();
        else if (wish == "mend")
            _server.Link.Mend();
        else
            return false;
        return true;
    }

    const Engine::DataFolder _device {""};
    ShippedServer _server;
};

} // namespace

void PlayWalks(const std::vector<std::string>& names, const GameServer::ServerProcess::Options& serverOptions,
    std::source_location where)
{
    const auto fail
        = [&](const std::string& failure) { ADD_FAILURE_AT(where.file_name(), int(where.line())) << failure; };
    // Whoever wants pictures wants them of all kinds of screens.
    const char* pictures = getenv("PICTURES");
    if (pictures && !*pictures)
        pictures = nullptr;
    std::vector<std::jthread> devices;
    for (const ScreenShape& shape : std::span(Shapes, pictures ? std::size(Shapes) : 1)) {
        devices.emplace_back([&, pictures] {
            try {
                PlayedDevice device(serverOptions);
                for (const std::string& name : names) {
                    std::filesystem::path folder;
                    if (pictures) {
                        folder = std::filesystem::path(pictures) / name / shape.Name;
                        std::filesystem::remove_all(folder);
                        std::filesystem::create_directories(folder);
                    }
                    const std::string failure = device.Play(name, shape, folder);
                    if (!failure.empty())
                        return fail(name + " on a " + shape.Name + ": " + failure);
                }
            } catch (const std::exception& exception) {
                fail(exception.what());
            }
        });
    }
    devices.clear();
    for (const std::string& name : names) {
        if (pictures)
            std::cout << "Pictures: " << (std::filesystem::path(pictures) / name).string() << std::endl;
    }
}

TEST(Walks, SayWhyTheyFail)
{
    const std::string story
        = PlayedDevice({"--seasoned", "1"}).Play("Start.LeadsSeasonedPlayersHome", Shapes[0], "/no/such/folder");
    EXPECT_NE(story.find("The picture cannot be saved"), std::string::npos) << story;
    EXPECT_TRUE(story.ends_with("The game ended with exit code 1")) << story;
}

static int PlayOne(const std::vector<std::string>& arguments)
{
    constexpr unsigned LongestWalk = 1200;
    // One that hangs says where.
    std::signal(SIGALRM, [](int signal) {
        if (__sanitizer_print_stack_trace)
            __sanitizer_print_stack_trace();
        std::signal(signal, SIG_DFL);
        std::raise(signal);
    });
    alarm(LongestWalk);
    std::string failure;
    try {
        WalkingGame game {WalkOptions(arguments)};
        failure = game.Play();
    } catch (const std::exception& exception) {
        failure = exception.what();
    }
    // Expectations have told the rest.
    if (!failure.empty() || testing::UnitTest::GetInstance()->Failed()) {
        std::cout << failure << std::endl;
        return 1;
    }
    std::cout << "done" << std::endl;
    return 0;
}

} // namespace Client

int main(int count, char** arguments)
{
    if (count > 1 && std::string(arguments[1]) == "--play")
        return Client::PlayOne({arguments + 2, arguments + count});
    testing::InitGoogleMock(&count, arguments);
    return RUN_ALL_TESTS();
}
