#pragma once

#include "Vector2.h"

#include <cstdint>

namespace Engine {

/// Random numbers for pictures and sounds. The game rules have their own source and never use this one.
class Random {
public:
    static void Seed(uint64_t seed);

    /// From 0 to 1, both included.
    static float Value();
    /// Both ends included.
    static float Range(float min, float max);
    /// From 0 to below the count; 0 for an empty range.
    static int Index(int count);
    static Vector2 PointInUnitCircle();

private:
    static uint64_t Next();
};

/// Smooth noise in the plane, about 0 to 1.
float GradientNoise(float x, float y);

} // namespace Engine
