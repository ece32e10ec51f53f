#pragma once

#include <atomic>
#include <mutex>
#include <string>

namespace Networking {

/// A non-blocking socket, with operations to wait for it. Closing it, from any thread, ends the waits.
class TcpSocket {
public:
    /// Not connected yet.
    TcpSocket() = default;
    explicit TcpSocket(int handle) { Open(handle); }
    TcpSocket(const TcpSocket&) = delete;
    TcpSocket& operator=(const TcpSocket&) = delete;
    ~TcpSocket();

    /// Whether the machine supports IPv6.
    static bool SupportsIpVersion6();

    /// Takes over an open socket.
    void Open(int handle);

    /// Tries the host's addresses of the family one after the other.
    void Connect(const std::string& host, int port, bool ipVersion6, int sendBufferSize, int receiveBufferSize);

    /// Returns when the socket is ready to be read (POLLIN) or written (POLLOUT). Throws once it is closed.
    void Wait(short events) const;
    /// Whether the socket gets ready within the time.
    bool IsReadyWithin(int millis, short events) const;

    void Close();

    int Handle() const { return _handle; }

private:
    /// Keeps the handle open while it is shut down.
    std::mutex _lock;
    std::atomic<int> _handle = -1;
    std::atomic<bool> _isClosed = false;
};

} // namespace Networking
