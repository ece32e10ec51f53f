#pragma once

#include "Networking/TcpSocket.h"

#include <poll.h>

namespace Networking {

/// Accepts connections from this machine only.
class TcpListener {
public:
    /// With port 0 the system chooses one.
    explicit TcpListener(int port);

    int Port() const;

    /// Waits for the next connection and returns the handle of its socket. Throws once this is closed.
    int Accept();
    /// Whether a connection comes within the time.
    bool IsCalledWithin(int millis) const { return _socket.IsReadyWithin(millis, POLLIN); }

    void Close() { _socket.Close(); }

private:
    TcpSocket _socket;
};

} // namespace Networking
