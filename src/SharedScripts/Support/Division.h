#pragma once

#include <concepts>

namespace Support {

// Division by numbers that come from data. The processor traps on a divisor of 0 and on the smallest number divided by
// -1; here the first gives 0 and the second wraps, on client and server alike.

template <std::signed_integral TA, std::signed_integral TB> constexpr auto Quotient(TA a, TB b) -> decltype(a / b)
{
    if (b == -1)
        return -decltype(a / b)(a);
    return b == 0 ? 0 : a / b;
}

/// The remainder has the sign of the dividend.
template <std::signed_integral TA, std::signed_integral TB> constexpr auto Remainder(TA a, TB b) -> decltype(a % b)
{
    return b == 0 || b == -1 ? 0 : a % b;
}

/// As Remainder, but a divisor of 0 leaves the dividend as it is.
template <std::signed_integral TA, std::signed_integral TB>
constexpr auto RemainderOrDividend(TA a, TB b) -> decltype(a % b)
{
    return b == 0 ? a : Remainder(a, b);
}

} // namespace Support
