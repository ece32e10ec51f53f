/*
 * Listens on the IPv4 loopback address and hands out each accepted connection as a plain handle.
 * The constructor sets the address option before it binds, since the option has no effect on a
 * bind that is already done. TcpSocket makes the socket non-blocking, so Accept waits before it
 * calls the system and tries again when the connection has vanished in between.
 */
#include "Networking/TcpListener.h"

#include "Networking/NetworkExceptions.h"

#include <arpa/inet.h>
#include <sys/socket.h>

namespace Networking {

TcpListener::TcpListener(int port) : _socket(socket(AF_INET, SOCK_STREAM, 0))
{
    // A restarted server gets its port back at once.
    const int on = 1;
    setsockopt(_socket.Handle(), SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
    const sockaddr_in address {
        .sin_family = AF_INET, .sin_port = htons(uint16_t(port)), .sin_addr = {htonl(INADDR_LOOPBACK)}};
    if (bind(_socket.Handle(), reinterpret_cast<const sockaddr*>(&address), sizeof address) != 0)
        throw SocketException("port " + std::to_string(port), errno);
    if (listen(_socket.Handle(), SOMAXCONN) != 0)
        throw SocketException("listen", errno);
}

int TcpListener::Port() const
{
    sockaddr_in address {};
    socklen_t size = sizeof address;
    // Only the system knows the port when the constructor was given 0.
    getsockname(_socket.Handle(), reinterpret_cast<sockaddr*>(&address), &size);
    return ntohs(address.sin_port);
}

int TcpListener::Accept()
{
    while (true) {
        _socket.Wait(POLLIN);
        const int handle = accept(_socket.Handle(), nullptr, nullptr);
        if (handle >= 0)
            return handle;
        // The client may have hung up already.
        if (errno != EAGAIN && errno != ECONNABORTED && errno != EINTR)
            throw SocketException("accept", errno);
    }
}

} // namespace Networking
