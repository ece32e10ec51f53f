#include "Figures.h"
#include "Scripts/Core/StartedGame.h"

using namespace Client;

/// Starts the game several times and returns the lowest result of the function, which gets the rest of a printed line
/// that begins with the word, and the milliseconds since the start. From the second start on the player has an account.
static double Lowest(std::string_view word, const std::function<double(const char* rest, double milliseconds)>& measure)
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
            const std::chrono::duration<double, std::milli> time = Clock::now() - start;
            if (std::string_view(line).starts_with(word))
                best = std::min(best, measure(line + word.size(), time.count()));
        }
        game.Wait();
    }
    return best;
}

static double MillisecondsUntil(std::string_view word)
{
    return Lowest(word, [](const char*, double milliseconds) { return milliseconds; });
}

static const AddFigure pictureFigure("start.first-picture-ms", "ms", [] { return MillisecondsUntil("picture"); });
static const AddFigure homeFigure("start.home-ms", "ms", [] { return MillisecondsUntil("home"); });
static const AddFigure textureFigure("start.textures-mb", "MB",
    [] { return Lowest("textures", [](const char* size, double) { return atof(size) / 1e6; }); });
