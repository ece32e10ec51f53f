/*
 * Integer-only arithmetic that carries fractions as thousandths. The functions are independent of
 * one another and keep no state. Quotient does the divisions whose divisor is a parameter or
 * changes in a loop.
 */
#include "Support/MathSharedUtils.h"

#include "Support/Division.h"

namespace Support {

int64_t MathSharedUtils::MapClamped(
    int64_t value, int64_t lowerLimit, int64_t upperLimit, int64_t mappedLowerLimit, int64_t mappedUpperLimit)
{
    if (lowerLimit == upperLimit)
        return mappedLowerLimit;
    // The value 5 in 0 to 20 gives 250, which maps to 125 in 100 to 200.
    int64_t part = Quotient((value - lowerLimit) * 1000, upperLimit - lowerLimit);
    part = part < 0 ? 0 : part > 1000 ? 1000 : part;
    return mappedLowerLimit + part * (mappedUpperLimit - mappedLowerLimit) / 1000;
}

int MathSharedUtils::IntegerSqrt(int value)
{
    if (value == 0)
        return 0;
    // Newton's method, coming down from above: for 10 the root goes 6, 3 and stops there because
    // the next step is 3 again.
    int root = value / 2 + 1;
    for (;;) {
        const int next = (root + Quotient(value, root)) / 2;
        if (next >= root)
            return root;
        root = next;
    }
}

int MathSharedUtils::IntegerCeilDivision(int n, int d)
{
    return Quotient(n + d - 1, d);
}

int MathSharedUtils::IntegerFloorDivision(int n, int d)
{
    return Quotient(n - d + 1, d);
}

int MathSharedUtils::Log10PerMil(int valuePerMil)
{
    if (valuePerMil <= 0)
        throw ArgumentOutOfRangeException("No logarithm of " + std::to_string(valuePerMil));
    int result = 0;
    for (; valuePerMil >= 1000; valuePerMil /= 10)
        result += 1000;
    // Brings the value to 317 to 3160, around 1000, where the series is most exact. 2000 goes to
    // 200 and back to 2000, and gives 333 * 868 / 1000 = 289.
    for (; valuePerMil < 317; valuePerMil *= 10)
        result -= 1000;
    // The first term of a series for the natural logarithm, times 0.4343.
    return result + (valuePerMil * 1000 - 1000000) / (valuePerMil + 1000) * 868 / 1000;
}

int MathSharedUtils::StackPerMilMultipliersAdditively(const List<int>& multipliersPerMil)
{
    int sum = 1000;
    for (const int multiplier : multipliersPerMil)
        sum += multiplier - 1000;
    return sum > 0 ? sum : 0;
}

int MathSharedUtils::ExponentiallyDecayingChance(int startingChance, int decayFactor, int attempt, int floor)
{
    // Scaled by 1000 so that repeated division loses little: 500 with factor 10 and floor 100 goes
    // 400000, 360000, 324000 and gives 424 after two attempts.
    int above = (startingChance - floor) * 1000;
    for (int i = 0; i < attempt; ++i)
        above = Quotient(above * (decayFactor - 1), decayFactor);
    return floor + above / 1000;
}

} // namespace Support
