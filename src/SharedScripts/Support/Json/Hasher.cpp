#include "Support/Json/Hasher.h"

#include "Support/Text.h"

namespace Support {

/// The hash of characters that are one unit each. Their bits are added to the given ones.
template <typename Character> static uint32_t HashUnits(std::basic_string_view<Character> units, uint32_t& bits)
{
    const auto unit = [&units](size_t i) { return uint32_t(static_cast<std::make_unsigned_t<Character>>(units[i])); };
    uint32_t hash = Hasher::StringSeed;
    size_t i = 0;
    for (; i + 1 < units.size(); i += 2) {
        const uint32_t pair = (unit(i) << 16) + unit(i + 1);
        hash = Hasher::Mix(hash, pair);
        bits |= pair;
    }
    if (i < units.size()) {
        hash = Hasher::MixLast(hash, unit(i));
        bits |= unit(i);
    }
    return Hasher::FinalizeHash(hash, uint32_t(units.size()));
}

uint32_t Hasher::StringHash(std::string_view text)
{
    // Nearly every text is plain ASCII, whose bytes are its units.
    constexpr uint32_t BeyondAscii = 0xFF80FF80;
    uint32_t bits = 0;
    const uint32_t hash = HashUnits(text, bits);
    return bits & BeyondAscii ? HashUnits(std::u16string_view(ToUtf16(text)), bits) : hash;
}

} // namespace Support
