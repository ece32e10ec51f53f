#pragma once

#include "Networking/TcpListener.h"

#include <list>
#include <optional>
#include <thread>

namespace GameServer {

using namespace Networking;

/// A link between clients and the server that tests can delay and cut.
class CuttingRelay {
public:
    enum Direction { ToServer, ToClient };

    explicit CuttingRelay(int serverPort = 0);
    ~CuttingRelay() { Cut(); }

    /// The port for clients, which stays the same.
    int Port() const { return _port; }
    /// Applies to later connections.
    void SetServerPort(int port) { _serverPort = port; }

    /// Closes all connections and accepts none until the link is mended.
    void Cut();
    void Mend();
    /// Closes all connections after that many more bytes in one direction.
    void CutAfter(int bytes, Direction direction) { _bytesLeft[direction] = bytes; }

    /// Delays what is sent until the link is released, as in a tunnel.
    void Hold(bool isHeld = true) { _isHeld = isHeld; }

private:
    /// One client's connection.
    struct Line {
        TcpSocket Client;
        TcpSocket Server;
        std::jthread There;
        std::jthread Back;
    };

    void TakeClients();
    void Pass(TcpSocket& from, TcpSocket& to, Direction direction);

    int _port = 0;
    std::atomic<int> _serverPort;
    std::atomic<bool> _isHeld = false;
    std::atomic<int64_t> _bytesLeft[2];
    std::optional<TcpListener> _listener;
    std::list<Line> _lines;
    std::thread _thread;
};

} // namespace GameServer
