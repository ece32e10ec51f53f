#pragma once

#include "Networking/NetworkExceptions.h"
#include "Networking/TcpListener.h"

#include <poll.h>
#include <sys/socket.h>
#include <thread>

namespace GameServer {

using namespace Networking;

/// Stands between one client and the server, and cuts both off after so many bytes in one direction.
class CuttingRelay {
public:
    enum Direction { ToServer, ToClient };

    CuttingRelay(int serverPort, Direction direction, int bytes)
        : _direction(direction), _bytes(bytes), _thread([this, serverPort] { Work(serverPort); })
    {
    }
    ~CuttingRelay()
    {
        _listener.Close();
        _client.Close();
        _thread.join();
    }

    int Port() const { return _listener.Port(); }
    /// How many bytes may still pass.
    int BytesLeft() const { return _bytes; }

private:
    void Work(int serverPort)
    {
        try {
            _client.Open(_listener.Accept());
            _server.Connect("127.0.0.1", serverPort, false, 65536, 65536);
            std::thread back([this] { Pass(_server, _client, ToClient); });
            Pass(_client, _server, ToServer);
            back.join();
        } catch (const IOException&) {
            // Nobody came.
        }
    }

    void Pass(TcpSocket& from, TcpSocket& to, Direction direction)
    {
        char buffer[4096];
        try {
            while (direction != _direction || _bytes > 0) {
                from.Wait(POLLIN);
                ssize_t count = recv(from.Handle(), buffer, sizeof buffer, 0);
                if (count <= 0)
                    break;
                if (direction == _direction) {
                    count = std::min<ssize_t>(count, _bytes);
                    _bytes -= int(count);
                }
                // What tests send fits into the system's buffers.
                send(to.Handle(), buffer, size_t(count), 0);
            }
        } catch (const IOException&) {
            // The other direction has ended it.
        }
        from.Close();
        to.Close();
    }

    const Direction _direction;
    std::atomic<int> _bytes;
    TcpListener _listener {0};
    TcpSocket _client;
    TcpSocket _server;
    std::thread _thread;
};

} // namespace GameServer
