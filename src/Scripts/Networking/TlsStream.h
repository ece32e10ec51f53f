#pragma once

#include "Networking/TcpSocket.h"

#include <chrono>
#include <cstdint>
#include <functional>
#include <memory>
#include <openssl/types.h>
#include <span>

namespace Networking {

/// The encrypted bytes of a connection. One thread may read while another one writes.
class TlsStream {
public:
    enum class Role { Client, Server };
    using Clock = std::chrono::steady_clock;

    /// Does the handshake over a connected socket, which must outlive the stream.
    TlsStream(TcpSocket& socket, SSL_CTX* context, Role role, Clock::time_point (*now)() = Clock::now);
    ~TlsStream();

    /// Waits for at least one byte and returns how many came; 0 at the end of the stream.
    int Read(std::span<uint8_t> buffer);
    /// Fills the buffer; returns less than its size only at the end of the stream.
    int ReadAll(std::span<uint8_t> buffer);
    /// Whether ReadAll has a part of its bytes.
    bool IsHalfRead() const { return _isHalfRead; }

    /// Returns when the system has taken all bytes.
    void Write(std::span<const uint8_t> bytes);

    /// When the last byte arrived; the earliest time while none has.
    Clock::time_point LastRead() const { return _lastRead; }

private:
    int Run(const std::function<int(SSL*)>& step);

    TcpSocket& _socket;
    /// Only one thread at a time may use the library's object. Never held while waiting.
    std::mutex _lock;
    std::unique_ptr<SSL, void (*)(SSL*)> _tls;
    Clock::time_point (*_now)();
    std::atomic<Clock::time_point> _lastRead = Clock::time_point::min();
    std::atomic<bool> _isHalfRead = false;
};

} // namespace Networking
