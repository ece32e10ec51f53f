#include "Networking/Eva/SentTexts.h"

namespace Networking {

int SentTexts::Find(std::string_view text)
{
    const uint32_t hash = uint32_t(std::hash<std::string_view>()(text));
    if (_slots.IsUsed()) {
        const int index = _slots.Find(hash, [&](int index) { return At(index) == text; });
        if (index >= 0)
            return index;
    }
    if (_ends.size() > size_t(_maxIndex))
        Clear();
    _slots.Add(hash, int(_ends.size()));
    _texts += text;
    _ends.push_back(_texts.size());
    return -1;
}

void SentTexts::Clear()
{
    _slots.Clear();
    _texts.clear();
    _ends.clear();
}

std::string_view SentTexts::At(int index) const
{
    const size_t begin = index > 0 ? _ends[size_t(index - 1)] : 0;
    return std::string_view(_texts).substr(begin, _ends[size_t(index)] - begin);
}

} // namespace Networking
