#pragma once

#include "Networking/Messages/Message.h"

namespace Networking {

/// A log entry or a step of the player, for the developers.
class ClientEvent {
public:
    /// In UTF-16 units, with an allowance for what is not text.
    static constexpr int MaxRecordSize = 2048;

    ClientEvent() = default;
    ClientEvent(std::string category, std::string eventType, int64_t timestamp, std::string message);
    ClientEvent(std::string category, std::string eventType, int64_t timestamp, int sameFrameIndex,
        std::optional<std::string> message, std::optional<std::string> location,
        std::optional<std::string> engineObjectName, std::optional<std::string> group);

    std::string Category;
    std::string EventType;
    /// Milliseconds.
    int64_t Timestamp = 0;
    /// Tells events of one frame apart.
    int SameFrameIndex = 0;
    std::optional<std::string> Message;
    /// How often the same event came again.
    int DuplicateCount = 0;
    std::optional<std::string> Location;
    /// The scene object that logged the event.
    std::optional<std::string> EngineObjectName;
    std::optional<std::string> Build;
    std::optional<std::string> Os;
    std::optional<std::string> Group;
    std::optional<std::string> ExHash;

    /// Not sent: each side measures for itself.
    int Size = 0;

    /// Measures the event, and shortens or drops texts that make it too large.
    void ForceSizeLimits();

    static Support::JsonInfo GetJsonInfo();

private:
    void RemoveIfTooLarge(std::optional<std::string>& field, int sizeMultiplier);
};

} // namespace Networking
