/*
 * Works out a timer's state on demand from its start, unit duration, amount and the progress's
 * time; nothing ticks between calls. Skipping and collecting move the start, and the other figures
 * follow from it. Init must come before any call that needs the current time.
 */
#include "GameLogic/Items/GameTimer.h"

#include "GameLogic/GameProgress.h"
#include "GameLogic/Items/InventoryState.h"
#include "Support/Division.h"
#include "Support/GLH.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

JsonInfo GameTimer::GetJsonInfo()
{
    return Describe<GameTimer>("GameTimer")
        .Member("t", &GameTimer::StartTime)
        .Member("d", &GameTimer::UnitDuration)
        .Member("c", &GameTimer::UnitSkipCost)
        .Member("a", &GameTimer::TotalAmount)
        .Member("u", &GameTimer::Unskippable, Optional);
}

void GameTimer::Start(int64_t fullDuration, int fullSkipCost, int64_t timeAdjustment, bool unskippable)
{
    TotalAmount = 1;
    UnitSkipCost = fullSkipCost;
    Unskippable = unskippable;
    // A negative adjustment shortens the wait: 600 seconds with -100 leave 500.
    StartTime = Now() + timeAdjustment;
    UnitDuration = fullDuration;
}

int64_t GameTimer::SecondsLeft() const
{
    return std::max<int64_t>(EndTime() - Now(), 0);
}

int64_t GameTimer::UnitSecondsLeft() const
{
    return RemainderOrDividend(SecondsLeft(), UnitDuration);
}

int GameTimer::CurrentSkipCost() const
{
    const int64_t fullCost = FullSkipCost();
    if (fullCost <= 0)
        return 0;
    const int64_t fullDuration = FullDuration();
    // Adding half the divisor rounds to the nearest gem: a cost of 10 over 3600 seconds with 900
    // left gives 10800 / 3600 = 3.
    return int(std::max<int64_t>(Quotient(fullCost * SecondsLeft() + fullDuration / 2, fullDuration), 1));
}

bool GameTimer::CanGemSkip() const
{
    return Now() < EndTime() && _progress->Gems() >= CurrentSkipCost();
}

void GameTimer::Skip()
{
    GLH::AssertWithContext(!Unskippable, "Timer is unskippable");
    // Charge before moving the start; afterwards no time would be left and the cost would drop to
    // 1.
    _progress->InventoryState->ChangeBalance(CurrencyType::Gems, -CurrentSkipCost());
    StartTime = Now() - FullDuration();
}

int GameTimer::CompletedAmount() const
{
    const int64_t completed = Quotient(SecondsPassed(), UnitDuration);
    // With 3 units of 60 seconds, 130 seconds complete 2. A start in the future gives 0.
    return int(std::max<int64_t>(0, std::min<int64_t>(TotalAmount, completed)));
}

void GameTimer::Collect(int amount)
{
    GLH::Assert(CompletedAmount() >= amount);
    TotalAmount -= amount;
    // Keeps the end time: collecting 2 of 3 units of 60 seconds from 1000 leaves 1 unit from 1120,
    // still ending at 1180.
    StartTime += UnitDuration * amount;
}

void GameTimer::IncrementTotalAmount(int amount)
{
    // Must precede the increase, as FullDuration has to cover the old units alone.
    if (!Ticking())
        StartTime = Now() - FullDuration();
    TotalAmount += amount;
}

void GameTimer::DecrementTotalAmount(int amount)
{
    // At least one uncompleted unit must remain: with 3 units and 1 completed, 1 can go but not 2.
    GLH::Assert(CanDecrementTotalAmount(amount));
    TotalAmount -= amount;
}

bool GameTimer::ForceDecrementTotalAmount()
{
    if (CompletedAmount() < TotalAmount)
        --TotalAmount;
    // Completed units that await collection count here too.
    return TotalAmount > 0;
}

int64_t GameTimer::Now() const
{
    return _progress->Time;
}

} // namespace GameLogic
