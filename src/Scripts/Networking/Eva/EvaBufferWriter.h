#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace Networking {

/// Gathers bytes: in a place of fixed size, such as a frame, or in a store of its own that grows.
class EvaBufferWriter {
public:
    EvaBufferWriter() = default;
    explicit EvaBufferWriter(std::span<uint8_t> frame)
        : _begin(frame.data()), _next(_begin), _end(_begin + frame.size()), _isFrame(true)
    {
    }
    EvaBufferWriter(const EvaBufferWriter&) = delete;
    EvaBufferWriter& operator=(const EvaBufferWriter&) = delete;

    std::span<const uint8_t> Written() const { return {_begin, _next}; }

    /// Makes room for that many bytes. The caller fills them from here on and tells where it stopped.
    uint8_t* Reserve(size_t size)
    {
        if (size_t(_end - _next) < size) [[unlikely]]
            Grow(size);
        return _next;
    }
    void Commit(uint8_t* next) { _next = next; }

    void Clear() { _next = _begin; }

private:
    void Grow(size_t size);

    uint8_t* _begin = nullptr;
    uint8_t* _next = nullptr;
    uint8_t* _end = nullptr;
    bool _isFrame = false;
    std::vector<uint8_t> _store;
};

} // namespace Networking
