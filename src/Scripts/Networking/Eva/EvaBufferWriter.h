#pragma once

#include <bit>
#include <cstdint>
#include <cstring>
#include <span>
#include <string_view>
#include <vector>

namespace Networking {

/// Collects bytes in a frame of fixed size, or in a growing buffer of its own.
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
    void Clear() { _next = _begin; }

protected:
    void WriteByte(uint8_t value) { *Take(1) = value; }

    /// A byte and the number behind it, little-endian.
    template <typename T> void WriteByteAnd(uint8_t byte, T number)
    {
        static_assert(std::endian::native == std::endian::little);
        uint8_t* const place = Take(1 + sizeof(T));
        *place = byte;
        std::memcpy(place + 1, &number, sizeof(T));
    }

    void WriteText(std::string_view text) { CopyText(text, Take(text.size())); }
    /// A byte and the text behind it.
    void WriteByteAndText(uint8_t byte, std::string_view text)
    {
        uint8_t* const place = Take(1 + text.size());
        *place = byte;
        CopyText(text, place + 1);
    }

private:
    static void CopyText(std::string_view text, uint8_t* place)
    {
        const auto copyWord = [&]<typename Word>(size_t position, Word word) {
            std::memcpy(&word, text.data() + position, sizeof(Word));
            std::memcpy(place + position, &word, sizeof(Word));
        };
        // Most texts are short. Copying two words that may overlap is cheaper than a call.
        const size_t size = text.size();
        if (size > 16) {
            std::memcpy(place, text.data(), size);
        } else if (size >= 8) {
            copyWord(0, uint64_t());
            copyWord(size - 8, uint64_t());
        } else if (size >= 4) {
            copyWord(0, uint32_t());
            copyWord(size - 4, uint32_t());
        } else if (size > 0) {
            copyWord(0, uint8_t());
            copyWord(size / 2, uint8_t());
            copyWord(size - 1, uint8_t());
        }
    }

    /// Reserves that many bytes, which the caller fills.
    uint8_t* Take(size_t size)
    {
        if (size_t(_end - _next) < size) [[unlikely]]
            Grow(size);
        uint8_t* const place = _next;
        _next += size;
        return place;
    }
    void Grow(size_t size);

    uint8_t* _begin = nullptr;
    uint8_t* _next = nullptr;
    uint8_t* _end = nullptr;
    bool _isFrame = false;
    std::vector<uint8_t> _store;
};

} // namespace Networking
