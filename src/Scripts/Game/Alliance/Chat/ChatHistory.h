#pragma once

#include "CommonUI/Styles/ChatMessageType.h"
#include "Engine/Core/Event.h"
#include "Engine/Core/Handle.h"
#include "GameLogic/Alliance/AllianceData.h"
#include "QorCore/Language/TextKey.h"

namespace Client {

class GameProgressManager;

/// A message of the alliance's chat: written by a member, or a notice of an event.
class ChatMessage {
public:
    ChatMessage() = default;
    ChatMessage(ChatMessageType type, const GameLogic::AllianceChatMessage& message);
    /// For an event.
    ChatMessage(ChatMessageType type, int64_t timeStamp, QorCore::TextKey notice)
        : MessageType(type), TimeStamp(timeStamp), Notice(std::move(notice))
    {
    }

    ChatMessageType MessageType {};
    /// Seconds of server time.
    int64_t TimeStamp = 0;
    /// None for events.
    Support::BsonObjectId PlayerId;
    GameLogic::PlayerName PlayerName;
    GameLogic::AvatarConfigId Avatar;
    int Trophies = 0;
    /// Empty for events.
    std::string Text;
    /// The text of an event, in the player's language.
    QorCore::TextKey Notice;

    /// Whether it is the same message, sent again.
    friend bool operator==(const ChatMessage& a, const ChatMessage& b)
    {
        return a.TimeStamp == b.TimeStamp && a.PlayerId == b.PlayerId && a.Text == b.Text && a.Notice == b.Notice;
    }
};

/// The chat's messages in the order of time, without those of blocked players.
class ChatHistory {
public:
    using MessageList = Support::List<ChatMessage>;

    /// The progress knows the blocked players.
    explicit ChatHistory(const Engine::Handle<GameProgressManager>& progressManager) : _progressManager(progressManager)
    {
    }

    const MessageList& Messages() const { return _messages; }
    /// 0 for an empty history.
    int64_t GetLastMessageTimestamp() const;
    MessageList GetNewMessagesSince(int64_t time) const;
    int GetNewMessagesCountSince(int64_t time) const { return GetNewMessagesSince(time).Count(); }

    void AddMessages(MessageList messages);
    /// Fires no event: the messages that follow do.
    void ClearMessages() { _messages.Clear(); }
    void RemoveBlockedMessages();
    void MarkMessagesAsSeen() { OnAllMessagesSeen.Fire(); }

    /// The new messages, and whether older ones have changed, so that all have to be redrawn.
    Engine::Event<const MessageList&, bool> OnChatMessagesChanged;
    Engine::Event<> OnAllMessagesSeen;

private:
    bool IsDuplicate(const ChatMessage& message) const;
    void RemoveDuplicates(MessageList& messages) const;
    /// Returns whether there were any.
    bool RemoveBlocked(MessageList& messages) const;

    const Engine::Handle<GameProgressManager>& _progressManager;
    MessageList _messages;
};

} // namespace Client
