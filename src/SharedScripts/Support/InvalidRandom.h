/*
 * Implements the random source interface so that each call, whatever its arguments, ends in one
 * shared throwing function.
 */
#pragma once

#include "Support/IRandom.h"

namespace Support {

/// Given to operations that may not draw: every use throws a GameLogicException.
class InvalidRandom final : public IRandom {
public:
    static constexpr const char* Message = "Operation not allowed to use unsafe random source. Check "
                                           "[Pending]Operation.CanUseUnsafeRandom() for details.";

    // Reading the state throws too, although it draws nothing.
    int64_t GetState() const override { Refuse(); }
    int NextInt(int) override { Refuse(); }
    int NextIntInclusive(int, int) override { Refuse(); }
    int64_t NextLong(int64_t, int64_t) override { Refuse(); }
    int64_t NextLongInclusive(int64_t, int64_t) override { Refuse(); }
    int NextInt() override { Refuse(); }
    bool NextBool(Fix) override { Refuse(); }
    Fix NextFix(Fix) override { Refuse(); }
    Fix NextFixInclusive(Fix, Fix) override { Refuse(); }

private:
    // Must never return: noreturn is what lets the overrides above go without a return value.
    [[noreturn]] static void Refuse();
};

} // namespace Support
