#include "CuttingRelay.h"

#include "Networking/NetworkExceptions.h"

#include <poll.h>
#include <sys/socket.h>

namespace GameServer {

CuttingRelay::CuttingRelay(int serverPort) : _serverPort(serverPort)
{
    _bytesLeft[ToServer] = _bytesLeft[ToClient] = INT64_MAX;
    Mend();
}

void CuttingRelay::Mend()
{
    if (_listener)
        return;
    _listener.emplace(_port);
    _port = _listener->Port();
    _thread = std::thread([this] { TakeClients(); });
}

void CuttingRelay::Cut()
{
    if (!_listener)
        return;
    _listener->Close();
    _thread.join();
    _listener.reset();
    for (Line& line : _lines) {
        line.Client.Close();
        line.Server.Close();
    }
    _lines.clear();
}

void CuttingRelay::TakeClients()
{
    while (true) {
        try {
            const int client = _listener->Accept();
            Line& line = _lines.emplace_back();
            line.Client.Open(client);
            try {
                line.Server.Connect("127.0.0.1", _serverPort, false, 65536, 65536);
            } catch (const IOException&) {
                // The server is down: the client's connection is closed.
                line.Client.Close();
            }
            line.There = std::jthread([&] { Pass(line.Client, line.Server, ToServer); });
            line.Back = std::jthread([&] { Pass(line.Server, line.Client, ToClient); });
        } catch (const IOException&) {
            return;
        }
    }
}

void CuttingRelay::Pass(TcpSocket& from, TcpSocket& to, Direction direction)
{
    std::atomic<int64_t>& left = _bytesLeft[direction];
    char buffer[65536];
    try {
        while (left > 0) {
            from.Wait(POLLIN);
            if (_isHeld) {
                std::this_thread::sleep_for(std::chrono::milliseconds(5));
                continue;
            }
            ssize_t count = recv(from.Handle(), buffer, sizeof buffer, 0);
            if (count <= 0)
                break;
            count = std::min<ssize_t>(count, left);
            left -= count;
            for (const char* next = buffer; next < buffer + count;) {
                to.Wait(POLLOUT);
                next += std::max<ssize_t>(0, send(to.Handle(), next, size_t(buffer + count - next), 0));
            }
        }
    } catch (const IOException&) {
        // The other direction has closed the connection.
    }
    from.Close();
    to.Close();
}

} // namespace GameServer
