#pragma once

#include "Support/Fix.h"
#include "Support/List.h"

#include <functional>

namespace GameLogic {

using namespace Support;

/// The state of the combos, for the screen.
struct ComboStatus {
    int ComboCount = 0;
    int ComboKills = 0;
    int ComboKillRequirement = 0;
    Fix ComboTimeFrameSeconds;
    Fix ComboTimeLeftSeconds;
    bool ComboActive = false;
};

/// Counts quick kills. Enough of them within the time frame are a combo, and each combo needs more.
class ComboCounter {
public:
    /// Called with the number of combos so far.
    std::function<void(int comboCount)> OnComboReached;

    ComboCounter(int ticksPerSecond, int comboTimeFrameTicks, List<int> comboKillRequirementSequence);

    /// Further kills in the tick of a combo do not count, nor do kills in tick 0.
    void MonsterKilled(int tick);
    void SimulationTicked();

    GameLogic::ComboStatus ComboStatus() const;

private:
    int ComboKillRequirement() const;
    void StopCombo();

    const int _ticksPerSecond;
    const int _comboTimeFrameTicks;
    /// By the number of combos so far; the last entry holds for all later ones.
    const List<int> _comboKillRequirementSequence;
    int _comboTimeLeftTicks = 0;
    bool _comboTimerActive = false;
    int _lastComboReachedTick = 0;
    int _comboKills = 0;
    int _comboCount = 0;
};

} // namespace GameLogic
