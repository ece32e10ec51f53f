/*
 * Turns floating point into raw values and supplies the Fix members that need the full random or
 * text code.
 */
#include "Support/Fix.h"

#include "Support/IRandom.h"

#include <limits>
#include <string>

namespace Support {

template <std::floating_point T> static int64_t ToRaw(T value)
{
    constexpr T Limit = T(0x1p63);
    // Scaling can itself overflow: a finite float from 2^96 up becomes infinity here and so ends
    // as the smallest value.
    const T scaled = value * T(0x1p32);
    if (scaled > -Limit && scaled < Limit)
        return int64_t(scaled);
    // Infinity gives the smallest value, not the largest. The server does the same.
    if (scaled >= Limit && scaled <= std::numeric_limits<T>::max())
        return Fixed64::MaxValue;
    // Just NaN differs from itself, and it gives 0.
    return scaled == scaled ? Fixed64::MinValue : 0;
}

Fix Fix::FromFloat(float v)
{
    return Fix(ToRaw(v));
}

Fix Fix::FromDouble(double v)
{
    return Fix(ToRaw(v));
}

std::string Fix::ToString() const
{
    return Fixed64::ToString(_raw);
}

Fix Fix::Random(IRandom& random, Fix min, Fix max)
{
    return Fix(random.NextLong(min._raw, max._raw));
}

Fix Fix::RandomInclusive(IRandom& random, Fix min, Fix max)
{
    return Fix(random.NextLongInclusive(min._raw, max._raw));
}

} // namespace Support
