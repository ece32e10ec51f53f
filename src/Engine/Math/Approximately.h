#pragma once

#include <algorithm>
#include <cmath>
#include <limits>

namespace Engine {

/// Whether two numbers differ only by rounding errors.
inline bool Approximately(float a, float b)
{
    constexpr float Smallest = std::numeric_limits<float>::denorm_min();
    return std::fabs(b - a) < std::max(1e-6f * std::max(std::fabs(a), std::fabs(b)), 8 * Smallest);
}

} // namespace Engine
