/*
 * Checks the messages between client and server: the name each class is found by, which fields are
 * written, and what arrives after a trip through the binary format. The expected texts and bytes
 * are spelled out in full, so a renamed field or a changed default shows up here as a change to
 * what is sent. The last test covers client events, which shorten or drop their texts to stay
 * within a fixed size.
 */
#include "GameLogic/Profile/PlayerData.h"
#include "Networking/Eva/Eva3DataStreamReader.h"
#include "Networking/Eva/EvaToObject.h"
#include "Networking/Eva/ObjectToEva.h"
#include "Networking/Messages/AllianceMessages.h"
#include "Networking/Messages/SessionMessages.h"
#include "Support/Json/JsonHandler.h"
#include "Support/Json/JsonInfo.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace GameLogic;
using namespace Networking;
using testing::HasSubstr;
using testing::Not;

namespace {

std::string Json(const ClientToServerMessage& message)
{
    return ToJsonText(JsonHandler::Write(message));
}

/// The message as the client receives it.
Ref<ServerToClientMessage> Received(const ServerToClientMessage& message)
{
    // Encoder and decoder are both new, so each message is the first on its connection and carries
    // its keys in full.
    std::vector<uint8_t> frame(10000);
    const int size = ObjectToEva3<ServerToClientMessage>().Encode(frame, message);
    EvaToObject<ServerToClientMessage> decoder(std::make_unique<Eva3DataStreamReader>());
    return decoder.Decode(std::span(frame).first(size_t(size)));
}

template <typename Message> void ExpectEachClassUnderItsName()
{
    // The tag picks the class when a message is read, so it has to agree with the frame the object
    // reports and with its class name. A new class is covered as soon as it is in the table.
    for (const JsonInfo::TaggedClass& type : JsonInfoOf<Message>().TypesByTag) {
        const AnyRef made = type.Info().Constructor();
        EXPECT_EQ(static_cast<Message*>(made.Object)->Frame(), type.Text);
        EXPECT_EQ(type.Info().ClassName, type.Text);
    }
}

TEST(MessagesTest, EachClassIsFoundUnderItsName)
{
    ExpectEachClassUnderItsName<ClientToServerMessage>();
    ExpectEachClassUnderItsName<ServerToClientMessage>();
}

TEST(MessagesTest, PingIsItsNameAlone)
{
    std::vector<uint8_t> frame(100);
    frame.resize(size_t(ObjectToEva1<ClientToServerMessage>().Encode(frame, PingRequest())));
    // The key's length and "frame", then type 8, the length 11, the name and the end mark. The
    // literal is split after \x05 because the f would otherwise count as a hex digit of the
    // escape.
    EXPECT_EQ(std::string(frame.begin(), frame.end()),
        "\x05"
        "frame\x08\x0BPingRequest\xFF");
}

TEST(MessagesTest, LeavesOutWhatIsOptionalAndSendsTheRest)
{
    LoginRequest login;
    // An empty list of events is left out altogether, not written as [].
    EXPECT_THAT(Json(login), Not(HasSubstr("preLoginEvents")));
    login.PreLoginEvents = {ClientEvent("ui", "tap", 5, 0, {}, {}, {}, {})};
    EXPECT_THAT(Json(login), HasSubstr(R"("preLoginEvents":[{"c":"ui","t":"tap","ts":5,"b":"76","os":"android"}])"));

    AllianceDataForOwnAlliance alliance;
    alliance.TrophyRequirement = 30;
    // Fields nobody set are still sent, empty or with their default; only the trophies were given
    // here.
    EXPECT_EQ(Json(CreateAllianceRequest(alliance, "en")),
        R"({"frame":"CreateAllianceRequest","name":"","description":"","symbolId":"","flagId":"","type":"Open",)"
        R"("language":"Arabic","requiredTrophiesToJoin":30,"languageCode":"en"})");
}

TEST(MessagesTest, ReceivesTheClassThatWasSent)
{
    const Ref<ErrorResponse> error = Received(ErrorResponse("login.failed", LoginRequest())).As<ErrorResponse>();
    EXPECT_EQ(error->ToString(), "ErrorResponse, Code: login.failed, RequestFrame: LoginRequest");
    // Without a request the field is absent, which differs from an empty name.
    EXPECT_EQ(Received(ErrorResponse("idle")).As<ErrorResponse>()->RequestFrame, std::nullopt);

    CreateAllianceResponse created;
    created.Alliance = New<AllianceDataForOwnAlliance>();
    EXPECT_TRUE(Received(created).As<CreateAllianceResponse>());
}

TEST(MessagesTest, NeverShowsTheAuthenticationToken)
{
    LoginRequest login;
    login.AuthToken = AuthenticationToken("s3cret");
    // The server needs the token, so the JSON holds it; the texts made for people to read must
    // not.
    EXPECT_THAT(Json(login), HasSubstr("s3cret"));
    EXPECT_THAT(login.ToString() + ToText(login.AuthToken), Not(HasSubstr("s3cret")));
}

TEST(ClientEventTest, StaysBelowItsSize)
{
    const auto make = [](int messageLength, const char* location = "", const char* object = "") {
        return ClientEvent("ui", "tap", 0, 0, std::string(size_t(messageLength), 'm'), location, object, {});
    };
    // 90 is the size without any text, and each letter adds 2: 90 + 2 * 979 = 2048, the largest
    // size allowed.
    EXPECT_EQ(make(0).Size, 90);
    EXPECT_EQ(make(979).Message->size(), 979);
    EXPECT_EQ(make(979).Size, 2048);
    // One letter too many: the message is cut to 976 and three dots, which makes 979 again.
    EXPECT_EQ(make(980).Message, std::string(976, 'm') + "...");
    // The message has used up all the room, so the object's name is dropped. With 900 letters the
    // size is 1890, which leaves enough for "button".
    EXPECT_EQ(make(979, "", "button").EngineObjectName, std::nullopt);
    EXPECT_EQ(make(900, "", "button").EngineObjectName, "button");

    // There is no room left for a message.
    const std::string location(3000, 'l');
    // The location alone is beyond the limit, so the message is left out instead of being cut to
    // dots.
    EXPECT_EQ(make(10, location.c_str()).Message, std::nullopt);
}

} // namespace
