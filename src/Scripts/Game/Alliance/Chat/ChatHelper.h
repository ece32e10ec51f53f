#pragma once

#include "ChatHistory.h"

namespace GameLogic {

class AllianceEvent;

} // namespace GameLogic

namespace Client {

/// Turns an alliance's events into messages of its chat.
class ChatHelper {
public:
    /// Skips events without a text.
    static ChatHistory::MessageList AllianceEventsToChatMessages(
        const Support::List<Support::Ref<GameLogic::AllianceEvent>>& events);
    /// None for an event that the chat doesn't show.
    static std::optional<QorCore::TextKey> GetAllianceEventText(const GameLogic::AllianceEvent& event);
    static ChatMessageType GetAllianceEventChatMessageType(const GameLogic::AllianceEvent& event);

    /// Keeps bold, italic and colour tags and escapes all other markup.
    static std::string GetShownText(std::string_view written);
};

} // namespace Client
