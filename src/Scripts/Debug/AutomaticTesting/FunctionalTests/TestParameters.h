#pragma once

#include "GameLogic/Bag.h"

namespace Client {

/// A gift to the player, as the parameter of a test.
class Donation {
public:
    Donation() = default;
    explicit Donation(GameLogic::Bag bag) : Bag(std::move(bag)) { }
    /// From the JSON text of a bag.
    explicit Donation(const std::string& json);

    /// The source text that creates it.
    std::string ToDeclaration() const;

    GameLogic::Bag Bag;
};

/// A span of time, as the parameter of a test.
class TimeParameter {
public:
    TimeParameter(int totalSeconds) : TotalSeconds(totalSeconds) { }

    std::string ToString() const { return std::to_string(TotalSeconds); }

    int TotalSeconds;
};

} // namespace Client
