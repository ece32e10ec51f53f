#pragma once

#include <cstdint>
#include <span>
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

    /// Fills in the header in front of a payload.
    static void WriteHeader(std::span<uint8_t> frame);

    /// Reads the next frame's payload into the buffer, which is used again for the next one.
    static void Read(TlsStream& stream, int maxSize, std::string_view messageType, std::vector<uint8_t>& payload);
};

} // namespace Networking
