#pragma once

#include "Support/Exception.h"

namespace Networking {

using Support::Exception;

/// The link failed, and a new one may work.
DEFINE_EXCEPTION(IOException, Exception);

/// The server that answered doesn't have the game server's key. The filter of a local network may answer in its place.
DEFINE_EXCEPTION(UntrustedServerException, IOException);

/// A failure that the system reported.
class SocketException : public IOException {
public:
    /// What was tried, such as "connect", and the system's error number.
    SocketException(const std::string& operation, int errorCode);

    std::string_view TypeName() const override { return "SocketException"; }

    int ErrorCode;
};

/// Ends a connection for a reason that has a code: the message is that code, like "server.idle".
DEFINE_EXCEPTION(ConnectionException, Exception);

/// The server speaks another version, or wants to be reached elsewhere. The message is its answer to the handshake.
DEFINE_EXCEPTION(IncompatibleProtocolException, Exception);

} // namespace Networking
