#pragma once

#include "Engine/Core/Event.h"

#include <string>

namespace Engine {

/// Decides when players are asked for a rating, and takes them to the store.
class RatingPrompt {
public:
    virtual ~RatingPrompt() = default;

    virtual void SetApplicationName(const std::string&) { }
    virtual bool ShouldPrompt() { return false; }
    /// Raises the event below when the network is there.
    virtual void Prompt() { }
    /// The time has come to ask the player.
    Event<> Prompted;

    // The player's answer.
    virtual void Rate() { }
    virtual void Decline() { }
    virtual void RemindLater() { }
};

} // namespace Engine
