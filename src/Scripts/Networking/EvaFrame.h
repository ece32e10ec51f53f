#pragma once

#include "Networking/Codec.h"

#include <string_view>
#include <vector>

namespace Networking {

class TlsStream;

/// One message on the stream, in either direction: the length of its payload in four bytes, lowest first, then the
/// payload.
class EvaFrame {
public:
    static constexpr int HeaderSize = 4;
    static constexpr int MaxPayloadSize = 524288;

    /// Writes a message as a frame to the start of the buffer.
    template <typename T>
    static std::span<const uint8_t> Write(std::span<uint8_t> buffer, IEncoder<T>& encoder, const T& message)
    {
        const int size = encoder.Encode(buffer.subspan(HeaderSize), message);
        WriteHeader(buffer, size);
        return buffer.first(size_t(HeaderSize + size));
    }

    /// Reads the next frame's payload into the buffer, which is used again for the next one.
    static void Read(TlsStream& stream, int maxSize, std::string_view messageType, std::vector<uint8_t>& payload);

private:
    static void WriteHeader(std::span<uint8_t> frame, int payloadSize);
};

} // namespace Networking
