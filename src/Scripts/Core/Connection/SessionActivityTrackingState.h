#pragma once

#include "Networking/Messages/ProgressMessages.h"

#include <utility>

namespace Client {

/// Counts what the player did since the last progress update, which takes the numbers along.
class SessionActivityTrackingState {
public:
    void IncShoppingViewOpenCount() { ++_data.ShoppingViewOpenCount; }
    void IncChatMessageSent() { ++_data.ChatMessagesSentCount; }

    /// Begins to count anew.
    Networking::SessionActivityTrackingData GetTrackingData() { return std::exchange(_data, {}); }

private:
    Networking::SessionActivityTrackingData _data;
};

} // namespace Client
