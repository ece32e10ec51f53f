/*
 * Draws reproducible numbers from two shift registers that advance together. Every draw goes
 * through Step, and the ranged methods reduce a plain draw to their range, so the same state and
 * the same order of calls give the same results. An extra or missing draw shifts everything that
 * follows.
 */
#include "Support/DeterministicRandom.h"

#include "Support/Json/JsonInfo.h"

namespace Support {

static constexpr uint32_t Mask32 = 0xB4BCD35C;
static constexpr uint32_t Mask31 = 0x7A5BC2E3;

DeterministicRandom DeterministicRandom::WithSeed(int seed)
{
    constexpr int Factor = 0x45D9F3B;
    const int first = (seed ^ seed >> 16) * Factor;
    const int second = (first ^ first >> 16) * Factor;
    const int third = second ^ second >> 16;
    DeterministicRandom random;
    random._lfsr32 = uint32_t(third + 1);
    random._lfsr31 = uint32_t(first);
    return random;
}

DeterministicRandom DeterministicRandom::WithState(int64_t state)
{
    DeterministicRandom random;
    random.SetState(state);
    return random;
}

void DeterministicRandom::SetState(int64_t state)
{
    // The low half goes to the first register and the high half to the second, mirroring GetState.
    _lfsr32 = uint32_t(state);
    _lfsr31 = uint32_t(state >> 32);
}

// Negating the lowest bit gives either all ones or 0, so the mask is applied only when a 1 is
// shifted out: 2 becomes 1, while 3 becomes 1 ^ mask. A register at 0 stays there.
uint32_t DeterministicRandom::ShiftLSFR(uint32_t& lfsr, uint32_t mask)
{
    // No branch: the bits are random, so it would be mispredicted half of the time.
    return lfsr = lfsr >> 1 ^ (mask & -(lfsr & 1));
}

void DeterministicRandom::Step()
{
    // The first register moves two places for each one of the second; changing this would change
    // every sequence.
    ShiftLSFR(_lfsr32, Mask32);
    ShiftLSFR(_lfsr32, Mask32);
    ShiftLSFR(_lfsr31, Mask31);
}

uint32_t DeterministicRandom::NextUInt()
{
    Step();
    return _lfsr32 ^ _lfsr31;
}

int DeterministicRandom::NextInt()
{
    // The second register has 31 bits after a step, so the number is not negative.
    Step();
    return int((_lfsr32 & INT32_MAX) ^ _lfsr31);
}

int64_t DeterministicRandom::NextLong()
{
    // Two statements fix the order of the draws, which a single expression would leave to the
    // compiler. The high half is never negative, so neither is the result.
    const int64_t high = NextInt();
    const uint32_t low = NextUInt();
    return high << 32 | low;
}

int DeterministicRandom::NextInt(int maxExclusive)
{
    return RemainderOrDividend(NextInt(), maxExclusive);
}

int DeterministicRandom::NextIntInclusive(int minInclusive, int maxInclusive)
{
    // For 3 to 5 the width is 3, so a draw of 10 leaves 1 and gives 4.
    return minInclusive + RemainderOrDividend(NextInt(), maxInclusive - minInclusive + 1);
}

int64_t DeterministicRandom::NextLong(int64_t minInclusive, int64_t maxExclusive)
{
    return minInclusive + RemainderOrDividend(NextLong(), maxExclusive - minInclusive);
}

int64_t DeterministicRandom::NextLongInclusive(int64_t minInclusive, int64_t maxInclusive)
{
    return minInclusive + RemainderOrDividend(NextLong(), maxInclusive - minInclusive + 1);
}

bool DeterministicRandom::NextBool(Fix probability)
{
    // Compared in 64 bits, so a raw probability of 0 or less never succeeds and one of 2^32 or
    // more always does.
    return int64_t(NextUInt()) < probability.GetRaw();
}

Fix DeterministicRandom::NextFix(Fix maxExclusive)
{
    return Fix(RemainderOrDividend(NextLong(), maxExclusive.GetRaw()));
}

Fix DeterministicRandom::NextFixInclusive(Fix minInclusive, Fix maxInclusive)
{
    return Fix(NextLongInclusive(minInclusive.GetRaw(), maxInclusive.GetRaw()));
}

std::string DeterministicRandom::ToString() const
{
    return std::to_string(GetState());
}

JsonInfo DeterministicRandom::GetJsonInfo()
{
    return Describe<DeterministicRandom>("DeterministicRandom")
        .Accessor<&DeterministicRandom::GetState, &DeterministicRandom::SetState>("state");
}

} // namespace Support
