/*
 * Each kill starts or feeds a time frame, and each tick shortens it. It ends through StopCombo,
 * either because enough kills were made or because the time ran out. Only the number of combos
 * outlasts it, and that number selects the next requirement.
 */
#include "GameLogic/Battle/Simulation/ComboCounter.h"

namespace GameLogic {

ComboCounter::ComboCounter(int ticksPerSecond, int comboTimeFrameTicks, List<int> comboKillRequirementSequence)
    : _ticksPerSecond(ticksPerSecond),
      _comboTimeFrameTicks(comboTimeFrameTicks),
      _comboKillRequirementSequence(std::move(comboKillRequirementSequence))
{
}

int ComboCounter::ComboKillRequirement() const
{
    // The sequence needs at least one entry. With 3 and 5, the first combo takes 3 kills and each
    // later one 5.
    return _comboKillRequirementSequence[std::min(_comboCount, _comboKillRequirementSequence.Count() - 1)];
}

void ComboCounter::MonsterKilled(int tick)
{
    if (tick == _lastComboReachedTick)
        return;
    // The time runs from the first kill; further kills do not extend it.
    if (!_comboTimerActive) {
        _comboTimerActive = true;
        _comboTimeLeftTicks = _comboTimeFrameTicks;
    }
    if (++_comboKills < ComboKillRequirement())
        return;
    _lastComboReachedTick = tick;
    // Must come before the call, which reports the new number.
    ++_comboCount;
    OnComboReached(_comboCount);
    StopCombo();
}

void ComboCounter::SimulationTicked()
{
    if (_comboTimerActive && --_comboTimeLeftTicks <= 0)
        StopCombo();
}

void ComboCounter::StopCombo()
{
    _comboTimerActive = false;
    _comboKills = 0;
    _comboTimeLeftTicks = _comboTimeFrameTicks;
}

ComboStatus ComboCounter::ComboStatus() const
{
    return {.ComboCount = _comboCount,
        .ComboKills = _comboKills,
        .ComboKillRequirement = ComboKillRequirement(),
        .ComboTimeFrameSeconds = Fix::FromInt(_comboTimeFrameTicks) / _ticksPerSecond,
        .ComboTimeLeftSeconds = Fix::FromInt(_comboTimeLeftTicks) / _ticksPerSecond,
        .ComboActive = _comboTimerActive};
}

} // namespace GameLogic
