/*
 * Plays the game by touch against a server to test what happens when a sign-in finds that the
 * social account already belongs to another player. A DataFolder stands for a device: a new Phone
 * on the same folder is a restart that keeps what was saved, and an unused folder is a new phone.
 * The fixture lets one phone sign in as mira and notes its player; a later phone starts as another
 * player and is asked which one to take. LocalServices scripts the platform's part, Server the
 * link and the answers.
 */
#include "Commerce/InAppPurchasesManager.h"
#include "Core/Conductor.h"
#include "Core/UserSettings.h"
#include "Engine/Host/Host.h"
#include "Engine/Services/LocalServices.h"
#include "Engine/Services/LocalStore.h"
#include "Game/Legal/TermsOfServiceDialog.h"
#include "Game/Login/AccountCompareDialog.h"
#include "Game/Login/SwitchAccountsDialog.h"
#include "Game/Shop/ClaimBagDialog.h"
#include "GameLogic/GameProgress.h"
#include "Scripts/Core/TouchedGame.h"
#include "Social/SocialLoginHelper.h"

#include <gmock/gmock.h>

using namespace Client;
using testing::Contains;
using Outcome = Engine::LocalServices::Outcome;

namespace {

/// A phone on which Mira signs in.
class Phone : public TouchedGame {
public:
    Phone(const Engine::DataFolder& device, const ShippedServer& server) : TouchedGame(device, server)
    {
        // Every new Phone gets this account, so a test that needs another one or none must replace
        // it after construction.
        Local().Account = {"mira", "Mira"};
        // Its offers would interfere.
        World.Part<Engine::Services>().Store = std::make_shared<Engine::Store>();
    }

    Engine::LocalServices& Local() { return World.Part<Engine::LocalServices>(); }
    std::string Player() { return Get<ServerConnector>().PlayerId().ToString(); }

    /// Until the home screen is open without a dialog.
    void AwaitHome()
    {
        RunUntil([&] { return IsPlaying() && Screens().IsAtHome(); });
        RunFor(2);
        EXPECT_TRUE(Screens().IsAtHome()) << Top();
        // Opening the settings and going back proves that the home screen takes touches and isn't
        // covered.
        Touch("Settings");
        PressBackKey();
        EXPECT_TRUE(Screens().IsAtHome()) << Top();
    }
    /// "Take" is the other account, "Keep" the one on this phone.
    void Choose(const std::string& account)
    {
        // Ends with the confirmation and doesn't wait for the switch, so the callers wait for the
        // player they expect.
        AwaitDialog<SwitchAccountsDialog>();
        Touch(account);
        AwaitDialog<AccountCompareDialog>();
        Touch("Confirm");
    }
    void Restart()
    {
        // Restarts the game within the same World, unlike a new Phone, which starts from the saved
        // data.
        Conductor::ErrorOccurred("network");
        RunUntil([&] { return Shows("OK"); });
        TapText("OK");
    }
    void AwaitFailure()
    {
        RunUntil([&] { return Shows("Sign-in failed"); });
        EXPECT_FALSE(Find("SwitchAccountsDialog") || Find("AccountCompareDialog"));
    }
};

/// Mira has played on another phone before and starts the game on a new one.
class SignInTest : public testing::Test {
protected:
    SignInTest()
    {
        // The old phone has a folder of its own, so Device is still unused when a test begins.
        const Engine::DataFolder device {""};
        Phone phone(device, Server);
        phone.AwaitHome();
        OldPlayer = phone.Player();
        OldGems = phone.Progress().Gems();
    }

    ShippedServer Server {{"--seasoned", "1"}};
    const Engine::DataFolder Device {""};
    std::string OldPlayer;
    int OldGems = 0;
};

} // namespace

TEST_F(SignInTest, LeadsToTheAccountThatThePlayerChooses)
{
    std::string newPlayer;
    {
        Phone phone(Device, Server);
        phone.AwaitDialog<SwitchAccountsDialog>();
        newPlayer = phone.Player();
        phone.Touch("Take");
        phone.AwaitDialog<AccountCompareDialog>();
        // Cancelling the comparison leads back to the question, and cancelling the question leaves
        // the phone with its own player.
        phone.Touch("Cancel");
        phone.AwaitDialog<SwitchAccountsDialog>();
        phone.Touch("Cancel");
        phone.AwaitHome();
        // The question comes once per run.
        phone.Restart();
        phone.AwaitHome();
        EXPECT_EQ(phone.Player(), newPlayer);
    }
    {
        Phone phone(Device, Server);
        phone.AwaitDialog<SwitchAccountsDialog>();
        // Pending messages belong to one account only.
        UserSettings::Settings().KickedFromAllianceMessagePending = true;
        UserSettings::AllianceBans().Add({1, INT64_MAX});
        // If this dialog outlived the switch, AwaitHome below would fail on it.
        phone.Screens().AddPendingHomeScreenDialog([&] { phone.Screens().ShowRatingDialog(); });
        phone.Choose("Take");
        phone.RunUntil([&] { return phone.Player() == OldPlayer; });
        phone.AwaitHome();
        EXPECT_TRUE(UserSettings::AllianceBans().IsEmpty());
    }
    const Engine::DataFolder device {""};
    {
        Phone phone(device, Server);
        // The access code for the first choice comes after the second choice.
        phone.Local().Delay = 20;
        phone.Choose("Take");
        phone.AwaitDialog<SwitchAccountsDialog>();
        phone.Local().Delay = 5;
        phone.Choose("Keep");
        phone.AwaitHome();
        newPlayer = phone.Player();
        EXPECT_NE(newPlayer, OldPlayer);
    }
    Phone phone(device, Server);
    phone.AwaitHome();
    EXPECT_EQ(phone.Player(), newPlayer);
}

/// For the sign-in itself and for the access code of a choice.
TEST_F(SignInTest, GoesOnWithTheLastAttemptWhenAnEarlierOneFails)
{
    std::string newPlayer;
    {
        Phone phone(Device, Server);
        // The first attempt fails with a delay of 20, when the second one has long succeeded with
        // a delay of 1.
        phone.Local().Delay = 20;
        phone.Local().Answers = Outcome::Fail;
        phone.RunUntil([&] { return phone.IsPlaying(); });
        phone.Local().Delay = 1;
        phone.Local().Answers = Outcome::Succeed;
        phone.Get<SocialLoginHelper>().ForceSignIn(false);
        phone.AwaitDialog<SwitchAccountsDialog>();
        // The same again for the access code: the choice to take fails late, the one to keep
        // succeeds early and must win.
        phone.Local().Delay = 20;
        phone.Local().Answers = Outcome::Fail;
        phone.Choose("Take");
        phone.AwaitDialog<SwitchAccountsDialog>();
        phone.Local().Delay = 5;
        phone.Local().Answers = Outcome::Succeed;
        phone.Choose("Keep");
        phone.RunFor(10);
        EXPECT_FALSE(phone.Shows("Sign-in failed"));
        newPlayer = phone.Player();
    }
    const Engine::DataFolder device {""};
    Phone phone(device, Server);
    // Taking the account on a fresh phone leads to the newer player only if the choice to keep it
    // reached the server.
    phone.Choose("Take");
    phone.RunUntil([&] { return phone.Player() == newPlayer; });
}

/// A purchase must end in exactly one account.
TEST_F(SignInTest, ChangesNoAccountWhileSomethingIsDelivered)
{
    Phone phone(Device, Server);
    const auto store = std::make_shared<Engine::LocalStore>(phone.Local());
    phone.World.Part<Engine::Services>().Store = store;
    phone.Local().Describe = [](const std::string& id) { return Engine::StoreProduct {id, id == "lark_gems_pouch"}; };
    phone.AwaitDialog<SwitchAccountsDialog>();
    phone.Touch("Take");
    phone.AwaitDialog<AccountCompareDialog>();
    auto& shop = phone.Get<InAppPurchasesManager>();
    phone.RunUntil([&] { return shop.CanMakePurchases(); });

    // The server is slow.
    Server.Link.Hold();
    shop.Purchase(GameLogic::ProductDefinitionId("gems_pouch"));
    phone.AwaitDialog<ClaimBagDialog>();
    phone.TapText("Claim");
    // The comparison returns once the bag is claimed, and confirming it now asks for the switch
    // while the delivery still waits for the server.
    phone.AwaitDialog<AccountCompareDialog>();
    phone.Touch("Confirm");
    // A second purchase of the same product completes during the switch and has to wait for the
    // new account.
    store->Completed.Fire({"lark_gems_pouch", "later"});
    phone.RunFor(2);
    Server.Link.Hold(false);
    phone.RunUntil([&] { return phone.Player() == OldPlayer; });
    phone.AwaitDialog<ClaimBagDialog>();
    // The first pouch stays with the player before the switch. One pouch is worth 100 gems, so
    // OldGems + 200 would mean that both arrived here.
    EXPECT_EQ(phone.Progress().Gems(), OldGems + 100) << "Only what came later";
}

TEST_F(SignInTest, LeavesNoDoubtWhenTheServerRefusesOrIsSilent)
{
    Phone phone(Device, Server);
    phone.AwaitDialog<SwitchAccountsDialog>();
    Server.Tell("reject SocialLoginRequest");
    phone.Choose("Take");
    phone.AwaitFailure();
    // Without a name it lifts the rejection, so the retry gets through.
    Server.Tell("reject");
    phone.TapText("Retry");
    phone.AwaitDialog<SwitchAccountsDialog>();

    phone.Local().Answers = Outcome::Fail;
    phone.Choose("Keep");
    phone.AwaitFailure();
    phone.Local().Answers = Outcome::Succeed;
    phone.TapText("Retry");

    // The server has carried out the request, so there must be no message about a failure.
    phone.AwaitDialog<SwitchAccountsDialog>();
    phone.Speed.WaitsForServer = false;
    Server.Tell("deaf 1");
    phone.Choose("Take");
    // Either result ends the wait, so that a wrong failure message shows up in the checks below
    // instead of a timeout.
    phone.RunUntil([&] { return phone.Player() == OldPlayer || phone.Shows("Sign-in failed"); });
    phone.AwaitHome();
    EXPECT_EQ(phone.Player(), OldPlayer);
}

TEST_F(SignInTest, ReachesTheServerOnceTheLinkIsBack)
{
    const Engine::DataFolder device {""};
    std::string player;
    {
        Phone phone(device, Server);
        phone.Local().Account = {};
        phone.AwaitHome();
        player = phone.Player();
        phone.Local().Account = {"otto", "Otto"};
        // The sign-in starts while the link is held, and the link is cut before it is released.
        // The sign-in must still reach the server after the reconnect.
        Server.Link.Hold();
        phone.Get<SocialLoginHelper>().SignIn();
        phone.RunFor(0.5);
        Server.Link.Cut();
        Server.Link.Hold(false);
        phone.RunFor(1);
        Server.Link.Mend();
        phone.RunUntil([&] { return phone.Get<ServerConnector>().MainServiceConnected(); });
        phone.RunFor(1);
    }
    Phone phone(Device, Server);
    phone.Local().Account = {"otto", "Otto"};
    phone.Choose("Take");
    // The second phone can get this player only if the server has linked it to otto.
    phone.RunUntil([&] { return phone.Player() == player; });
}

TEST_F(SignInTest, FindsTheRightAccountAfterALostLinkOrADeath)
{
    for (const bool isKilled : {false, true}) {
        SCOPED_TRACE(isKilled);
        // A new folder for each round, because the first round leaves its device on the old
        // player.
        const Engine::DataFolder device {""};
        auto phone = std::make_unique<Phone>(device, Server);
        phone->AwaitDialog<SwitchAccountsDialog>();
        Server.Tell("disconnecting 1");
        phone->Choose("Take");
        if (isKilled) {
            // The old game must be gone before the new one opens the same folder; a direct
            // assignment would build the new one first.
            phone = nullptr;
            phone = std::make_unique<Phone>(device, Server);
        }
        phone->RunUntil([&] { return phone->IsPlaying() && phone->Player() == OldPlayer; });
        phone->AwaitHome();
        phone->Log.Take();
    }
}

TEST_F(SignInTest, AsksAgainWhenARestartHasTakenTheQuestionAway)
{
    Phone phone(Device, Server);
    phone.AwaitDialog<SwitchAccountsDialog>();
    // The question is still unanswered here, so it must come back, unlike after a cancelled one.
    phone.Restart();
    phone.Choose("Take");
    phone.RunUntil([&] { return phone.Player() == OldPlayer; });
    phone.AwaitHome();
}

TEST_F(SignInTest, GreetsWithAQuestionOnlyWhenItFails)
{
    {
        Phone phone(Device, Server);
        phone.Local().Account = {};
        phone.AwaitHome();
        EXPECT_TRUE(UserSettings::Settings().PlayAnonymous);
    }
    Phone phone(Device, Server);
    // The same phone now has an account, but the platform fails, which must be shown even at the
    // start.
    phone.Local().Answers = Outcome::Fail;
    phone.AwaitFailure();
    phone.Local().Answers = Outcome::Succeed;
    phone.TapText("Retry");
    phone.AwaitDialog<SwitchAccountsDialog>();
}

TEST(SignIn, HoldsUpNothingButTheFirstTermsWhenItNeverEnds)
{
    const ShippedServer server;
    const Engine::DataFolder device {""};
    Phone phone(device, server);
    phone.Local().Delay = 1e6;
    phone.Await<ReconnectActivity>();
    const double start = phone.World.Clock().UnscaledTime();
    phone.AwaitDialog<TermsOfServiceDialog>();
    // The terms wait about 15 seconds for the sign-in and then open without it.
    EXPECT_NEAR(phone.World.Clock().UnscaledTime() - start, 15, 2);
    phone.RunFor(5);
    // A pending sign-in must not count as a reason to put off quitting, so the pause has to carry
    // it out.
    Conductor::ForceQuitOnNextSafePause("It is due", true);
    phone.World.Part<Engine::Host>().SetPaused(true);
    EXPECT_TRUE(Conductor::Quitting());
    phone.Log.Take();
}
