#pragma once

#include "Support/Text.h"

namespace Networking {

/// The sender's side of a BackReferenceResolver: numbers the texts that the receiver knows.
class SentTexts {
public:
    explicit SentTexts(int maxIndex) : _maxIndex(maxIndex) { Clear(); }

    /// The number of a known text, or -1: it must be sent in full, and gets the next number.
    int Find(std::string_view text)
    {
        const size_t first = HashOf(text);
        for (size_t slot = first; slot < first + Tries; ++slot) {
            const int index = _slots[slot];
            if (index < 0) {
                Add(text, slot);
                return -1;
            }
            if (Support::SameText(At(index), text))
                return index;
        }
        // After too many collisions a text is sent in full again.
        Add(text, first);
        return -1;
    }

    void Clear();

private:
    static constexpr int HashBits = 13;
    static constexpr size_t Tries = 8;

    /// Of the first and last bytes, which differ for nearly all names.
    static size_t HashOf(std::string_view text)
    {
        const auto wordAt = [&]<typename Word>(size_t position, Word word) {
            std::memcpy(&word, text.data() + position, sizeof(Word));
            return word;
        };
        const size_t size = text.size();
        uint64_t first = 0;
        uint64_t last = 0;
        if (size >= 8) {
            first = wordAt(0, uint64_t());
            last = wordAt(size - 8, uint64_t());
        } else if (size >= 4) {
            first = wordAt(0, uint32_t());
            last = wordAt(size - 4, uint32_t());
        } else if (size > 0) {
            first = wordAt(0, uint8_t());
            last = wordAt(size - 1, uint8_t()) | wordAt(size / 2, uint8_t()) << 8;
        }
        constexpr uint64_t Odd = 0x9E3779B97F4A7C15u;
        return ((first ^ size) * Odd ^ last) * Odd >> (64 - HashBits);
    }

    std::string_view At(int index) const
    {
        const size_t begin = index > 0 ? _ends[size_t(index - 1)] : 0;
        return {_texts.data() + begin, _ends[size_t(index)] - begin};
    }

    void Add(std::string_view text, size_t slot);

    int _maxIndex;
    /// Numbers of texts by their hash, or -1.
    std::vector<int> _slots;
    /// All texts in one, and where each ends.
    std::string _texts;
    std::vector<size_t> _ends;
};

} // namespace Networking
