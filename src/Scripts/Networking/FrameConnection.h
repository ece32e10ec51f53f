#pragma once

#include "Networking/ProtocolNegotiator.h"
#include "Support/Enum.h"
#include "Support/Json/ValueType.h"

#include <chrono>
#include <exception>
#include <functional>
#include <memory>
#include <span>
#include <thread>
#include <vector>

namespace Networking {

class VerifyingTlsAuthentication;

DEFINE_ENUM(TcpServerConnectionState, Connecting, TlsNegotiation, ProtocolNegotiation, Connected);

/// The part of a connection to the server that doesn't depend on the classes of its messages.
///
/// It is used by the main thread, which never waits for the network. One thread of the connection connects and sends,
/// another one receives.
class FrameConnection {
public:
    using Clock = std::chrono::steady_clock;

    FrameConnection(const FrameConnection&) = delete;
    FrameConnection& operator=(const FrameConnection&) = delete;

    /// How long a timed request may wait without any byte from the server, the time to connect included; 0 for no
    /// limit.
    void SetResponseTimeout(int timeoutInSeconds) { _responseTimeout = std::chrono::seconds(timeoutInSeconds); }

    /// Ends the connection, with a failure or none. The last one given counts.
    void Close(std::exception_ptr error);

    TcpServerConnectionState State() const;
    /// As of the last update, so that earlier messages are taken first.
    bool Closed() const { return _closed; }
    std::exception_ptr Error() const;

    /// Whether nothing was read since the last timed request.
    bool IsResponsePending() const;
    /// The same, or whether there is no connection yet.
    bool IsWaiting() const { return !HasStream() || IsResponsePending(); }
    /// Whether a part of a message has arrived. Large ones take long on slow links.
    bool IsReceiving() const;

protected:
    struct Settings {
        std::string Address;
        int Port;
        bool IpVersion6;
        int SendBufferSize;
        int ReceiveBufferSize;
        std::shared_ptr<const VerifyingTlsAuthentication> TlsAuthentication;
        Networking::ProtocolNegotiator ProtocolNegotiator;
        /// The name of the received messages in error messages.
        std::string MessageType;
        /// Turns a payload into a message, on the receiving thread.
        std::function<Support::AnyRef(std::span<const uint8_t> payload)> Decode;
        Clock::time_point (*Now)();
    };

    explicit FrameConnection(Settings settings);
    ~FrameConnection();

    void SetKeepAlive(int idleTimeoutInSeconds, std::vector<uint8_t> pingFrame);
    void Send(std::span<const uint8_t> frame, bool isRequest);
    /// The same, but a closed connection keeps its first reason.
    void CloseIfOpen(std::exception_ptr error);

    /// Sends a ping when it is due, closes after a time-out, and returns the oldest message, or none.
    Support::AnyRef Update(bool take);

private:
    struct Link;

    bool HasStream() const;
    void CheckResponseTimeout(Clock::time_point now);

    std::shared_ptr<Link> _link;
    std::thread _thread;
    bool _closed = false;
    Clock::duration _responseTimeout {};
    Clock::duration _idleTimeout {};
    std::vector<uint8_t> _pingFrame;
    Clock::time_point _lastRequest = Clock::time_point::min();
};

} // namespace Networking
