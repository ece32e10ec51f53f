/*
 * Starts the whole game against a local server and follows it until the first screen is open. The
 * first test takes a new player past the terms, the second through a start that has to begin
 * again. The third lets a device play once, then starts it with one fault after another, waits for
 * the message if one is expected, ends the fault and checks that the same account gets in. Its
 * cases share one server and one device, so each must leave both usable for the next.
 */
#include "Core/Connection/ServerConnector.h"
#include "Engine/Files/BadDisks.h"
#include "Engine/Files/PreferenceStore.h"
#include "Engine/Host/Host.h"
#include "Game/Battle/BattleActivity.h"
#include "Game/Battle/BattleController.h"
#include "Game/Legal/TermsOfServiceDialog.h"
#include "GameLogic/Battle/Simulation/BattleSimulation.h"
#include "GameLogic/Operations/PendingOperation.h"
#include "Scripts/Core/StartedGame.h"

using namespace Client;
using Engine::DataFolder;

namespace {

// The data folder of a game that has already reached its first screen, with the account it got
// there. That game is gone when the constructor returns, so the folder is free for the next one.
class PlayedDevice : public DataFolder {
public:
    explicit PlayedDevice(const ShippedServer& server) : DataFolder("")
    {
        StartedGame game(*this, server);
        game.RunUntil([&] { return game.IsPlaying(); });
        Account = game.Get<ServerConnector>().DeviceId();
        // The destructor of StartedGame kills the game, so a regular end has to be asked for
        // first.
        game.World.Part<Engine::Host>().Close();
    }

    std::string Account;
};

/// A fault that lasts until this is destroyed.
using Trouble = std::shared_ptr<void>;

// The pointer is null, but a shared_ptr made with a deleter still calls it when the last copy
// goes. A default Trouble() has no deleter and ends nothing.
Trouble EndedBy(std::function<void()> end)
{
    return {nullptr, [end = std::move(end)](void*) { end(); }};
}

/// The button that the player taps, or another action.
const std::string Nothing;
// This and the next one are marks, compared before an answer is taken for the text of a button.
const std::string BesideIt = "beside";
const std::string NewStart = "new start";

struct BadStart {
    std::string Name;
    std::function<Trouble()> Begin;
    /// The expected text, if any, and the player's action once the fault has ended.
    std::string Title = Nothing;
    std::string Answer = Nothing;
};

} // namespace

TEST(StartUp, LeadsANewPlayerOverTheTermsIntoTheGame)
{
    ShippedServer server;
    const DataFolder device("");
    StartedGame game(device, server);
    // Popups of the server wait until the start is over, or they would be closed with this screen.
    game.RunUntil([&] { return game.Shows("Accept"); });
    server.Push({Support::New<GameLogic::ShowPopupPendingOperation>("", "welcome")});
    // Neither this tap nor the pushed popup may take the terms away during the next three seconds.
    game.TapBeside();
    game.RunFor(3);
    EXPECT_TRUE(game.Screens().IsDialogActive<TermsOfServiceDialog>());
    game.TapText("Accept");
    game.RunUntil([&] { return game.IsPlaying(); });
}

TEST(StartUp, BeginsAnewWhenTheFirstBattleOpensForAnOldProgress)
{
    ShippedServer server;
    const DataFolder device("");
    StartedGame game(device, server);
    game.RunUntil([&] { return game.Shows("Accept"); });
    game.TapText("Accept");
    game.RunUntil([&] { return game.World.Scenes().Find<BattleActivity>(); });
    // The battle's screen exists, but the start isn't over yet. The progress has to be confused
    // within this gap.
    ASSERT_FALSE(game.IsPlaying());
    game.Get<GameProgressManager>().Confuse();
    // Waits for the first start to end, for the game to fall back into a new one, and for that to
    // end too. A single wait would already be content with the first.
    game.RunUntil([&] { return game.IsPlaying(); });
    game.RunUntil([&] { return !game.IsPlaying(); });
    game.RunUntil([&] { return game.IsPlaying(); });
    EXPECT_TRUE(game.Get<BattleController>().Simulation().Started());
}

TEST(StartUp, SaysWhatIsWrongAndGoesOnOnceThatIsOver)
{
    ShippedServer server({"--seasoned", "1"});
    const PlayedDevice device(server);
    // A copy that is passed to each game, so that a case can falsify it without touching the
    // server.
    std::string pin = server.Pin();
    constexpr const char* Damaged = "{\"nonsense";
    // Both texts are captured by value, because the returned function runs long after these
    // parameters are gone.
    const auto told = [&](const std::string& begin, const std::string& end) {
        return [&server, begin, end] {
            server.Tell(begin);
            return EndedBy([&server, end] { server.Tell(end); });
        };
    };
    const auto damaged = [&](const char* file) {
        return [&device, file] {
            // Without a file to damage, the case would prove nothing about recovering from it.
            EXPECT_TRUE(device.Read(file)) << "It was replaced meanwhile";
            device.Write(file, Damaged);
            return Trouble();
        };
    };
    const BadStart starts[] = {
        {"no server",
            [&] {
                server.Kill();
                return EndedBy([&] { server.Start(); });
            },
            "Connection lost", "OK"},
        {"another server",
            [&] {
                // Picks a character that surely differs: a leading 0 becomes 1, and anything else
                // becomes 0.
                pin.front() = pin.front() == '0' ? '1' : '0';
                return EndedBy([&] { pin = server.Pin(); });
            },
            "The wrong castle", NewStart},
        {"old version", told("deprecated 1000", "deprecated 0"), "The road goes on", NewStart},
        {"banned for an hour", told("ban 3600", "pardon"), "Account blocked", "OK"},
        {"banned for good", told("ban 0", "pardon"), "Account blocked", NewStart},
        {"full disk", [&] { return std::make_shared<Engine::FullDisk>(device.Path()); }, "No room left", BesideIt},
        {"read-only folder", [&] { return std::make_shared<Engine::ReadOnlyFolder>(device.Path()); }, "No room left",
            BesideIt},
        {"damaged preferences", damaged("preferences.db")},
        {"damaged progress", damaged("Progress")},
        {"damaged configuration", damaged("CachedConfigurations/other")},
        {"damaged crash marker", damaged("pauseSuccessful")},
        {"damaged settings",
            [&] {
                // Here the store itself stays readable and just one value in it is damaged, unlike
                // in the case of the damaged preferences.
                Engine::PreferenceStore preferences(device);
                preferences.SetString("user_settings_v2", Damaged);
                preferences.Save();
                return Trouble();
            }},
    };
    for (const BadStart& start : starts) {
        SCOPED_TRACE(start.Name);
        Trouble trouble = start.Begin();
        // Gets the port and the local pin instead of the server, or a falsified pin would have no
        // effect.
        auto game = std::make_unique<StartedGame>(device, server.Port(), pin);
        if (start.Title != Nothing)
            game->RunUntil([&] { return game->Shows(start.Title); });
        // Ends the fault after its message was seen but before the answer, which must then lead
        // into the game.
        trouble.reset();
        game->World.TakeErrors();
        if (start.Answer == NewStart) {
            // The old game must be gone before another opens the same folder. Assigning alone
            // would build the new one first.
            game.reset();
            game = std::make_unique<StartedGame>(device, server);
        } else if (start.Answer == BesideIt) {
            game->TapBeside();
        } else if (start.Answer != Nothing) {
            game->TapText(start.Answer);
        }
        game->RunUntil([&] { return game->IsPlaying(); });
        // A fault must not cost the player the account from the very first game.
        EXPECT_EQ(game->Get<ServerConnector>().DeviceId(), device.Account);
        game->World.TakeErrors();
    }
}
