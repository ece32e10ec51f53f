#include "Support/Json/Hasher.h"

#include "Support/Text.h"

namespace Support {

template <typename Unit> static uint32_t HashUnits(const Unit* units, size_t length)
{
    uint32_t hash = Hasher::StringSeed;
    size_t i = 0;
    for (; i + 1 < length; i += 2)
        hash = Hasher::Mix(hash, (uint32_t(units[i]) << 16) + uint32_t(units[i + 1]));
    if (i < length)
        hash = Hasher::MixLast(hash, uint32_t(units[i]));
    return Hasher::FinalizeHash(hash, uint32_t(length));
}

static bool IsAscii(std::string_view text)
{
    uint8_t bits = 0;
    for (const char c : text)
        bits |= uint8_t(c);
    return bits < 0x80;
}

uint32_t Hasher::StringHash(std::string_view text)
{
    // Nearly every text is plain ASCII, whose bytes are its units.
    if (IsAscii(text))
        return HashUnits(text.data(), text.size());
    const std::u16string units = ToUtf16(text);
    return HashUnits(units.data(), units.size());
}

} // namespace Support
