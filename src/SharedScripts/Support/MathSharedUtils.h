#pragma once

#include "Support/List.h"

namespace Support {

/// Integer maths of the rules. Values "per mil" are thousandths: 1500 is 1.5, or 50 % more.
class MathSharedUtils {
public:
    /// The lower limit wins when the limits cross.
    static constexpr int Clamp(int value, int min, int max)
    {
        const int capped = value < max ? value : max;
        return capped > min ? capped : min;
    }

    /// Maps a value from one range to another, in steps of a thousandth.
    static int64_t MapClamped(
        int64_t value, int64_t lowerLimit, int64_t upperLimit, int64_t mappedLowerLimit, int64_t mappedUpperLimit);

    static int IntegerSqrt(int value);
    static int IntegerCeilDivision(int n, int d);
    /// Gives the floor only for n <= 0; above that, one less than the ceiling.
    static int IntegerFloorDivision(int n, int d);

    /// Roughly 1000 times the decimal logarithm of a value per mil, which must be above 0.
    static int Log10PerMil(int valuePerMil);

    /// 1200 and 1300 give 1500.
    static int StackPerMilMultipliersAdditively(const List<int>& multipliersPerMil);

    /// Each attempt takes one part in decayFactor off what the chance has above the floor.
    static int ExponentiallyDecayingChance(int startingChance, int decayFactor, int attempt, int floor);
};

} // namespace Support
