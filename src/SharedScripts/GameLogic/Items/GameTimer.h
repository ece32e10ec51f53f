#pragma once

#include "GameLogic/ProgressPointer.h"

#include <cstdint>

namespace Support {
class JsonInfo;
}

namespace GameLogic {

using namespace Support;

/// A countdown of one or more equal units, one after the other, which can be skipped for gems. Times are whole seconds.
class GameTimer {
public:
    static constexpr int SecondsPerHour = 3600;

    void Init(GameProgress& progress) { _progress = progress; }

    void Start(int64_t fullDuration, int fullSkipCost, int64_t timeAdjustment = 0, bool unskippable = false);
    void Stop() { StartTime = 0; }

    /// 0 while the timer does not run.
    int64_t StartTime = 0;
    int64_t UnitDuration = 0;
    /// Gems.
    int UnitSkipCost = 0;
    int TotalAmount = 0;
    bool Unskippable = false;

    bool Active() const { return StartTime > 0; }
    bool Ticking() const { return Active() && Now() < EndTime(); }
    bool Finished() const { return Active() && Now() >= EndTime(); }

    int64_t EndTime() const { return StartTime + FullDuration(); }
    int64_t FullDuration() const { return UnitDuration * TotalAmount; }
    int64_t SecondsLeft() const;
    int64_t SecondsPassed() const { return Now() - StartTime; }
    /// The rest of the running unit.
    int64_t UnitSecondsLeft() const;

    // Skipping costs the remaining share of the full cost, and at least one gem.

    int FullSkipCost() const { return UnitSkipCost * TotalAmount; }
    int CurrentSkipCost() const;
    bool CanGemSkip() const;
    void Skip();

    // The units.

    int CompletedAmount() const;
    bool CanCollect() const { return CompletedAmount() > 0; }
    void Collect(int amount);
    /// When the timer isn't ticking, its units count as completed and the new ones start now.
    void IncrementTotalAmount(int amount);
    bool CanDecrementTotalAmount(int amount) const { return TotalAmount - amount - CompletedAmount() > 0; }
    void DecrementTotalAmount(int amount);
    /// Removes a unit that is not completed; false when none is left.
    bool ForceDecrementTotalAmount();
    void AdjustUnitDuration(int64_t delta) { UnitDuration += delta; }

    static JsonInfo GetJsonInfo();

private:
    int64_t Now() const;

    ProgressPointer _progress;
};

} // namespace GameLogic
