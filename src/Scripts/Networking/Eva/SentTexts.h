#pragma once

#include "Support/KeySlots.h"

#include <string_view>

namespace Networking {

/// The sender's side of a BackReferenceResolver: which texts the receiver knows by which number.
class SentTexts {
public:
    explicit SentTexts(int maxIndex) : _maxIndex(maxIndex) { }

    /// The number of a known text. An unknown one gets the next number and gives -1: it must be sent in full.
    int Find(std::string_view text);
    void Clear();

private:
    std::string_view At(int index) const;

    int _maxIndex;
    Support::KeySlots _slots;
    /// All texts in one, and where each ends.
    std::string _texts;
    std::vector<size_t> _ends;
};

} // namespace Networking
