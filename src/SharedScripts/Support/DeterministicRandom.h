#pragma once

#include "Support/IRandom.h"

namespace Support {

class JsonInfo;

/// The random generator of the game's rules: two shift registers, saved as one number with whatever owns them.
///
/// A range takes the plain remainder of a draw. That is slightly biased towards low values, and a range of one value
/// draws too: both sides rely on it. A copy would repeat the same numbers, so it is only made by name.
class DeterministicRandom final : public IRandom {
public:
    /// Gives nothing but 0 until its state is set.
    DeterministicRandom() = default;
    DeterministicRandom(DeterministicRandom&&) = default;
    DeterministicRandom& operator=(DeterministicRandom&&) = default;

    static DeterministicRandom WithSeed(int seed);
    static DeterministicRandom WithState(int64_t state);
    DeterministicRandom Copy() const { return WithState(GetState()); }

    int64_t GetState() const override { return int64_t(uint64_t(_lfsr31) << 32 | _lfsr32); }
    void SetState(int64_t state);

    int NextInt() override;
    uint32_t NextUInt();
    /// From 0 up; the first of two draws gives the high half.
    int64_t NextLong();

    int NextInt(int maxExclusive) override;
    int NextIntInclusive(int minInclusive, int maxInclusive) override;
    int64_t NextLong(int64_t minInclusive, int64_t maxExclusive) override;
    int64_t NextLongInclusive(int64_t minInclusive, int64_t maxInclusive) override;
    bool NextBool(Fix probability) override;
    Fix NextFix(Fix maxExclusive) override;
    Fix NextFixInclusive(Fix minInclusive, Fix maxInclusive) override;

    std::string ToString() const;
    static JsonInfo GetJsonInfo();

private:
    static uint32_t ShiftLSFR(uint32_t& lfsr, uint32_t mask);
    void Step();

    uint32_t _lfsr32 = 0;
    uint32_t _lfsr31 = 0;
};

} // namespace Support
