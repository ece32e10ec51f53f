#pragma once

#include "ChatHistory.h"

namespace GameLogic {

class AllianceEvent;

} // namespace GameLogic

namespace Client {

/// Turns what happens in an alliance into lines of its chat.
class ChatHelper {
public:
    /// Without those that nobody needs to read of.
    static ChatHistory::MessageList AllianceEventsToChatMessages(
        const Support::List<Support::Ref<GameLogic::AllianceEvent>>& events);
    /// None for an event that makes no line.
    static std::optional<QorCore::TextKey> GetAllianceEventText(const GameLogic::AllianceEvent& event);
    static ChatMessageType GetAllianceEventChatMessageType(const GameLogic::AllianceEvent& event);

    /// What a member wrote, for a text that shows markup: bold, italic and coloured words stay, all else is plain.
    static std::string GetShownText(std::string_view written);
};

} // namespace Client
