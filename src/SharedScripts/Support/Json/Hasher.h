#pragma once

#include <bit>
#include <cstdint>
#include <string_view>

namespace Support {

/// Gathers the hashes of elements into one. Client and server compare these hashes, so every step is fixed; order
/// counts or not, as chosen. A class's JsonInfo says which of its members count.
class Hasher {
public:
    static constexpr uint32_t NullHash = 0xFFFFFFFF;
    static constexpr uint32_t StringSeed = 0xF7CA7FD2;
    static constexpr uint32_t SymmetricSeed = 0xB592F7AE;
    static constexpr uint32_t TraversableSeed = 0xE73A8B15;

    explicit Hasher(bool isOrdered) : _isOrdered(isOrdered) { }

    void MixValue(uint32_t hash)
    {
        ++_n;
        if (_isOrdered) {
            _hash = Mix(_hash, hash);
            return;
        }
        _a += hash;
        _b ^= hash;
        _c *= hash != 0 ? hash : 1;
    }
    void MixField(std::string_view name, uint32_t hash) { MixValue(hash ^ StringHash(name)); }

    uint32_t GetHash() const
    {
        if (_isOrdered)
            return FinalizeHash(_hash, _n);
        return FinalizeHash(MixLast(Mix(Mix(TraversableSeed, _a), _b), _c), _n);
    }

    static constexpr uint32_t Mix(uint32_t hash, uint32_t data)
    {
        return std::rotl(MixLast(hash, data), 13) * 5 + 0xE6546B64;
    }
    static constexpr uint32_t MixLast(uint32_t hash, uint32_t data)
    {
        return hash ^ std::rotl(data * 0xCC9E2D51, 15) * 0x1B873593;
    }
    static constexpr uint32_t FinalizeHash(uint32_t hash, uint32_t n) { return Avalanche(hash ^ n); }
    static constexpr uint32_t Avalanche(uint32_t hash)
    {
        hash = (hash ^ hash >> 16) * 0x85EBCA6B;
        hash = (hash ^ hash >> 13) * 0xC2B2AE35;
        return hash ^ hash >> 16;
    }

    /// The hash of a UTF-8 text by its UTF-16 units.
    static uint32_t StringHash(std::string_view text);
    static constexpr uint32_t BoolHash(bool value) { return value ? 1231 : 1237; }
    static constexpr uint32_t FloatHash(float value) { return std::bit_cast<uint32_t>(value); }

    /// Integers enter the hash by their single-precision value, rounded once from the full 64 bits.
    static constexpr uint32_t IntHash(int64_t value) { return FloatHash(static_cast<float>(value)); }

private:
    bool _isOrdered;
    uint32_t _hash = SymmetricSeed;
    uint32_t _a = 0;
    uint32_t _b = 0;
    uint32_t _c = 1;
    uint32_t _n = 0;
};

} // namespace Support
