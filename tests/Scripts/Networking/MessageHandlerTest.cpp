/*
 * Checks how messages are passed to the handler registered for their class. A class has one
 * handler at a time, so setting another replaces it, and a message without one throws. Response
 * handlers share these places but go away after one call, or all together through
 * ClearResponseHandlers.
 */
#include "Networking/MessageHandler.h"

#include "Networking/Messages/AllianceMessages.h"
#include "Networking/Messages/SessionMessages.h"

#include <gtest/gtest.h>

using namespace GameLogic;
using namespace Networking;

TEST(MessageHandlerTest, CallsTheOneHandlerOfTheExactClass)
{
    std::string calls;
    MessageHandler<ServerToClientMessage> handler;
    handler.SetHandler<PingResponse>([&](const PingResponse&) { calls += "replaced "; })
        .SetHandler<PingResponse>([&](const PingResponse&) { calls += "ping "; })
        .SetHandler<ErrorResponse>([&](const ErrorResponse& error) { calls += error.Code + " "; })
        .SetHandler<UpdateAllianceResponse>([&](const UpdateAllianceResponse&) { calls += "base "; });
    handler.Handle(PingResponse());
    handler.Handle(ErrorResponse("login.failed"));
    handler.Handle(PingResponse());
    EXPECT_EQ(calls, "ping login.failed ping ");

    try {
        // Reaching the next line means that nothing was thrown. The handler for
        // UpdateAllianceResponse must not step in here, as only the exact class counts.
        handler.Handle(CreateAllianceResponse());
        ADD_FAILURE();
    } catch (const Exception& exception) {
        EXPECT_EQ(exception.Message(), "Unsupported message type Networking.Main.CreateAllianceResponse");
    }
}

TEST(MessageHandlerTest, CallsAResponseHandlerOnce)
{
    std::string calls;
    MessageHandler<ServerToClientMessage> handler;
    handler.SetHandler<PingResponse>([&](const PingResponse&) { calls += "ping "; });
    handler.SetResponseHandler<LoginResponse>([&](const LoginResponse&) {
        // Replaces the handler that is running at this moment. Its captures must survive until it
        // returns, since it still uses calls afterwards.
        handler.SetHandler<LoginResponse>([&](const LoginResponse&) { calls += "second "; });
        // The first one is still valid, although it was replaced.
        calls += "first ";
    });
    handler.Handle(LoginResponse());
    handler.Handle(LoginResponse());
    EXPECT_EQ(calls, "first second ");

    // Takes the place of the "second" handler, so once it is cleared nothing is left for
    // LoginResponse, while the ordinary handler for PingResponse stays.
    handler.SetResponseHandler<LoginResponse>([](const LoginResponse&) {});
    EXPECT_TRUE(handler.HasResponseHandlers());
    handler.ClearResponseHandlers();
    EXPECT_FALSE(handler.HasResponseHandlers());
    EXPECT_THROW(handler.Handle(LoginResponse()), Exception);
    handler.Handle(PingResponse());
    EXPECT_EQ(calls, "first second ping ");
}
