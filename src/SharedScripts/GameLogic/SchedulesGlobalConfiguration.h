#pragma once

#include "GameLogic/Ids.h"
#include "Support/IndexedDictionary.h"

namespace GameLogic {

DEFINE_ENUM(RecurringScheduleType, None);

DEFINE_ENUM(WeekOfMonth, First, Second, Third, Fourth);

DEFINE_ENUM(DayOfWeek, Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday);

/// An event with its start and end, in seconds of server time.
class ScheduleEntry {
public:
    virtual ~ScheduleEntry() = default;

    std::string Identifier;
    int64_t StartTime = 0;
    int64_t EndTime = 0;
    RecurringScheduleType ScheduleType {};

    virtual bool IsActive(int64_t gameTime) const { return StartTime <= gameTime && gameTime < EndTime; }
    bool EndedRecentlyOrInProgress(int64_t currentTime, int daysBuffer) const;
};

/// The times of an event that repeats every month or cycle.
class RecurringScheduleConfiguration {
public:
    WeekOfMonth Week {};
    DayOfWeek Day {};
    int TimeOfDay = 0;
    int RotationIndexOffset = 0;
    int Duration = 0;
    int SkippedMonthsBetweenEvents = 0;
    int SkippedCyclesBetweenFullRotation = 0;
    bool Use28DayRotation = false;
    int SkippedCyclesShift = 0;

    static JsonInfo GetJsonInfo();
};

/// How far ahead recurring events are scheduled, and the resulting entries.
class SchedulesGlobalConfiguration {
public:
    using EndTimes = IndexedDictionary<RecurringScheduleType, int64_t>;

    int GeneratedScheduleTimeSpanSeconds = 0;
    int EditorWarningThresholdSeconds = 0;
    int ServerWarningThresholdSeconds = 0;

    void Init();

    /// All entries, ordered by start, end and identifier. Throws, since no schedule type has a generator yet.
    const List<Ref<ScheduleEntry>>& GetAllRecurringSchedules();
    void AddSchedules(const List<Ref<ScheduleEntry>>& entries, RecurringScheduleType scheduleType);

    /// The latest end among the entries of the type, 0 when there are none.
    int64_t GetLastEndTime(RecurringScheduleType scheduleType) const;
    EndTimes GetSchedulesEndTimes() const;
    /// The type with the earliest end. The first pair is taken even when its type is excluded.
    static EndTimes::Entry GetFirstExpiringSchedule(
        const EndTimes& endTimeToSchedule, const List<RecurringScheduleType>& excludedTypes);

    static JsonInfo GetJsonInfo();

private:
    void GenerateSchedules(RecurringScheduleType scheduleType);

    List<Ref<ScheduleEntry>> _allSchedules;
    bool _isBuilt = false;
};

} // namespace GameLogic
