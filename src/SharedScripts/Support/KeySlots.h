#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace Support {

/// Finds positions by the hashes of their keys, for a table that keeps its entries in a list: open addressing with
/// linear probing. It knows no key, so all tables share its code.
class KeySlots {
public:
    /// Small tables are searched from the start and have no slots.
    static constexpr int LargestWithoutSlots = 8;

    bool IsUsed() const { return !_slots.empty(); }

    /// The first position with the hash for which isKey(position) holds, or -1.
    template <typename IsKey> int Find(uint32_t hash, IsKey isKey) const
    {
        for (size_t slot = hash & Mask(); _slots[slot].Position >= 0; slot = (slot + 1) & Mask()) {
            if (_slots[slot].Hash == hash && isKey(_slots[slot].Position))
                return _slots[slot].Position;
        }
        return -1;
    }

    void Add(uint32_t hash, int position);
    /// Later positions move one forward.
    void Remove(uint32_t hash, int position);
    void Clear() { _slots.clear(); }

private:
    struct Slot {
        uint32_t Hash = 0;
        int32_t Position = -1;
    };

    size_t Mask() const { return _slots.size() - 1; }
    void Link(Slot entry);

    std::vector<Slot> _slots;
};

[[noreturn]] void ThrowNoKey();
[[noreturn]] void ThrowDuplicateKey(const std::string& key);
[[noreturn]] void ThrowMissingKey(const std::string& key);
[[noreturn]] void ThrowWrongPosition(int position);
[[noreturn]] void ThrowChangedDuringWalk();

} // namespace Support
