#pragma once

#include "Networking/TcpListener.h"

#include <list>
#include <optional>
#include <thread>

namespace GameServer {

using namespace Networking;

/// The link between clients and the server, which can be cut.
class CuttingRelay {
public:
    enum Direction { ToServer, ToClient };

    explicit CuttingRelay(int serverPort = 0);
    ~CuttingRelay() { Cut(); }

    /// Where clients reach the server; it stays the same.
    int Port() const { return _port; }
    /// For those who come from now on.
    void SetServerPort(int port) { _serverPort = port; }

    /// Everybody is cut off, and nobody gets through until the link is mended.
    void Cut();
    void Mend();
    /// Everybody is cut off after so many further bytes in one direction.
    void CutAfter(int bytes, Direction direction) { _bytesLeft[direction] = bytes; }

    /// What is sent while the link is held arrives later, as in a tunnel.
    void Hold(bool isHeld = true) { _isHeld = isHeld; }

private:
    /// One client.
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
