/*
 * Keeps the chat messages in one list sorted by time and tells listeners when it changes.
 * AddMessages drops known and blocked messages from a batch, sorts the rest, appends them and
 * passes just these to OnChatMessagesChanged. RemoveBlockedMessages applies the same block filter
 * to the stored list and passes on the whole list. The last entry's time stands for the latest
 * one, which holds only while the list stays sorted.
 */
#include "ChatHistory.h"

#include "Core/Progress/GameProgressManager.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Profile/ProfileState.h"

#include <algorithm>

namespace Client {

ChatMessage::ChatMessage(ChatMessageType type, const GameLogic::AllianceChatMessage& message)
    : MessageType(type),
      TimeStamp(message.Time),
      PlayerId(message.PlayerId),
      PlayerName(message.Name),
      Avatar(message.Avatar),
      Trophies(message.Trophies),
      Text(message.Text)
{
}

static void SortByTime(ChatHistory::MessageList& messages)
{
    // Stable, so that messages with the same time stamp keep the order in which they came.
    std::stable_sort(messages.begin(), messages.end(),
        [](const ChatMessage& a, const ChatMessage& b) { return a.TimeStamp < b.TimeStamp; });
}

int64_t ChatHistory::GetLastMessageTimestamp() const
{
    return _messages.IsEmpty() ? 0 : _messages.Last().TimeStamp;
}

ChatHistory::MessageList ChatHistory::GetNewMessagesSince(int64_t time) const
{
    MessageList messages;
    // Strictly later: a message stamped exactly at the given time isn't new.
    std::copy_if(_messages.begin(), _messages.end(), std::back_inserter(messages),
        [time](const ChatMessage& message) { return message.TimeStamp > time; });
    return messages;
}

bool ChatHistory::IsDuplicate(const ChatMessage& message) const
{
    // The history has no later message than its last one.
    return message.TimeStamp <= GetLastMessageTimestamp() && _messages.Contains(message);
}

void ChatHistory::RemoveDuplicates(MessageList& messages) const
{
    std::erase_if(messages, [this](const ChatMessage& message) { return IsDuplicate(message); });
}

void ChatHistory::AddMessages(MessageList messages)
{
    const int64_t last = GetLastMessageTimestamp();
    RemoveDuplicates(messages);
    const bool hasRemovedBlocked = RemoveBlocked(messages);
    if (messages.IsEmpty())
        return;

    SortByTime(messages);
    // After the sort the first message is the earliest. If the history ends at 100 and the batch
    // holds 90 and 120, then 90 < 100, so the whole history is sorted again and listeners must
    // redraw. A batch that starts at 100 is simply appended.
    const bool isOutOfOrder = messages[0].TimeStamp < last;
    for (const ChatMessage& message : messages)
        _messages.Add(message);
    if (isOutOfOrder)
        SortByTime(_messages);
    OnChatMessagesChanged.Fire(messages, hasRemovedBlocked || isOutOfOrder);
}

void ChatHistory::RemoveBlockedMessages()
{
    if (RemoveBlocked(_messages))
        OnChatMessagesChanged.Fire(_messages, true);
}

bool ChatHistory::RemoveBlocked(MessageList& messages) const
{
    // Without valid progress there is no block list to ask, so the messages stay.
    if (!_progressManager->HasValidGameProgress())
        return false;
    const auto& profile = _progressManager->CurrentProgress().ProfileState;
    return std::erase_if(messages, [&](const ChatMessage& message) {
        // Notices of events have no player and are kept.
        return message.PlayerId && profile->IsPlayerBlocked(message.PlayerId);
    }) > 0;
}

} // namespace Client
