/*
 * Sends the client's protocol version as a line of text and accepts the server only if it answers
 * "ok". The request must go out before the response is read, and both before other traffic on the
 * stream.
 */
#include "Networking/ProtocolNegotiator.h"

#include "Networking/NetworkExceptions.h"
#include "Networking/TlsStream.h"

namespace Networking {

using namespace Support;

void ProtocolNegotiator::SendHandshakeRequest(TlsStream& stream) const
{
    // The LF ends the request: version "v3.2" goes out as five bytes.
    const std::string line = _currentApi + "\n";
    stream.Write({reinterpret_cast<const uint8_t*>(line.data()), line.size()});
}

void ProtocolNegotiator::ReadHandshakeResponse(TlsStream& stream) const
{
    const std::string line = ReadLine(stream);
    if (line != "ok")
        throw IncompatibleProtocolException(line);
}

std::string ProtocolNegotiator::ReadLine(TlsStream& stream)
{
    static constexpr size_t MaxLength = 127;
    std::string line;
    while (true) {
        uint8_t byte;
        // Reads single bytes so that nothing after the LF is taken from the stream; what follows
        // belongs to the next reader. A result of 0 means the stream has ended.
        if (stream.Read({&byte, 1}) == 0)
            throw IOException("The connection ended during the protocol handshake");
        if (byte == '\n')
            break;
        // Tested after the LF, so 127 characters and their LF still pass, while a 128th character
        // throws. A CR counts as a character.
        if (line.size() == MaxLength)
            throw ProtocolException("Too long protocol handshake response");
        line += byte < 128 ? char(byte) : '?';
    }
    if (line.ends_with('\r'))
        line.pop_back();
    return line;
}

} // namespace Networking
