/*
 * Maintains the hash slots that lead to positions in a caller's list, and throws the errors of
 * such tables. Mask needs a slot count that is a power of two, and probes end at a free slot, so
 * one must always remain.
 */
#include "Support/KeySlots.h"

#include "Support/Exception.h"

namespace Support {

void KeySlots::Link(Slot entry)
{
    size_t slot = entry.Hash & Mask();
    while (_slots[slot].Position >= 0)
        slot = (slot + 1) & Mask();
    _slots[slot] = entry;
}

void KeySlots::Add(uint32_t hash, int position)
{
    // At most half of the slots are taken.
    if (size_t(position + 1) * 2 > _slots.size()) {
        // With 32 slots, position 16 gives 34 > 32, so the table grows to 64 and relinks.
        std::vector<Slot> old(_slots.empty() ? 32 : _slots.size() * 2);
        old.swap(_slots);
        for (const Slot& slot : old) {
            if (slot.Position >= 0)
                Link(slot);
        }
    }
    Link({hash, position});
}

void KeySlots::Remove(uint32_t hash, int position)
{
    size_t hole = hash & Mask();
    // The pair must have been added: nothing else ends this search.
    while (_slots[hole].Position != position)
        hole = (hole + 1) & Mask();
    for (size_t next = (hole + 1) & Mask(); _slots[next].Position >= 0; next = (next + 1) & Mask()) {
        const size_t home = _slots[next].Hash & Mask();
        // An entry moves into the hole unless its home lies behind it: with the hole at 5, an
        // entry at 6 moves if its home is 5 and stays if it is 6.
        if (((next - home) & Mask()) >= ((next - hole) & Mask())) {
            _slots[hole] = _slots[next];
            hole = next;
        }
    }
    _slots[hole] = {};
    for (Slot& slot : _slots)
        slot.Position -= slot.Position > position;
}

void ThrowDuplicateKey(const std::string& key)
{
    throw ArgumentException("Trying to insert duplicate key in ordered dictionary: " + key);
}

void ThrowNoKey()
{
    throw ArgumentNullException("An id that holds nothing can't be a key");
}

void ThrowMissingKey(const std::string& key)
{
    throw KeyNotFoundException("Missing key: " + key);
}

void ThrowWrongPosition(int position)
{
    throw ArgumentOutOfRangeException("Position " + std::to_string(position));
}

void ThrowChangedDuringWalk()
{
    throw InvalidOperationException("The dictionary was changed during a walk over its entries");
}

} // namespace Support
