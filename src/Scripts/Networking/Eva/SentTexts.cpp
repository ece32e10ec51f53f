/*
 * Numbers new texts in the order they come and starts again from 0 when the numbers run out.
 */
#include "Networking/Eva/SentTexts.h"

namespace Networking {

void SentTexts::Add(std::string_view text, size_t slot)
{
    if (_ends.size() > size_t(_maxIndex))
        Clear();
    _slots[slot] = int(_ends.size());
    _texts += text;
    _ends.push_back(_texts.size());
}

void SentTexts::Clear()
{
    // The extra slots let a search that starts at the last hash, 8191, run on without wrapping.
    _slots.assign((size_t(1) << HashBits) + Tries, -1);
    _texts.clear();
    _ends.clear();
}

} // namespace Networking
