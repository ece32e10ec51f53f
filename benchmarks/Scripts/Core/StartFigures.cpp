#include "Figures.h"
#include "Scripts/Core/StartedGame.h"

using namespace Client;

/// From the start of the game's process until it says that word. The player is known after the first start.
static double MillisecondsUntil(const std::string& word)
{
    using Clock = std::chrono::steady_clock;
    constexpr int Starts = 7;
    setenv("SDL_VIDEODRIVER", "offscreen", true);
    const ShippedServer server({"--seasoned", "1"});
    const Engine::DataFolder device("");
    double best = INFINITY;
    for (int i = 0; i < Starts; ++i) {
        const auto start = Clock::now();
        GameServer::ChildProgram game("TimedStart", {std::to_string(server.Port()), server.Pin(), device.Path()});
        char line[100];
        while (fgets(line, sizeof line, game.Output())) {
            if (line == word + "\n")
                best = std::min(best, std::chrono::duration<double, std::milli>(Clock::now() - start).count());
        }
        game.Wait();
    }
    return best;
}

static const AddFigure pictureFigure("start.first-picture-ms", "ms", [] { return MillisecondsUntil("picture"); });
static const AddFigure homeFigure("start.home-ms", "ms", [] { return MillisecondsUntil("home"); });
