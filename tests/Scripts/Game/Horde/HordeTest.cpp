/*
 * Follows a horde from its road to the battle, through the states its screen can show, and to the
 * result that is brought home. The fixture founds an alliance and waits until its horde is
 * available, since the tests read the horde's state directly. Tests either have the server act for
 * other members or change the local state and fire the alliance's change event, which makes open
 * screens show it.
 */
#include "CommonUI/Buttons/QorButton.h"
#include "Game/Alliance/AllianceActivity.h"
#include "Game/Battle/BattleActivity.h"
#include "Game/BattleInformation/BattleInformationActivity.h"
#include "Game/Home/HomeActivity.h"
#include "Game/Horde/HordeActivity.h"
#include "Game/Horde/HordeResultDialog.h"
#include "GameLogic/Alliance/HordeResultPendingOperation.h"
#include "Scripts/Core/TouchedGame.h"
#include "Scripts/Game/Alliance/SampleAlliance.h"
#include "Support/GLH.h"

using namespace Client;
using namespace GameLogic;

namespace {

/// The leader of a new alliance with its first horde.
class HordeTest : public testing::Test {
protected:
    HordeTest()
    {
        Game.FrameLength = 0.05;
        Game.Await<HomeActivity>();
        Alliances().CreateAlliance(*SampleAlliance::Own(), nullptr, nullptr);
        // The horde arrives some time after the alliance is founded; reading its state earlier
        // would be too soon.
        Game.RunUntil([&] { return Horde().HordeAvailable(); });
    }

    AllianceManager& Alliances() { return Game.Get<AllianceManager>(); }
    HordeHandler& Horde() { return Alliances().HordeHandler(); }
    void Open()
    {
        // The screen gets its horde through this callback, so it is configured as part of being
        // started.
        Game.Screens().StartHordeActivity([this](HordeActivity& screen) { screen.ConfigureActivity(Horde(), false); });
        Game.Await<HordeActivity>();
    }

    ShippedServer Server {{"--seasoned", "1", "--invented", "1"}};
    const Engine::DataFolder Device {""};
    // Built from the server and the device, which therefore have to be declared before it.
    TouchedGame Game {Device, Server};
};

} // namespace

TEST_F(HordeTest, IsFoughtFromItsRoad)
{
    Server.Tell("join");
    Server.Tell("hunt 96");
    Open();
    Game.RunUntil([&] { return Game.Shows("96"); });
    // The answer about top players has a newer name than the known members.
    const BsonObjectId hunter = Alliances().CurrentAlliance->HordeState->TopPlayers[0].PlayerId;
    // Puts an old name on the known member and keeps the one he had. The screen must show the
    // latter, which it can now take only from the list of top players.
    const PlayerName name
        = std::exchange(Alliances().TryGetMemberFromId(hunter)->Name, PlayerName("Somebody with an old name"));
    Alliances().OnCurrentAllianceChange.Fire(false);
    Game.RunUntil([&] { return Game.Shows(name.Unwrap()); });
    Game.Touch("Play");
    Game.Await<BattleInformationActivity>();
    EXPECT_TRUE(Game.Find("Health")) << "The horde's panel";
    Game.Touch("Play");
    Game.Await<BattleActivity>();
}

TEST_F(HordeTest, SaysHowItStands)
{
    // In seconds, like the server time it is added to.
    static constexpr int64_t Day = 86400;
    static const struct {
        int Damage;
        int64_t EscapesIn;
        bool IsProcessed;
        /// The visible parts: the remaining time, the result, the time until the next horde.
        std::string Seen;
    } Cases[] {
        {100, Day, false, "March "},
        {400, Day, false, "Status "},
        {100, -10, false, "Status "},
        {400, Day, true, "Status Plate "},
        {100, -10, true, "Status Plate "},
    };
    Game.Screens().StartAllianceActivity();
    Game.Await<AllianceActivity>();
    HordeState& horde = *Alliances().CurrentAlliance->HordeState;
    // Damage equal to the full health: the horde is beaten, though not yet processed.
    horde.DamageReceived = horde.MaxHealth = 400;
    Alliances().OnCurrentAllianceChange.Fire(false);
    EXPECT_FALSE(Game.Find("Night")) << "The server has not announced the next one yet";
    // The next horde is overdue.
    horde.Processed = true;
    // Ten days back is far enough for the next horde to be late, unlike the 10 seconds in the
    // cases, where its time is still shown.
    horde.EscapeTime = GLH::ServerTimeSeconds() - 10 * Day;
    Open();
    EXPECT_FALSE(Game.Find("Plate")) << "There is no time left to show";
    for (const auto& [damage, escapesIn, isProcessed, expected] : Cases) {
        horde.DamageReceived = damage;
        // The time is read anew for each case, so the seconds spent on earlier ones do not count.
        horde.EscapeTime = GLH::ServerTimeSeconds() + escapesIn;
        horde.Processed = isProcessed;
        Alliances().OnCurrentAllianceChange.Fire(false);
        std::string seen;
        // The names are joined in this fixed order, each with a space after it, which is why the
        // expected texts end in one.
        for (const char* part : {"March", "Status", "Plate"})
            seen += Game.Find(part) ? std::string(part) + " " : "";
        EXPECT_EQ(seen, expected) << damage << " " << escapesIn << " " << isProcessed;
    }
    // Still the state of the last case: escaped and processed.
    EXPECT_FALSE(Game.Find("Play")->Require<QorButton>().IsInteractable()) << "There is nothing to fight";
}

TEST_F(HordeTest, BringsItsResultHome)
{
    Server.Tell("join");
    Server.Tell("hunt 96");
    // The hunt has to reach the client first, because the id of the first top player is used
    // below.
    Game.RunUntil([&] { return !Alliances().CurrentAlliance->HordeState->TopPlayers.IsEmpty(); });
    const BsonObjectId newMember = Alliances().CurrentAlliance->HordeState->TopPlayers[0].PlayerId;
    const auto result = New<HordeResultPendingOperation>();
    result->HordeConfigId = HordeConfigId("rats");
    result->Stars = 3;
    result->MaxHealth = result->DamageReceived = 400;
    // The player's own entry repeats PlayerDamage, 142, and the other belongs to the member who
    // joined. Both numbers are looked for in the dialog.
    result->TopPlayers = {{Alliances().PlayerId(), 142}, {newMember, 31799}};
    result->PlayerDamage = 142;
    result->Contribution = 1;
    result->RewardTier = 3;
    Server.Push({result});
    Game.AwaitDialog<HordeResultDialog>();
    // The texts are read only after the dialog has had 3 seconds to show them. A RewardTier of 3
    // has to appear as "Loot III", and damage equal to the health as "Beaten!".
    Game.RunFor(3);
    for (const char* text : {"Beaten!", "A", "Loot III", "142", "31799"})
        EXPECT_TRUE(Game.Shows(text)) << text;
    Game.Touch("Continue");
    Game.Await<HomeActivity>();
}
