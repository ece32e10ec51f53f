/*
 * Starts one game after another on the same device, ends each in its own way and asks it whether
 * the session before it crashed. An expectation thus judges how the previous call ended its game,
 * not its own.
 */
#include "Core/Logging/CrashDetection.h"

#include "Engine/Host/Host.h"
#include "Scripts/Core/RunningGame.h"

using namespace Client;

TEST(CrashDetection, TellsACrashFromAnEnd)
{
    const KnownDevice device;
    const auto hasCrashed = [&](const std::function<void(Engine::Host&)>& end) {
        RunningGame game(device, 1, "", "ServerConnector CrashDetection OnboardingTracker LogEventTracker");
        end(game.World.Part<Engine::Host>());
        return game.Get<CrashDetection>().CrashedLastSession();
    };
    const auto kill = [](Engine::Host&) {};
    const auto close = [](Engine::Host& host) { host.Close(); };
    EXPECT_FALSE(hasCrashed(kill));
    // True, because the game before was killed; its own close shows in the next answer, which is
    // false.
    EXPECT_TRUE(hasCrashed(close));
    EXPECT_FALSE(hasCrashed([](Engine::Host& host) {
        host.SetFocus(false);
        host.SetFocus(true);
    }));
    EXPECT_TRUE(hasCrashed([](Engine::Host& host) { host.SetFocus(false); }));
    EXPECT_FALSE(hasCrashed(kill));

    device.Write("pauseSuccessful", "75False");
    EXPECT_FALSE(hasCrashed(close)) << "Another build";
    device.Delete("pauseSuccessful");
    device.MakeFolder("pauseSuccessful");
    EXPECT_FALSE(hasCrashed(close)) << "It can neither be read nor written";
}
