#include "GameServer/ChildProgram.h"
#include "SanitizerOptions.h"
#include "Scripts/Core/StartedGame.h"
#include "WalkingGame.h"

#include <csignal>
#include <gmock/gmock.h>
#include <iostream>
#include <thread>
#include <unistd.h>

// The program of the walks. With "--play" it is the game, otherwise it runs the tests, each of which starts it again as
// the game.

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

/// How often each of two players has called Meet.
using Meetings = std::array<std::atomic<int>, 2>;

/// Plays walks and carries out their requests to the outside world.
class PlayedDevice {
public:
    explicit PlayedDevice(ShippedServer& server) : _server(server) { }
    /// For one of two players.
    PlayedDevice(ShippedServer& server, Meetings& meetings, size_t player)
        : _server(server), _ownMeetings(&meetings[player]), _otherMeetings(&meetings[1 - player])
    {
    }
    ~PlayedDevice()
    {
        // Otherwise the other player would wait for ever.
        if (_ownMeetings)
            *_ownMeetings = INT_MAX;
    }

    /// Returns the failure, or an empty text.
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
            std::optional<std::string> answer = "ok";
            try {
                if (!isDone)
                    answer = Obey(wish);
            } catch (const std::exception& exception) {
                answer = exception.what();
            }
            if (!answer) {
                story += line;
                continue;
            }
            fprintf(game.Input(), "%s\n", answer->c_str());
            fflush(game.Input());
        }
        const int status = game.Wait();
        if (isDone && (status == 0 || (WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL)))
            return "";
        return story + "The game ended with "
            + (WIFSIGNALED(status) ? strsignal(WTERMSIG(status)) : "exit code " + std::to_string(WEXITSTATUS(status)));
    }

private:
    /// Carries out a request of the walk and returns the answer; none when the line is no request.
    std::optional<std::string> Obey(const std::string& wish)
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
        else if (wish.starts_with("meet "))
            return Meet(std::stoi(wish.substr(5)));
        else
            return std::nullopt;
        return "ok";
    }
    std::string Meet(int number)
    {
        *_ownMeetings = number;
        return *_otherMeetings < number ? "wait" : "ok";
    }

    const Engine::DataFolder _device {""};
    ShippedServer& _server;
    std::atomic<int>* _ownMeetings = nullptr;
    std::atomic<int>* _otherMeetings = nullptr;
};

/// The folder for pictures, which are taken on all kinds of screens.
const char* PictureFolder()
{
    const char* const pictures = getenv("PICTURES");
    return pictures && *pictures ? pictures : nullptr;
}

/// Plays walks one after another. Returns the failure, or an empty text.
std::string PlayAll(PlayedDevice& device, const std::vector<std::string>& names, const ScreenShape& shape)
{
    for (const std::string& name : names) {
        std::filesystem::path folder;
        if (PictureFolder()) {
            folder = std::filesystem::path(PictureFolder()) / name / shape.Name;
            std::filesystem::remove_all(folder);
            std::filesystem::create_directories(folder);
            std::cout << "Pictures: " + folder.string() + "\n";
        }
        const std::string failure = device.Play(name, shape, folder);
        if (!failure.empty())
            return name + " on a " + shape.Name + ": " + failure;
    }
    return "";
}

/// Plays several at the same time, and fails the test when one of them fails.
void PlayBeside(size_t count, std::source_location where, const std::function<std::string(size_t number)>& play)
{
    std::vector<std::jthread> devices;
    for (size_t i = 0; i < count; ++i) {
        devices.emplace_back([&, i] {
            std::string failure;
            try {
                failure = play(i);
            } catch (const std::exception& exception) {
                failure = exception.what();
            }
            if (!failure.empty())
                ADD_FAILURE_AT(where.file_name(), int(where.line())) << failure;
        });
    }
}

} // namespace

void PlayWalks(const std::vector<std::string>& names, const GameServer::ServerProcess::Options& serverOptions,
    std::source_location where)
{
    PlayBeside(PictureFolder() ? std::size(Shapes) : 1, where, [&](size_t shape) {
        ShippedServer server(serverOptions);
        PlayedDevice device(server);
        return PlayAll(device, names, Shapes[shape]);
    });
}

void PlayTogether(const std::string& first, const std::string& second,
    const GameServer::ServerProcess::Options& serverOptions, std::source_location where)
{
    ShippedServer server(serverOptions);
    Meetings meetings {};
    PlayBeside(2, where, [&](size_t player) {
        PlayedDevice device(server, meetings, player);
        return PlayAll(device, {player == 0 ? first : second}, Shapes[player]);
    });
}

TEST(Walks, SayWhyTheyFail)
{
    ShippedServer server({"--seasoned", "1"});
    const std::string story = PlayedDevice(server).Play("Start.LeadsSeasonedPlayersHome", Shapes[0], "/no/such/folder");
    EXPECT_NE(story.find("The picture cannot be saved"), std::string::npos) << story;
    EXPECT_TRUE(story.ends_with("The game ended with exit code 1")) << story;
}

static int PlayOne(const std::vector<std::string>& arguments)
{
    constexpr unsigned LongestWalk = 1200;
    // A walk that hangs reports where.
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
    // Failed expectations were printed already.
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
