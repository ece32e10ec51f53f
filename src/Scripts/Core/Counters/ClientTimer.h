#pragma once

#include <cstdint>

namespace GameLogic {

class GameTimer;

} // namespace GameLogic

namespace Client {

/// A countdown of several units by the server's clock, independent of the rules.
class ClientTimer {
public:
    ClientTimer() = default;
    /// One unit, from now on.
    explicit ClientTimer(int64_t fullDuration);
    /// A copy with so many units more or less.
    static ClientTimer CloneWithAmountChange(const GameLogic::GameTimer& other, int amountChange);

    /// Seconds.
    int64_t StartTime = 0;
    int64_t UnitDuration = 0;
    /// Gems.
    int UnitSkipCost = 0;
    int TotalAmount = 0;

    bool Active() const { return StartTime > 0; }
    bool Ticking() const { return SecondsLeft() > 0; }
    bool Finished() const { return !Ticking(); }

    int64_t EndTime() const { return StartTime + FullDuration(); }
    int64_t FullDuration() const { return UnitDuration * TotalAmount; }
    int64_t SecondsLeft() const;
    /// Until the current unit is complete.
    int64_t UnitSecondsLeft() const;

    int FullSkipCost() const { return UnitSkipCost * TotalAmount; }
    /// The share of the full cost that is left, and at least one gem.
    int CurrentSkipCost() const;
    bool CanGemSkip() const { return Ticking(); }

    int CompletedAmount() const;
    bool CanCollect() const { return CompletedAmount() > 0; }
    bool CanDecrementTotalAmount(int amount) const { return amount + CompletedAmount() < TotalAmount; }
};

} // namespace Client
