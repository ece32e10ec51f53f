#pragma once

#include "GameLogic/Bag.h"

namespace Client {

/// What a test would give the player.
class Donation {
public:
    Donation() = default;
    explicit Donation(GameLogic::Bag bag) : Bag(std::move(bag)) { }
    /// From the JSON text of a bag.
    explicit Donation(const std::string& json);

    /// The source text that makes it again.
    std::string ToDeclaration() const;

    GameLogic::Bag Bag;
};

/// By how much a test would move the time.
class TimeParameter {
public:
    TimeParameter(int totalSeconds) : TotalSeconds(totalSeconds) { }

    std::string ToString() const { return std::to_string(TotalSeconds); }

    int TotalSeconds;
};

} // namespace Client
