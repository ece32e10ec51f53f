/*
 * Checks how the chat history sorts, announces and removes messages, and which markup in a
 * player's text still works when shown. Each announcement is recorded as the texts it carries,
 * followed by "!" if the history was altered and "." if not.
 */
#include "Engine/Text/Markup.h"
#include "Game/Alliance/AllianceManager.h"
#include "Game/Alliance/Chat/ChatHelper.h"
#include "GameServer/ServerProcess.h"
#include "GameServer/TestClient.h"
#include "Scripts/Core/PlayedGame.h"

using namespace Client;
using namespace GameLogic;

TEST(ChatHistory, KeepsTheOrderOfTime)
{
    const GameServer::ServerProcess server(*GameServer::MakeConfiguration(), {"--seasoned", "1"});
    const Engine::DataFolder device("");
    PlayedGame game(device, server.Port(), server.Pin());
    ChatHistory& chat = game.Get<AllianceManager>().AllianceChatHistory();
    std::string news;
    chat.OnChatMessagesChanged.Subscribe([&](const ChatHistory::MessageList& lines, bool isAltered) {
        for (const ChatMessage& line : lines)
            news += line.Text;
        news += isAltered ? "!" : ".";
    });
    const BsonObjectId rude("5c0ffee00000000000000001");
    const auto say = [&](std::vector<std::pair<int, std::string>> lines, const BsonObjectId& player) {
        ChatHistory::MessageList messages;
        for (const auto& [time, text] : lines) {
            AllianceChatMessage message;
            message.Time = time;
            message.Text = text;
            message.PlayerId = player;
            messages.Add({ChatMessageType::User, message});
        }
        chat.AddMessages(messages);
        // Hands over the record and empties it, so each expectation sees only its own call.
        return std::exchange(news, "");
    };
    // Given as 20, 10 and announced as 10, 20, in a single call.
    EXPECT_EQ(say({{20, "b"}, {10, "a"}}, BsonObjectId::Debug()), "ab.");
    EXPECT_EQ(say({{20, "b"}, {30, "c"}}, BsonObjectId::Debug()), "c.") << "The first one is a duplicate";
    EXPECT_EQ(say({{15, "x"}}, rude), "x!") << "It is older than the last one";
    // The times are now 10, 15, 20 and 30. Only 20 and 30 count, as the limit itself is left out.
    EXPECT_EQ(chat.GetNewMessagesCountSince(15), 2);

    game.Player.BlockPlayer(rude);
    // Blocking removes "x" and announces all remaining lines anew.
    EXPECT_EQ(std::exchange(news, ""), "abc!");
    EXPECT_EQ(say({{40, "y"}}, rude), "");
    chat.RemoveBlockedMessages();
    EXPECT_EQ(news, "") << "Nothing is left to remove";
}

TEST(ChatHelper, LeavesPlayersOnlyHarmlessMarkup)
{
    const std::string shown = ChatHelper::GetShownText("<b>Soup</b> <size=900>[*]<color=#FF0000>!</color>");
    // The size tag stays visible as plain text, while bold and colour are taken as markup and
    // vanish.
    EXPECT_EQ(Engine::VisibleText(shown), "Soup <size=900>[*]!");
}
