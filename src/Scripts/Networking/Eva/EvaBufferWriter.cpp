/*
 * Makes room when a write does not fit: a frame throws, while an own buffer grows.
 */
#include "Networking/Eva/EvaBufferWriter.h"

#include "Support/Exception.h"

#include <algorithm>

namespace Networking {

void EvaBufferWriter::Grow(size_t size)
{
    if (_isFrame)
        throw Support::ProtocolException("Data exceeds max frame size (" + std::to_string(_end - _begin) + " bytes)");
    constexpr size_t SmallestStore = 1024;
    // Kept as an offset, since the resize may move the bytes.
    const size_t written = size_t(_next - _begin);
    // With 1024 bytes full and 3000 more wanted, the new size is 4024, not 2048.
    _store.resize(std::max({SmallestStore, 2 * _store.size(), written + size}));
    _begin = _store.data();
    _next = _begin + written;
    _end = _begin + _store.size();
}

} // namespace Networking
