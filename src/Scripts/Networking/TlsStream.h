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

    /// Shakes hands over a connected socket, which outlives the stream.
    TlsStream(TcpSocket& socket, SSL_CTX* context, Role role, Clock::time_point (*now)() = Clock::now);
    ~TlsStream();

    /// Waits for at least one byte and returns how many came; 0 at the end of the stream.
    int Read(std::span<uint8_t> buffer);
    /// Fills the buffer; returns less than its size only at the end of the stream.
    int ReadAll(std::span<uint8_t> buffer);
    /// Whether it has a part of them by now.
    bool IsHalfRead() const { return _isHalfRead; }

    /// Returns when all bytes are on their way.
    void Write(std::span<const uint8_t> bytes);

    /// When something last came; before all times when nothing has.
    Clock::time_point LastRead() const { return _lastRead; }

private:
    int Run(const std::function<int(SSL*)>& step);

    TcpSocket& _socket;
    /// The library's object is for one thread at a time. It is never held while waiting.
    std::mutex _lock;
    std::unique_ptr<SSL, void (*)(SSL*)> _tls;
    Clock::time_point (*_now)();
    std::atomic<Clock::time_point> _lastRead = Clock::time_point::min();
    std::atomic<bool> _isHalfRead = false;
};

} // namespace Networking
