/*
 * Runs a framed connection over TLS on two threads, while the main thread only exchanges data with
 * them under a lock. Outgoing frames are appended to a byte buffer that the sending thread
 * empties; the receiving thread decodes payloads and queues them until Update hands them out. The
 * handshake request goes out before any queued frame. Closing sets a flag, closes the socket and
 * wakes the sender, and the first failure of a thread is kept as the reason.
 */
#include "Networking/FrameConnection.h"

#include "Networking/EvaFrame.h"
#include "Networking/NetworkExceptions.h"
#include "Networking/TlsStream.h"
#include "Networking/VerifyingTlsAuthentication.h"

#include <condition_variable>
#include <deque>
#include <thread>

namespace Networking {

using namespace Support;

/// Shared by the main thread and those that send and receive.
struct FrameConnection::Link {
    explicit Link(Settings settings) : Given(std::move(settings)) { }

    void Work();
    void Connect();
    void Send();
    void Receive();
    template <typename Step> void Try(Step step);

    void CloseIfOpen(std::exception_ptr error);
    /// Under the lock.
    void End();

    Settings Given;
    TcpSocket Socket;
    /// Set before the state becomes ProtocolNegotiation.
    std::unique_ptr<TlsStream> Stream;
    /// Leaves Connecting only under the lock and while the connection is open.
    std::atomic<TcpServerConnectionState> State = TcpServerConnectionState::Connecting;

    std::mutex Lock;
    // Signalled when Outgoing grows and when the connection closes.
    std::condition_variable Changed;
    // Under the lock.
    bool IsClosed = false;
    // Null while open, and also after closing without a failure.
    std::exception_ptr Error;
    // Whole frames back to back, in sending order. The boundaries aren't recorded, so a partial
    // frame would garble what follows.
    std::vector<uint8_t> Outgoing;
    std::deque<AnyRef> Received;
};

// ---- The two threads -----------------------------------------------------------------------------------------------

void FrameConnection::Link::Work()
{
    // Connect has to finish first, because both threads use the Stream that it creates.
    Try([this] {
        Connect();
        std::thread receiving([this] { Try([this] { Receive(); }); });
        try {
            Send();
        } catch (...) {
            // The receiving thread may still read why the server hung up.
        }
        // Reached after a failed Send too. Destroying a thread that wasn't joined would terminate
        // the program.
        receiving.join();
    });
}

/// Ends the connection when the step fails.
template <typename Step> void FrameConnection::Link::Try(Step step)
{
    // An exception that left a thread's function would terminate the program, so it is caught here
    // and becomes the connection's error.
    std::exception_ptr failure;
    try {
        step();
    } catch (...) {
        failure = std::current_exception();
    }
    if (failure)
        CloseIfOpen(std::move(failure));
}

void FrameConnection::Link::Connect()
{
    Socket.Connect(Given.Address, Given.Port, Given.IpVersion6, Given.SendBufferSize, Given.ReceiveBufferSize);
    {
        // The owner may have closed the connection while the socket was connecting. Throwing here
        // comes before the use of TlsAuthentication, which the destructor may have cleared by
        // then.
        std::scoped_lock lock(Lock);
        if (IsClosed)
            throw IOException("The connection was closed");
        State = TcpServerConnectionState::TlsNegotiation;
    }
    Stream
        = std::make_unique<TlsStream>(Socket, Given.TlsAuthentication->Context(), TlsStream::Role::Client, Given.Now);
    State = TcpServerConnectionState::ProtocolNegotiation;
}

/// Returns when the connection is closed.
void FrameConnection::Link::Send()
{
    Given.ProtocolNegotiator.SendHandshakeRequest(*Stream);
    std::vector<uint8_t> frames;
    while (true) {
        {
            std::unique_lock lock(Lock);
            // The condition is tested before waiting, so frames queued during the connecting
            // aren't missed.
            Changed.wait(lock, [this] { return IsClosed || !Outgoing.empty(); });
            // Frames still queued at closing are dropped.
            if (IsClosed)
                return;
            // Takes the whole backlog at once and leaves an empty buffer behind. The write then
            // happens without the lock, so the main thread can go on queueing meanwhile.
            frames.swap(Outgoing);
        }
        Stream->Write(frames);
        frames.clear();
    }
}

void FrameConnection::Link::Receive()
{
    Given.ProtocolNegotiator.ReadHandshakeResponse(*Stream);
    State = TcpServerConnectionState::Connected;
    std::vector<uint8_t> payload;
    while (true) {
        EvaFrame::Read(*Stream, Given.ReceiveBufferSize, Given.MessageType, payload);
        // Decoded before the lock is taken, so a large message doesn't hold up the main thread.
        AnyRef message = Given.Decode(payload);
        std::scoped_lock lock(Lock);
        // Queued before the check for closing, so a message that was read completely can still be
        // taken.
        Received.push_back(std::move(message));
        if (IsClosed)
            return;
    }
}

/// The first reason counts: a thread may fail only because the connection was closed.
void FrameConnection::Link::CloseIfOpen(std::exception_ptr error)
{
    std::scoped_lock lock(Lock);
    if (IsClosed)
        return;
    Error = std::move(error);
    End();
}

void FrameConnection::Link::End()
{
    // The sender may be waiting for frames and not for the socket, so it needs the notification to
    // notice the flag.
    IsClosed = true;
    Socket.Close();
    Changed.notify_all();
}

// ---- The main thread -----------------------------------------------------------------------------------------------

FrameConnection::FrameConnection(Settings settings)
    : _link(std::make_shared<Link>(std::move(settings))), _thread([link = _link] { link->Work(); })
{
}

FrameConnection::~FrameConnection()
{
    _link->CloseIfOpen(nullptr);
    // The connection is closed now, and Connect leaves Connecting only while it is open. A state
    // of Connecting seen here is therefore final.
    if (State() != TcpServerConnectionState::Connecting) {
        _thread.join();
        return;
    }
    // Looking up the server's name can take minutes, in which the program may end. The thread must not touch the TLS
    // library after that.
    _link->Given.TlsAuthentication = nullptr;
    // The thread holds its own reference to the Link, which outlives this object.
    _thread.detach();
}

void FrameConnection::Close(std::exception_ptr error)
{
    std::scoped_lock lock(_link->Lock);
    // Replaces an earlier reason even when the connection is already closed, and null clears it.
    // End still runs only once.
    _link->Error = std::move(error);
    if (!_link->IsClosed)
        _link->End();
}

void FrameConnection::CloseIfOpen(std::exception_ptr error)
{
    _link->CloseIfOpen(std::move(error));
}

TcpServerConnectionState FrameConnection::State() const
{
    return _link->State;
}

std::exception_ptr FrameConnection::Error() const
{
    std::scoped_lock lock(_link->Lock);
    return _link->Error;
}

bool FrameConnection::HasStream() const
{
    // Depends on the order of the enum's values. Stream is stored before State is set to
    // ProtocolNegotiation, so whoever sees that state also sees the stream.
    return State() >= TcpServerConnectionState::ProtocolNegotiation;
}

bool FrameConnection::IsResponsePending() const
{
    return HasStream() && _link->Stream->LastRead() < _lastRequest;
}

bool FrameConnection::IsReceiving() const
{
    return HasStream() && _link->Stream->IsHalfRead();
}

void FrameConnection::SetKeepAlive(int idleTimeoutInSeconds, std::vector<uint8_t> pingFrame)
{
    // 0 turns the pings off.
    _idleTimeout = std::chrono::seconds(idleTimeoutInSeconds);
    _pingFrame = std::move(pingFrame);
}

void FrameConnection::Send(std::span<const uint8_t> frame, bool isRequest)
{
    std::scoped_lock lock(_link->Lock);
    if (_link->IsClosed)
        return;
    // A request that still waits keeps its start time.
    if (isRequest && !IsResponsePending())
        _lastRequest = _link->Given.Now();
    _link->Outgoing.insert(_link->Outgoing.end(), frame.begin(), frame.end());
    _link->Changed.notify_all();
}

AnyRef FrameConnection::Update(bool take)
{
    {
        std::scoped_lock lock(_link->Lock);
        _closed = _link->IsClosed;
    }
    // The lock is free again here, because Send and CloseIfOpen take it themselves and the mutex
    // isn't recursive.
    const Clock::time_point now = _link->Given.Now();
    if (!_closed) {
        // With a timeout of 30 s and the last request at 100 s, a ping is due after 130 s. It
        // counts as a request, so the next one is due 30 s after it.
        const bool isIdle = _idleTimeout > Clock::duration::zero() && now > _lastRequest + _idleTimeout;
        if (State() != TcpServerConnectionState::Connecting && isIdle && !IsResponsePending())
            Send(_pingFrame, true);
        CheckResponseTimeout(now);
    }

    std::scoped_lock lock(_link->Lock);
    if (_link->Received.empty())
        return {};
    AnyRef message = _link->Received.front();
    if (take)
        _link->Received.pop_front();
    return message;
}

void FrameConnection::CheckResponseTimeout(Clock::time_point now)
{
    if (_responseTimeout > Clock::duration::zero() && IsWaiting() && now > _lastRequest + _responseTimeout)
        CloseIfOpen(std::make_exception_ptr(IOException("Network timeout")));
}

} // namespace Networking
