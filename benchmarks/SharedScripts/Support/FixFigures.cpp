/*
 * Measures how fast fixed-point arithmetic is compared with doubles, and how many random numbers
 * are drawn per second. Each function object has one overload per number type, and
 * SpeedAgainstDouble runs both over the same operands and divides the times. Fixed seeds give the
 * same inputs on each run.
 */
#include "Figures.h"
#include "Support/DeterministicRandom.h"
#include "Support/FixVector2.h"

#include <cmath>
#include <vector>

using namespace Support;

namespace {

constexpr int Count = 1024;

struct DoubleVector {
    double X;
    double Y;
};

/// The same numbers, of battle-like magnitudes and both signs, in both types.
struct Operands {
    Operands()
    {
        DeterministicRandom random = DeterministicRandom::WithSeed(7);
        for (int i = 0; i < Count; ++i) {
            // Drawn in separate statements, since the order of two draws within one argument list
            // would be left to the compiler.
            const Fix x = Fix::Random(random, Fix::FromInt(-20), Fix::FromInt(20));
            const Fix y = Fix::Random(random, Fix::FromInt(-20), Fix::FromInt(20));
            Fixes.emplace_back(x, y);
            // Converted rather than drawn again, so both loops calculate with the same values.
            Doubles.push_back({x.Double(), y.Double()});
        }
    }

    std::vector<FixVector2> Fixes;
    std::vector<DoubleVector> Doubles;
};

/// The speed of a function on fixed-point numbers relative to doubles, in sequence as in a battle.
template <typename Function> double SpeedAgainstDouble(Function function)
{
    const Operands operands;
    const auto seconds = SecondsPerCall({
        [&] {
            for (const FixVector2 operand : operands.Fixes)
                Keep(function(operand));
        },
        [&] {
            for (const DoubleVector operand : operands.Doubles)
                Keep(function(operand));
        },
    });
    // Above 1 the fixed-point version is the faster one: 2 us for doubles and 8 us for Fix give
    // 0.25.
    return seconds[1] / seconds[0];
}

struct Product {
    Fix operator()(FixVector2 v) const { return v.GetX() * v.GetY(); }
    double operator()(DoubleVector v) const { return v.X * v.Y; }
};

struct Quotient {
    Fix operator()(FixVector2 v) const { return v.GetX() / v.GetY(); }
    double operator()(DoubleVector v) const { return v.X / v.Y; }
};

struct Normalization {
    FixVector2 operator()(FixVector2 v) const { return FixVector2::NormalizeExpensive(v); }
    DoubleVector operator()(DoubleVector v) const
    {
        const double length = std::sqrt(v.X * v.X + v.Y * v.Y);
        return {v.X / length, v.Y / length};
    }
};

double MeasureDraws()
{
    DeterministicRandom random = DeterministicRandom::WithSeed(7);
    const auto draw = [&] {
        int sum = 0;
        for (int i = 0; i < Count; ++i)
            sum += random.NextInt(100);
        // The sum depends on each draw, so none of them can be left out.
        Keep(sum);
    };
    // One call makes 1024 draws, so 2 us per call are 1024 / 2e-6 / 1e6 = 512 million per second.
    return Count / SecondsPerCall({draw})[0] / 1e6;
}

const AddFigure product("fix.product-vs-double", "ratio", [] { return SpeedAgainstDouble(Product()); });
const AddFigure quotient("fix.quotient-vs-double", "ratio", [] { return SpeedAgainstDouble(Quotient()); });
const AddFigure normalization(
    "fix.normalization-vs-double", "ratio", [] { return SpeedAgainstDouble(Normalization()); });
const AddFigure draws("random.draws", "million/s", MeasureDraws);

} // namespace
