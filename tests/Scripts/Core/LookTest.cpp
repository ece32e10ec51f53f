/*
 * Starts the game against a server, accepts the terms of service and saves pictures of the first
 * battle for a person to look at. It expects nothing by itself: a standard exception is printed
 * and pictured as "failed" instead of failing the test.
 */
#include "Core/ReconnectActivity.h"
#include "Core/TermsOfServiceDialog.h"
#include "Game/Battle/BattleActivity.h"
#include "StartedGame.h"

using namespace Client;

TEST(Look, Battle)
{
    const ShippedServer server;
    const Engine::DataFolder device("");
    const char* size = getenv("LOOK_SIZE");
    Engine::Vector2 pixels {1080, 2160};
    // A value such as 720x1280 replaces the default size.
    if (size)
        sscanf(size, "%fx%f", &pixels.X, &pixels.Y);
    StartedGame game(device, server, pixels);
    Support::QorLog::AddHandler([](const Support::QorLogEntry& entry) {
        if (entry.Exception)
            std::cout << "LOG " << Support::FailureText(entry.Exception) << std::endl;
    });
    game.Patience = std::chrono::seconds(5);
    const auto shot = [&](const std::string& name) { game.SavePicture("/tmp/look-" + name + ".png"); };
    try {
        game.RunUntil([&] {
            auto* const screens = game.World.Scenes().Find<ActivityManager>();
            return screens && screens->IsDialogActive<TermsOfServiceDialog>();
        });
        game.RunFor(1);
        game.Tap("Accept");
        game.RunUntil([&] { return game.IsOnTop<BattleActivity>(); });
        for (int i = 0; i < 12; ++i) {
            // The end is computed once, when the lambda is made. The first three pictures are 0.7
            // seconds apart, the other nine 3 seconds.
            game.RunUntil([end = game.World.Clock().UnscaledTime() + (i < 3 ? 0.7 : 3), &game] { return game.World.Clock().UnscaledTime() > end; }, 0.05);
            shot("battle" + std::to_string(i));
        }
    } catch (const std::exception& failure) {
        std::cout << failure.what() << std::endl;
        shot("failed");
    }
    std::cout << game.Log.Take() << std::endl << game.World.TakeErrors();
}
