/*
 * Checks how the conductor ends or restarts a game at the server's wish. One test lets a scripted
 * server ban the player twice before it welcomes him, the other asks for an exit and then pauses
 * the host. Both depend on what outlives a single run, so the order of their steps matters.
 */
#include "Core/Conductor.h"

#include "Core/UserSettings.h"
#include "Engine/Host/Host.h"
#include "RunningGame.h"
#include "Scripts/Networking/ScriptedSession.h"

using namespace Client;
using namespace Support;
using namespace Networking;

TEST(Conductor, KeepsABanUntilTheServerWasAskedAgain)
{
    const auto ban = [](TlsStream& stream) {
        ScriptedSession session(stream);
        session.Read();
        PlayerBannedResponse response;
        response.PlayerId = BsonObjectId("player");
        response.AllowReadMails = true;
        response.ServerTime = ScriptedSession::ServerTime;
        // The ban lasts an hour by the server's clock, far longer than the test plays.
        response.ExpiresAt = response.ServerTime + 3600;
        session.Send(response);
    };
    const auto welcome = [](TlsStream& stream) {
        ScriptedSession(stream).Welcome();
        ScriptedServer::Drain(stream);
    };
    // The scripts answer one connection after the other, so it takes two restarts to reach the
    // welcome.
    const ScriptedServer server({ban, ban, welcome});
    const KnownDevice device;
    RunningGame game(device, server.Port(), ScriptedServer::Certificate().Pin(), AllManagers);
    game.Connector->OnAppIniCompleted();
    int losses = 0;
    game.Connector->OnMainServiceConnectionChanged.Subscribe([&](bool isConnected) { losses += !isConnected; });
    for (int i = 1; i <= 2; ++i) {
        game.RunUntil([&] { return losses == i; });
        EXPECT_TRUE(Conductor::IsPlayerBanned());
        // Neither the lost connection nor failed requests replace the dialog.
        Conductor::ErrorOccurred("network.offline");
        for (int frame = 0; frame < 20; ++frame)
            game.World.Frame(1);
        // Twenty seconds have passed without another loss: the connector did not ask again by
        // itself.
        EXPECT_EQ(losses, i);
        EXPECT_TRUE(Conductor::HasBan());
        // The restart leads to the next script. The ban is lifted only by the welcome.
        game.Get<Conductor>().DoRestartApp(true);
    }
    game.RunUntil([&] { return game.Connector->MainServiceConnected(); });
    EXPECT_FALSE(Conductor::IsPlayerBanned());
}

TEST(Conductor, EndsTheGameAtTheNextPauseWhenTheServerWantsIt)
{
    const KnownDevice device;
    // Each call starts a new game on the same device, which is how one run can know of the exit
    // before it.
    const auto isOver = [&](bool ignoreRateLimit) {
        RunningGame game(device, 1, "", AllManagers);
        Conductor::ForceQuitOnNextSafePause("Test", ignoreRateLimit);
        game.World.Frame();
        auto& host = game.World.Part<Engine::Host>();
        // The request alone ends nothing. The pause does.
        EXPECT_FALSE(host.ExitCode() || Conductor::Quitting());
        host.SetPaused(true);
        EXPECT_EQ(host.ExitCode().has_value(), Conductor::Quitting());
        return Conductor::Quitting();
    };
    EXPECT_TRUE(isOver(true));
    EXPECT_FALSE(isOver(false)) << "It was ended less than three days ago";
    EXPECT_TRUE(isOver(true));
}
