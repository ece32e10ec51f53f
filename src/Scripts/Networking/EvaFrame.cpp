/*
 * Puts the length in front of outgoing payloads and reads incoming frames from a TLS stream,
 * checking the length before a buffer is sized by it.
 */
#include "Networking/EvaFrame.h"

#include "Networking/NetworkExceptions.h"
#include "Networking/TlsStream.h"
#include "Support/Text.h"

namespace Networking {

using namespace Support;

void EvaFrame::WriteHeader(std::span<uint8_t> frame, int payloadSize)
{
    // A size of 300, 0x12C, becomes the bytes 44, 1, 0, 0.
    for (int i = 0; i < HeaderSize; ++i)
        frame[size_t(i)] = uint8_t(payloadSize >> 8 * i);
}

void EvaFrame::Read(TlsStream& stream, int maxSize, std::string_view messageType, std::vector<uint8_t>& payload)
{
    uint8_t header[HeaderSize];
    if (stream.ReadAll(header) < HeaderSize)
        throw IOException("The connection ended");
    // The bytes 0, 0, 8, 0 give 524288. A top byte of 128 or more gives a negative size, which the
    // next check rejects.
    const auto size = int32_t(header[0] | header[1] << 8 | header[2] << 16 | uint32_t(header[3]) << 24);
    if (size < 0 || size > maxSize)
        throw ProtocolException(
            Format("Invalid frame size {0} ({1} max)", {std::to_string(size), std::to_string(maxSize)}));

    payload.resize(size_t(size));
    const int received = stream.ReadAll(payload);
    // A broken link, not a malformed message.
    if (received < size)
        throw ProtocolException(Format("Interrupted message of type {0} ({1}/{2} bytes)",
                                    {std::string(messageType), std::to_string(received), std::to_string(size)}),
            std::make_exception_ptr(IOException("The connection ended")));
}

} // namespace Networking
