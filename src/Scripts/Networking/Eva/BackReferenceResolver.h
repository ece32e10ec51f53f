#pragma once

#include "Support/Exception.h"

#include <algorithm>
#include <vector>

namespace Networking {

/// Numbers the texts that were received in full, so that the sender can refer to them. When the table is full, both
/// ends clear it and begin at 0 again.
template <typename Text> class BackReferenceResolver {
public:
    /// The kind appears in error messages.
    BackReferenceResolver(const char* kind, int maxIndex) : _kind(kind), _maxIndex(maxIndex) { }

    std::string_view Store(std::string_view value)
    {
        if (_texts.size() > size_t(_maxIndex))
            Clear();
        return _texts.emplace_back(value);
    }

    std::string_view Get(int index) const
    {
        if (size_t(index) >= _texts.size()) [[unlikely]]
            Fail(index);
        return _texts[size_t(index)];
    }

    void Clear() { _texts.clear(); }

private:
    [[noreturn]] void Fail(int index) const
    {
        const std::string kind = _kind;
        throw Support::ProtocolException(index < 0 || index > _maxIndex
                ? "Invalid " + kind + " index value " + std::to_string(index)
                : "No " + kind + " for index " + std::to_string(index));
    }

    const char* _kind;
    int _maxIndex;
    std::vector<Text> _texts;
};

} // namespace Networking
