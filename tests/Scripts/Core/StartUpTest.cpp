/*
 * Starts the game for a new player and expects just one loaded scene once the terms are open.
 */
#include "Core/ReconnectActivity.h"
#include "Core/TermsOfServiceDialog.h"
#include "StartedGame.h"

using namespace Client;

TEST(StartUp, LeadsANewPlayerToTheTerms)
{
    const ShippedServer server;
    const Engine::DataFolder device("");
    StartedGame game(device, server);
    game.RunUntil([&] {
        // Null until a scene with the manager is loaded.
        auto* const screens = game.World.Scenes().Find<ActivityManager>();
        return screens && screens->IsDialogActive<TermsOfServiceDialog>();
    });
    EXPECT_EQ(game.World.Scenes().LoadedCount(), 1) << "The first picture is gone";
}
