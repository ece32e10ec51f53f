#pragma once

#include <string>

namespace Networking {

class TlsStream;

/// Agrees with the server on the version of the protocol, in one line of text each way.
class ProtocolNegotiator {
public:
    explicit ProtocolNegotiator(std::string currentApi) : _currentApi(std::move(currentApi)) { }

    void SendHandshakeRequest(TlsStream& stream) const;
    /// Throws an IncompatibleProtocolException with the server's line when that is not "ok".
    void ReadHandshakeResponse(TlsStream& stream) const;

    /// A line without its LF or CR LF. Characters other than ASCII become "?".
    static std::string ReadLine(TlsStream& stream);

private:
    std::string _currentApi;
};

} // namespace Networking
