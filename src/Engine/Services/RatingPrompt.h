#pragma once

#include "Engine/Core/Event.h"

#include <string>

namespace Engine {

/// Decides when to ask players for a rating, and opens the store for it.
class RatingPrompt {
public:
    virtual ~RatingPrompt() = default;

    virtual void SetApplicationName(const std::string&) { }
    virtual bool ShouldPrompt() { return false; }
    /// Raises Prompted if there is a network.
    virtual void Prompt() { }
    /// The player should be asked now.
    Event<> Prompted;

    // The player's answer.
    virtual void Rate() { }
    virtual void Decline() { }
    virtual void RemindLater() { }
};

} // namespace Engine
