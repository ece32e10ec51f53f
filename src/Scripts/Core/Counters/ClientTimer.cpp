/*
 * Computes a countdown of equal units from its start time and the server's clock. Nothing is
 * updated as time passes, so the same question can get another answer a second later.
 */
#include "Core/Counters/ClientTimer.h"

#include "GameLogic/Items/GameTimer.h"
#include "Networking/GameTime.h"
#include "Support/Division.h"

#include <algorithm>

namespace Client {

using Networking::GameTime;
using namespace Support;

ClientTimer::ClientTimer(int64_t fullDuration)
    : StartTime(GameTime::ServerTimeSeconds()), UnitDuration(fullDuration), TotalAmount(1)
{
}

ClientTimer ClientTimer::CloneWithAmountChange(const GameLogic::GameTimer& other, int amountChange)
{
    ClientTimer clone;
    clone.StartTime = other.StartTime;
    clone.UnitDuration = other.UnitDuration;
    clone.UnitSkipCost = other.UnitSkipCost;
    clone.TotalAmount = other.TotalAmount + amountChange;
    return clone;
}

int64_t ClientTimer::SecondsLeft() const
{
    return std::max<int64_t>(EndTime() - GameTime::ServerTimeSeconds(), 0);
}

int64_t ClientTimer::UnitSecondsLeft() const
{
    return RemainderOrDividend(SecondsLeft(), UnitDuration);
}

int ClientTimer::CurrentSkipCost() const
{
    const int64_t fullCost = FullSkipCost(), fullDuration = FullDuration();
    if (fullCost <= 0)
        return 0;
    // Half the duration is added to round to the nearest gem: of 10 gems for 100 seconds, 25
    // seconds left cost (250 + 50) / 100 = 3. A finished timer still gives 1.
    return int(std::max<int64_t>(Quotient(fullCost * SecondsLeft() + fullDuration / 2, fullDuration), 1));
}

int ClientTimer::CompletedAmount() const
{
    const int64_t units = Quotient(GameTime::ServerTimeSeconds() - StartTime, UnitDuration);
    // The inner max keeps the upper bound from falling below 0 after a negative amount change,
    // which std::clamp doesn't allow.
    return int(std::clamp<int64_t>(units, 0, std::max(TotalAmount, 0)));
}

} // namespace Client
