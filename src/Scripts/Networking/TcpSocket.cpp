/*
 * Wraps a non-blocking socket whose waits can be ended from another thread. Connect opens one
 * socket for each address it tries, and all waiting goes through IsReadyWithin, which looks at the
 * closed flag around a poll. Close sets that flag and shuts the connection down, but leaves the
 * handle open until Open replaces it or the destructor runs. Otherwise the system could give the
 * same number to another file while a thread still polls it.
 */
#include "Networking/TcpSocket.h"

#include "Networking/NetworkExceptions.h"

#include <csignal>
#include <fcntl.h>
#include <memory>
#include <netdb.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

namespace Networking {

static void SetOption(int handle, int level, int option, int value)
{
    if (setsockopt(handle, level, option, &value, sizeof value) != 0)
        throw SocketException("setsockopt", errno);
}

TcpSocket::~TcpSocket()
{
    if (_handle >= 0)
        close(_handle);
}

bool TcpSocket::SupportsIpVersion6()
{
    const int handle = socket(AF_INET6, SOCK_STREAM, 0);
    if (handle >= 0)
        close(handle);
    return handle >= 0;
}

void TcpSocket::Open(int handle)
{
    // Writing to a closed connection is an error to be handled, not a reason to end the program.
    std::signal(SIGPIPE, SIG_IGN);

    {
        std::scoped_lock lock(_lock);
        if (_handle >= 0)
            close(_handle);
        // Stored before the check, so that after a failed socket() the old, closed handle is not
        // closed a second time.
        _handle = handle;
    }
    if (handle < 0)
        throw SocketException("socket", errno);
    fcntl(handle, F_SETFD, FD_CLOEXEC);
    fcntl(handle, F_SETFL, O_NONBLOCK);
    // Small messages are sent at once.
    SetOption(handle, IPPROTO_TCP, TCP_NODELAY, 1);
}

void TcpSocket::Connect(const std::string& host, int port, bool ipVersion6, int sendBufferSize, int receiveBufferSize)
{
    const addrinfo hints {.ai_family = ipVersion6 ? AF_INET6 : AF_INET, .ai_socktype = SOCK_STREAM};
    addrinfo* found = nullptr;
    // The lookup returns its own error codes, which errno and its texts do not cover.
    if (const int error = getaddrinfo(host.c_str(), std::to_string(port).c_str(), &hints, &found))
        throw IOException("Cannot find the host: " + std::string(gai_strerror(error)));
    const std::unique_ptr<addrinfo, void (*)(addrinfo*)> addresses(found, freeaddrinfo);

    int error = 0;
    for (const addrinfo* address = found; address; address = address->ai_next) {
        Open(socket(address->ai_family, address->ai_socktype, address->ai_protocol));
        // The sizes are set before connecting, because TCP agrees on its window scaling during the
        // handshake.
        SetOption(_handle, SOL_SOCKET, SO_SNDBUF, sendBufferSize);
        SetOption(_handle, SOL_SOCKET, SO_RCVBUF, receiveBufferSize);
        error = connect(_handle, address->ai_addr, address->ai_addrlen) == 0 ? 0 : errno;
        if (error == EINPROGRESS) {
            // A non-blocking connect ends later. The socket becomes writable on success and on
            // failure alike, so SO_ERROR has to tell which: 0 means connected, and ECONNREFUSED,
            // for example, leads to the next address.
            Wait(POLLOUT);
            socklen_t size = sizeof error;
            getsockopt(_handle, SOL_SOCKET, SO_ERROR, &error, &size);
        }
        if (error == 0)
            return;
    }
    throw SocketException("connect", error);
}

void TcpSocket::Wait(short events) const
{
    // Not every system wakes a thread that waits for a connection when the socket is shut down, so it checks regularly.
    static constexpr int LookMillis = 1000;
    while (!IsReadyWithin(LookMillis, events)) { }
}

bool TcpSocket::IsReadyWithin(int millis, short events) const
{
    pollfd watched {.fd = _handle, .events = events};
    const int ready = _isClosed ? 0 : poll(&watched, 1, millis);
    // Looks again, as Close may have come during the poll. An interrupted poll counts as not
    // ready.
    if (_isClosed)
        throw IOException("The connection was closed");
    if (ready < 0 && errno != EINTR)
        throw SocketException("poll", errno);
    return ready > 0;
}

void TcpSocket::Close()
{
    _isClosed = true;
    std::scoped_lock lock(_lock);
    if (_handle >= 0)
        shutdown(_handle, SHUT_RDWR);
}

} // namespace Networking
