#pragma once

#include "Support/Fix.h"

namespace Support {

/// Where the rules draw their random numbers from. Client and server get the same numbers only if they make the same
/// draws in the same order, so write one draw per statement.
class IRandom {
public:
    virtual ~IRandom() = default;

    virtual int64_t GetState() const = 0;

    virtual int NextInt(int maxExclusive) = 0;
    virtual int NextIntInclusive(int minInclusive, int maxInclusive) = 0;
    virtual int64_t NextLong(int64_t minInclusive, int64_t maxExclusive) = 0;
    virtual int64_t NextLongInclusive(int64_t minInclusive, int64_t maxInclusive) = 0;
    /// Any number from 0 up.
    virtual int NextInt() = 0;
    virtual bool NextBool(Fix probability) = 0;
    virtual Fix NextFix(Fix maxExclusive) = 0;
    virtual Fix NextFixInclusive(Fix minInclusive, Fix maxInclusive) = 0;
};

} // namespace Support
