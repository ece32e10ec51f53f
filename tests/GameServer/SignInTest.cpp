/*
 * Checks what happens when a device signs in with a social account that is free, already its own
 * or held by another player, and what this does to alliance membership. Several TestClients use
 * one server, whose answers are compared with the clients' own ids and progress. Who holds an
 * account decides the result of the next sign-in, so the order of the calls matters.
 */
#include "Networking/Messages/AccountMessages.h"
#include "Networking/Messages/AllianceMessages.h"
#include "Networking/SocialCredentials.h"
#include "ServerFixture.h"

using namespace GameServer;

namespace {

using SignInTest = ServerFixture;

// Without an action the server only asks what to do when another player holds the account. Calls
// that name no account all compete for mira.
Ref<ServerToClientMessage> SignIn(
    TestClient& player, SwitchAccountAction action = SwitchAccountAction::None, const std::string& account = "mira")
{
    const auto credentials = New<GooglePlayCredentials>();
    credentials->SocialId = SocialLoginId(account);
    credentials->GoogleAuthCode = StringPIIWrapper("proof");
    SocialLoginRequest request;
    request.SocialLogin = credentials;
    request.SwitchAction = action;
    return player.Ask(request);
}

TEST_F(SignInTest, SwitchesTheDeviceOrTheAccount)
{
    using enum SocialLoginResult;
    const auto resultOf
        = [](const Ref<ServerToClientMessage>& answer) { return answer.As<SocialLoginResponse>()->Result; };
    TestClient old = MakeClient();
    ASSERT_TRUE(old.Connect(Port()));
    old.Apply(Gift(Bag(CurrencyType::Gold, 70)));
    ASSERT_TRUE(old.Sync());
    EXPECT_EQ(resultOf(SignIn(old)), Linked);
    EXPECT_EQ(resultOf(SignIn(old)), NotChanged);

    TestClient phone = MakeClient();
    ASSERT_TRUE(phone.Connect(Port()));
    const auto question = SignIn(phone).As<SocialLoginResponse>();
    EXPECT_EQ(question->Result, NeedConfirmation);
    EXPECT_EQ(question->OtherAccount->Id, old.PlayerId);
    EXPECT_EQ(question->OtherAccount->Gold, old.Progress->Gold());
    EXPECT_EQ(resultOf(SignIn(phone, SwitchAccountAction::ReplaceCurrentWithCloud)), Switched);
    // A login leaves the PlayerId and Progress of the TestClient alone, so the id is read from the
    // answer and the progress is fetched separately.
    const auto login = phone.Connect(Port()).As<LoginResponse>();
    ASSERT_TRUE(login);
    EXPECT_EQ(login->PlayerId, old.PlayerId);
    phone.TakeProgress();
    EXPECT_EQ(phone.Progress->Gold(), old.Progress->Gold());

    TestClient stubborn = MakeClient();
    ASSERT_TRUE(stubborn.Connect(Port()));
    EXPECT_EQ(resultOf(SignIn(stubborn, SwitchAccountAction::ReplaceCloudWithCurrent)), Linked);
    EXPECT_EQ(SignIn(phone).As<SocialLoginResponse>()->OtherAccount->Id, stubborn.PlayerId);
}

TEST_F(SignInTest, RemovesDeletedPlayersFromTheirAlliance)
{
    using enum SwitchAccountAction;
    Tell("seasoned 1");
    TestClient old = MakeClient(), phone = MakeClient(), friendOfPhone = MakeClient();
    for (TestClient* const player : {&old, &phone, &friendOfPhone})
        ASSERT_TRUE(player->Connect(Port()));
    ASSERT_TRUE(SignIn(old));
    CreateAllianceRequest foundation;
    foundation.Name = "Soup";
    const auto founded = phone.Ask(foundation).As<CreateAllianceResponse>();
    ASSERT_TRUE(founded);
    JoinAllianceRequest entry;
    entry.AllianceId = founded->Alliance->Id;
    ASSERT_TRUE(friendOfPhone.Ask(entry).As<UpdateAllianceResponse>());

    // The device moves to old's player, so the alliance's founder is left with neither device nor
    // account and is deleted. The friend remains and inherits the rank.
    SignIn(phone, ReplaceCurrentWithCloud);
    const auto getMembers = [&] {
        GetAllianceMembersRequest question;
        question.AllianceId = founded->Alliance->Id;
        return friendOfPhone.Ask(question).As<GetAllianceMembersResponse>()->Members;
    };
    ASSERT_EQ(getMembers().Count(), 1);
    EXPECT_EQ(getMembers()[0]->Id, friendOfPhone.PlayerId);
    EXPECT_EQ(getMembers()[0]->Rank, AllianceRank::Leader);

    // A player without a device can return by their account, until another player takes that over.
    ASSERT_TRUE(old.Ask(entry).As<UpdateAllianceResponse>());
    SignIn(friendOfPhone, None, "otto");
    // Both devices play as old's player by now, so both must leave before that player has no
    // device. The account mira still keeps the player in the alliance, hence two members.
    for (TestClient* const device : {&old, &phone})
        SignIn(*device, ReplaceCurrentWithCloud, "otto");
    EXPECT_EQ(getMembers().Count(), 2);
    TestClient heir = MakeClient();
    ASSERT_TRUE(heir.Connect(Port()));
    // This takes mira, the last way back to old's player, who thus leaves the alliance.
    SignIn(heir, ReplaceCloudWithCurrent);
    EXPECT_EQ(getMembers().Count(), 1);
}

} // namespace
