/*
 * Supplies a repeatable random sequence and a noise function. The static methods of Random all
 * draw from one state, so each draw shifts what later callers get, and the same seed followed by
 * the same calls gives the same values. GradientNoise leaves that state alone: its result depends
 * only on the position.
 */
#include "Random.h"

#include "Quaternion.h"

namespace Engine {

namespace {

uint64_t state = 1;

uint64_t Scramble(uint64_t value)
{
    value = (value ^ value >> 30) * 0xBF58476D1CE4E5B9u;
    value = (value ^ value >> 27) * 0x94D049BB133111EBu;
    return value ^ value >> 31;
}

/// The contribution of a grid corner's gradient at a point beside it.
float Slope(int64_t cornerX, int64_t cornerY, float x, float y)
{
    // The hash depends only on the corner, so neighboring cells agree on its gradient and the
    // noise has no seams.
    const uint64_t hash = Scramble(uint64_t(cornerX) * 0x9E3779B97F4A7C15u ^ Scramble(uint64_t(cornerY)));
    const float angle = float(hash >> 40) * (360.0f / float(1 << 24)) * DegreesToRadians;
    return std::cos(angle) * (x - float(cornerX)) + std::sin(angle) * (y - float(cornerY));
}

float Fade(float t)
{
    // Runs from 0 to 1 with slope 0 at both ends, which keeps the noise smooth across cell
    // borders.
    return t * t * t * (t * (t * 6 - 15) + 10);
}

} // namespace

void Random::Seed(uint64_t seed)
{
    state = seed;
}

uint64_t Random::Next()
{
    state += 0x9E3779B97F4A7C15u;
    return Scramble(state);
}

float Random::Value()
{
    // A float holds 24-bit integers exactly; dividing by the largest one makes 1 reachable.
    constexpr uint32_t Largest = (1u << 24) - 1;
    return float(Next() >> 40) / float(Largest);
}

float Random::Range(float min, float max)
{
    const float value = Value();
    return min * (1 - value) + max * value;
}

int Random::Index(int count)
{
    // Scales the upper 32 bits to the count without a remainder: half of their range with count 6
    // gives 3.
    return count > 0 ? int((Next() >> 32) * uint64_t(count) >> 32) : 0;
}

Vector2 Random::PointInUnitCircle()
{
    // The root spreads points evenly by area; a plain radius would crowd them at the center.
    const float radius = std::sqrt(Value());
    const float angle = Value() * 360 * DegreesToRadians;
    return Vector2 {std::cos(angle), std::sin(angle)} * radius;
}

float GradientNoise(float x, float y)
{
    const float left = std::floor(x);
    const float bottom = std::floor(y);
    const int64_t i = int64_t(left);
    const int64_t j = int64_t(bottom);
    const float fadeX = Fade(x - left);
    const float fadeY = Fade(y - bottom);
    const float low = std::lerp(Slope(i, j, x, y), Slope(i + 1, j, x, y), fadeX);
    const float high = std::lerp(Slope(i, j + 1, x, y), Slope(i + 1, j + 1, x, y), fadeX);
    // Gradients of length 1 give at most the square root of one half.
    return 0.5f + std::lerp(low, high, fadeY) * 0.70710678f;
}

} // namespace Engine
