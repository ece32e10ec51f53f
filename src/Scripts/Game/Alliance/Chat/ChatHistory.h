#pragma once

#include "CommonUI/Styles/ChatMessageType.h"
#include "Engine/Core/Event.h"
#include "Engine/Core/Handle.h"
#include "GameLogic/Alliance/AllianceData.h"
#include "QorCore/Language/TextKey.h"

namespace Client {

class GameProgressManager;

/// A line of the alliance's chat: what a member wrote, or something that happened.
class ChatMessage {
public:
    ChatMessage() = default;
    ChatMessage(ChatMessageType type, const GameLogic::AllianceChatMessage& message);
    /// Something that happened.
    ChatMessage(ChatMessageType type, int64_t timeStamp, QorCore::TextKey notice)
        : MessageType(type), TimeStamp(timeStamp), Notice(std::move(notice))
    {
    }

    ChatMessageType MessageType {};
    /// Seconds of server time.
    int64_t TimeStamp = 0;
    /// None for what happened.
    Support::BsonObjectId PlayerId;
    GameLogic::PlayerName PlayerName;
    GameLogic::AvatarConfigId Avatar;
    int Trophies = 0;
    /// What a member wrote.
    std::string Text;
    /// What happened, in our own words, which follow the player's language.
    QorCore::TextKey Notice;

    /// Whether it is the same line, sent again.
    friend bool operator==(const ChatMessage& a, const ChatMessage& b)
    {
        return a.TimeStamp == b.TimeStamp && a.PlayerId == b.PlayerId && a.Text == b.Text && a.Notice == b.Notice;
    }
};

/// What was said in the alliance, in the order of time, without the players whom the player has blocked.
class ChatHistory {
public:
    using MessageList = Support::List<ChatMessage>;

    /// The progress tells who is blocked.
    explicit ChatHistory(const Engine::Handle<GameProgressManager>& progressManager) : _progressManager(progressManager)
    {
    }

    const MessageList& Messages() const { return _messages; }
    /// 0 for an empty history.
    int64_t GetLastMessageTimestamp() const;
    MessageList GetNewMessagesSince(int64_t time) const;
    int GetNewMessagesCountSince(int64_t time) const { return GetNewMessagesSince(time).Count(); }

    void AddMessages(MessageList messages);
    /// Nobody is told: what fills it again tells of the change.
    void ClearMessages() { _messages.Clear(); }
    void RemoveBlockedMessages();
    void MarkMessagesAsSeen() { OnAllMessagesSeen.Fire(); }

    /// The new lines, and whether older ones have changed too: then all of them are to be drawn anew.
    Engine::Event<const MessageList&, bool> OnChatMessagesChanged;
    Engine::Event<> OnAllMessagesSeen;

private:
    bool IsDuplicate(const ChatMessage& message) const;
    void RemoveDuplicates(MessageList& messages) const;
    /// Whether there were any.
    bool RemoveBlocked(MessageList& messages) const;

    const Engine::Handle<GameProgressManager>& _progressManager;
    MessageList _messages;
};

} // namespace Client
