#pragma once

#include "GameLogic/Ids.h"
#include "GameLogic/ProgressPointer.h"

namespace GameLogic {

class TimedResourceConfiguration;

DEFINE_ENUM(TimedResourceType, PveEnergy = 1, PvpEnergy = 2, QuestEnergy = 3, VideoAds = 4, HordeEnergy = 5);

/// An amount that refills over time up to a capacity. Only the last change is stored; the current amount is computed
/// from the time.
class TimedResourceState {
public:
    void Init(TimedResourceType type, GameProgress& progress, const TimedResourceConfiguration& configuration,
        bool firstTime, bool fillToMaxCapacity, bool fixedRefillTimes);

    int GetCurrentAmount() const;
    int MaxCapacity() const;
    bool IsFull() const { return GetCurrentAmount() >= MaxCapacity(); }
    int64_t GetSecondsToNextUpdate() const;
    /// Minus one interval when the resource is full.
    int64_t GetSecondsUntilFull() const;

    /// Adds or removes; anything above the capacity is lost.
    void AddAmount(int amount);
    /// Stores the amount that was produced until now.
    void CatchUp();
    void Reset(int lastUpdateAmount, int64_t lastUpdateTime);

    static JsonInfo GetJsonInfo();

private:
    int ElapsedIntervalsSinceLastUpdate() const;
    void RecordChange(int delta, int amount);

    TimedResourceType _timedResourceType {};
    ProgressPointer _progress;
    int _productionIntervalSeconds = 0;
    int _productionIntervalAmount = 0;
    bool _fixedRefillTimes = false;
    int _lastUpdateAmount = 0;
    /// Seconds.
    int64_t _lastUpdateTime = 0;
};

} // namespace GameLogic
