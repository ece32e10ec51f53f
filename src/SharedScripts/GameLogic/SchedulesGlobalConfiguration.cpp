/*
 * Manages a cached list of event entries and works out when each schedule type runs out. A flag
 * tells whether the list is complete, and Init resets both so that the next request starts over.
 * The end time queries scan the list as it stands and do not start a build, so their results
 * depend on what has been added before.
 */
#include "GameLogic/SchedulesGlobalConfiguration.h"

#include "Support/Json/JsonInfo.h"
#include "Support/Text.h"

#include <algorithm>

namespace GameLogic {

constexpr int64_t SecondsPerDay = 86400;

bool ScheduleEntry::EndedRecentlyOrInProgress(int64_t currentTime, int daysBuffer) const
{
    // The buffer extends the end only. An entry that ended at 1000000 still counts with a buffer
    // of 2 days until 1172800, as 2 * 86400 is 172800. An entry that starts exactly now does not
    // count yet.
    return StartTime < currentTime && EndTime >= currentTime - daysBuffer * SecondsPerDay;
}

JsonInfo RecurringScheduleConfiguration::GetJsonInfo()
{
    using Self = RecurringScheduleConfiguration;
    return Describe<Self>("RecurringScheduleConfiguration")
        .Member("week", &Self::Week, Optional)
        .Member("day", &Self::Day, Optional)
        .Member("timeOfDay", &Self::TimeOfDay, Optional)
        .Member("rotationIndexOffset", &Self::RotationIndexOffset, Optional)
        .Member("duration", &Self::Duration, Optional)
        .Member("skippedMonthsBetweenEvents", &Self::SkippedMonthsBetweenEvents, Optional)
        .Member("skippedCyclesBetweenFullRotation", &Self::SkippedCyclesBetweenFullRotation, Optional)
        .Member("use28DayRotation", &Self::Use28DayRotation, Optional)
        .Member("skippedCyclesShift", &Self::SkippedCyclesShift, Optional);
}

void SchedulesGlobalConfiguration::Init()
{
    _allSchedules.Clear();
    // Must be reset together with the list, or the next request would return the empty list as
    // finished.
    _isBuilt = false;
}

static bool IsBefore(const Ref<ScheduleEntry>& a, const Ref<ScheduleEntry>& b)
{
    if (a->StartTime != b->StartTime)
        return a->StartTime < b->StartTime;
    if (a->EndTime != b->EndTime)
        return a->EndTime < b->EndTime;
    // The identifier settles equal times, so the order does not depend on the order in which
    // entries were added.
    return CompareUtf16(a->Identifier, b->Identifier) < 0;
}

const List<Ref<ScheduleEntry>>& SchedulesGlobalConfiguration::GetAllRecurringSchedules()
{
    if (_isBuilt)
        return _allSchedules;
    // Removes what an interrupted build left behind, which would otherwise appear twice. Entries
    // added by hand before the build are dropped as well.
    _allSchedules.Clear();
    for (const EnumInfo::Member& type : EnumInfoOf(RecurringScheduleType()).Members())
        GenerateSchedules(RecurringScheduleType(type.Value));
    std::stable_sort(_allSchedules.begin(), _allSchedules.end(), IsBefore);
    _isBuilt = true;
    return _allSchedules;
}

void SchedulesGlobalConfiguration::GenerateSchedules(RecurringScheduleType scheduleType)
{
    throw GameLogicException("Unknown schedule type " + ToText(scheduleType));
}

void SchedulesGlobalConfiguration::AddSchedules(
    const List<Ref<ScheduleEntry>>& entries, RecurringScheduleType scheduleType)
{
    for (const Ref<ScheduleEntry>& entry : entries) {
        // The type is written into the shared entry itself, and GetLastEndTime filters by it.
        // Entries are appended without sorting.
        entry->ScheduleType = scheduleType;
        _allSchedules.Add(entry);
    }
}

int64_t SchedulesGlobalConfiguration::GetLastEndTime(RecurringScheduleType scheduleType) const
{
    int64_t lastEndTime = 0;
    for (const Ref<ScheduleEntry>& entry : _allSchedules) {
        if (entry->ScheduleType == scheduleType)
            lastEndTime = std::max(lastEndTime, entry->EndTime);
    }
    return lastEndTime;
}

SchedulesGlobalConfiguration::EndTimes SchedulesGlobalConfiguration::GetSchedulesEndTimes() const
{
    EndTimes endTimes;
    // Types without entries are listed too, with an end of 0, which ranks them as the earliest in
    // GetFirstExpiringSchedule.
    for (const EnumInfo::Member& type : EnumInfoOf(RecurringScheduleType()).Members())
        endTimes.Add(RecurringScheduleType(type.Value), GetLastEndTime(RecurringScheduleType(type.Value)));
    return endTimes;
}

SchedulesGlobalConfiguration::EndTimes::Entry SchedulesGlobalConfiguration::GetFirstExpiringSchedule(
    const EndTimes& endTimeToSchedule, const List<RecurringScheduleType>& excludedTypes)
{
    // Needs at least one pair. With ends of 500, 300 and 400 and the second type excluded, the
    // choice moves from 500 to 400. On equal ends the earlier pair stays.
    const auto first = endTimeToSchedule.GetAt(0);
    EndTimes::Entry choice {first.Key, first.Value};
    for (const auto& [type, endTime] : endTimeToSchedule) {
        if (endTime < choice.Value && !excludedTypes.Contains(type))
            choice = {type, endTime};
    }
    return choice;
}

JsonInfo SchedulesGlobalConfiguration::GetJsonInfo()
{
    using Self = SchedulesGlobalConfiguration;
    return Describe<Self>("SchedulesGlobalConfiguration")
        .Member("generatedScheduleTimeSpanSeconds", &Self::GeneratedScheduleTimeSpanSeconds)
        .Member("editorWarningThresholdSeconds", &Self::EditorWarningThresholdSeconds)
        .Member("serverWarningThresholdSeconds", &Self::ServerWarningThresholdSeconds);
}

} // namespace GameLogic
