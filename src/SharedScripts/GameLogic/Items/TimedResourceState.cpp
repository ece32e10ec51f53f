/*
 * Computes a refilling amount from the last stored amount, the time of that change and the
 * intervals elapsed since. Reading the amount changes nothing; AddAmount and CatchUp fold the
 * production so far into the stored pair and report it to the game progress. The capacity comes
 * from the progression configuration at each call. Init must run before the other methods, also
 * after loading, because the type, the progress and the interval are not saved.
 */
#include "GameLogic/Items/TimedResourceState.h"

#include "GameLogic/GameProgress.h"
#include "GameLogic/Items/TimedResourceConfiguration.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "Support/Division.h"
#include "Support/GLH.h"
#include "Support/IntSharedUtils.h"

namespace GameLogic {

JsonInfo TimedResourceState::GetJsonInfo()
{
    // The amount and its time belong together: the current amount can't be computed from one
    // without the other.
    return Describe<TimedResourceState>("TimedResourceState")
        .Member("lastUpdateAmount", &TimedResourceState::_lastUpdateAmount)
        .Member("lastUpdateTime", &TimedResourceState::_lastUpdateTime);
}

void TimedResourceState::Init(TimedResourceType type, GameProgress& progress,
    const TimedResourceConfiguration& configuration, bool firstTime, bool fillToMaxCapacity, bool fixedRefillTimes)
{
    // These fields come first because AddAmount below needs the type, the progress and the
    // interval.
    _timedResourceType = type;
    _progress = progress;
    _productionIntervalSeconds = configuration.ProductionIntervalSeconds;
    // At least 1, because CatchUp and GetSecondsUntilFull divide by it.
    _productionIntervalAmount = std::max(configuration.ProductionIntervalAmount, 1);
    _fixedRefillTimes = fixedRefillTimes;
    // Must precede the filling, which counts intervals from this time. Later starts keep the
    // loaded time, so that the time away counts as production.
    if (firstTime)
        _lastUpdateTime = progress.Time;
    if (fillToMaxCapacity)
        AddAmount(MaxCapacity());
}

// Counts and their products are 32 bits wide and wrap.

int TimedResourceState::ElapsedIntervalsSinceLastUpdate() const
{
    return int(Quotient(_progress->Time - _lastUpdateTime, int64_t(_productionIntervalSeconds)));
}

int TimedResourceState::GetCurrentAmount() const
{
    // The cap comes last: 8 stored, 1 per interval and 5 intervals make 13, which a capacity of 10
    // cuts to 10.
    return std::min(_lastUpdateAmount + _productionIntervalAmount * ElapsedIntervalsSinceLastUpdate(), MaxCapacity());
}

int TimedResourceState::MaxCapacity() const
{
    const ProgressionConfiguration& progression = *_progress->GetConfig()->Progression;
    switch (_timedResourceType) {
    case TimedResourceType::PveEnergy:
        return progression.MaxPveEnergy;
    case TimedResourceType::PvpEnergy:
        return progression.MaxPvpEnergy;
    case TimedResourceType::QuestEnergy:
        return progression.MaxQuestEnergy;
    case TimedResourceType::HordeEnergy:
        return progression.MaxHordeEnergy;
    // A video ad is either ready or not, so RecordChange reports it as a bool.
    case TimedResourceType::VideoAds:
        return 1;
    }
    return 0;
}

int64_t TimedResourceState::GetSecondsToNextUpdate() const
{
    if (!_fixedRefillTimes && IsFull())
        return 0;
    // With an interval of 600, a last update at 1000 and the time at 1750, one interval has
    // elapsed; the next ends at 2200, in 450 seconds.
    const int toNextInterval = _productionIntervalSeconds * (ElapsedIntervalsSinceLastUpdate() + 1);
    return std::max<int64_t>(0, _lastUpdateTime + toNextInterval - _progress->Time);
}

int64_t TimedResourceState::GetSecondsUntilFull() const
{
    // The first missing interval is already running, so only the others count in full. With 7 of
    // 10, 1 per 600 seconds and 450 seconds to the next, it takes 450 + 2 * 600 = 1650 seconds.
    const int intervals = (MaxCapacity() - GetCurrentAmount()) / _productionIntervalAmount;
    return GetSecondsToNextUpdate() + _productionIntervalSeconds * (intervals - 1);
}

void TimedResourceState::AddAmount(int amount)
{
    // Both are read before the stored pair changes, since the current amount depends on it.
    const int capacity = MaxCapacity();
    const int oldAmount = GetCurrentAmount();
    const int newAmount = std::min(IntSharedUtils::Add(oldAmount, amount), capacity);
    // A full resource produces nothing, so its interval starts with the change. Otherwise the time advances by whole
    // intervals, which keeps the progress towards the next unit.
    if (!_fixedRefillTimes && (_lastUpdateAmount == capacity || newAmount == capacity))
        _lastUpdateTime = _progress->Time;
    else
        _lastUpdateTime += _productionIntervalSeconds * ElapsedIntervalsSinceLastUpdate();
    // Set only now, because the choice above and the elapsed intervals need the old values.
    _lastUpdateAmount = newAmount;
    // Callers must not remove more than the current amount.
    GLH::AssertWithContext(newAmount >= 0, _timedResourceType);
    // The delta is what really changed: adding 5 to 8 of 10 reports 2.
    RecordChange(newAmount - oldAmount, newAmount);
}

void TimedResourceState::CatchUp()
{
    const int amount = GetCurrentAmount();
    if (amount == _lastUpdateAmount)
        return;
    // Advances by the intervals that were used, not by all that elapsed. From 8 to a capacity of
    // 10, at 1 per 600 seconds, it moves 1200 seconds, even if 5 intervals have passed.
    _lastUpdateTime += (amount - _lastUpdateAmount) / _productionIntervalAmount * _productionIntervalSeconds;
    _lastUpdateAmount = amount;
    // The delta is 0 because nothing was added or spent; production only became stored.
    RecordChange(0, amount);
}

void TimedResourceState::Reset(int lastUpdateAmount, int64_t lastUpdateTime)
{
    // Sets the pair as given, without applying the capacity or recording a change.
    _lastUpdateAmount = lastUpdateAmount;
    _lastUpdateTime = lastUpdateTime;
}

void TimedResourceState::RecordChange(int delta, int amount)
{
    switch (_timedResourceType) {
    case TimedResourceType::PveEnergy:
        return _progress->RecordChange(New<PveEnergyChangedEvent>(delta, amount));
    case TimedResourceType::PvpEnergy:
        return _progress->RecordChange(New<PvpEnergyChangedEvent>(delta, amount));
    case TimedResourceType::QuestEnergy:
        return _progress->RecordChange(New<QuestEnergyChangedEvent>(delta, amount));
    case TimedResourceType::HordeEnergy:
        return _progress->RecordChange(New<HordeEnergyChangedEvent>(delta, amount));
    case TimedResourceType::VideoAds:
        return _progress->RecordChange(New<VideoAdsChangedEvent>(amount > 0));
    }
}

} // namespace GameLogic
