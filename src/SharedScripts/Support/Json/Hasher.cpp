#include "Support/Json/Hasher.h"

#include "Support/Text.h"

#include <cstring>

namespace Support {

static uint32_t HashUnits(std::u16string_view units)
{
    uint32_t hash = Hasher::StringSeed;
    size_t i = 0;
    for (; i + 1 < units.size(); i += 2)
        hash = Hasher::Mix(hash, (uint32_t(units[i]) << 16) + units[i + 1]);
    if (i < units.size())
        hash = Hasher::MixLast(hash, units[i]);
    return Hasher::FinalizeHash(hash, uint32_t(units.size()));
}

template <typename T> static uint64_t Load(const char* place)
{
    T value;
    std::memcpy(&value, place, sizeof(T));
    return value;
}

/// The last one to seven bytes of a text, lowest first.
static uint64_t LoadRest(std::string_view text, size_t left)
{
    const char* const end = text.data() + text.size();
    const char* const begin = end - left;
    if (text.size() >= 8)
        return Load<uint64_t>(end - 8) >> (64 - 8 * left);
    if (left >= 4)
        return Load<uint32_t>(begin) | Load<uint32_t>(end - 4) >> (64 - 8 * left) << 32;
    return uint8_t(*begin) | (left > 1 ? Load<uint16_t>(end - 2) << (8 * (left - 2)) : 0);
}

uint32_t Hasher::StringHash(std::string_view text)
{
    // Nearly every text is plain ASCII, whose bytes are its units: eight of them are tested and mixed at a time.
    static_assert(std::endian::native == std::endian::little);
    constexpr uint64_t HighBits = 0x8080808080808080;
    const auto pair = [](uint64_t bytes) { return uint32_t((bytes & 0xFF) << 16 | (bytes >> 8 & 0xFF)); };

    uint32_t hash = StringSeed;
    size_t left = text.size();
    for (const char* next = text.data(); left >= 8; next += 8, left -= 8) {
        const uint64_t bytes = Load<uint64_t>(next);
        if (bytes & HighBits)
            return HashUnits(ToUtf16(text));
        hash = Mix(Mix(Mix(Mix(hash, pair(bytes)), pair(bytes >> 16)), pair(bytes >> 32)), pair(bytes >> 48));
    }
    if (left > 0) {
        uint64_t bytes = LoadRest(text, left);
        if (bytes & HighBits)
            return HashUnits(ToUtf16(text));
        for (; left >= 2; left -= 2, bytes >>= 16)
            hash = Mix(hash, pair(bytes));
        if (left > 0)
            hash = MixLast(hash, uint32_t(bytes));
    }
    return FinalizeHash(hash, uint32_t(text.size()));
}

} // namespace Support
