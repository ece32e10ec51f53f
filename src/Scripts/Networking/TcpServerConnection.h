#pragma once

#include "Networking/EvaFrame.h"
#include "Networking/FrameConnection.h"
#include "Support/TypeName.h"

namespace Networking {

/// The client's connection to the game server. It sends messages of class TO and receives those of class TI. A closed
/// one can't be opened again.
template <typename TI, typename TO> class TcpServerConnection : public FrameConnection {
public:
    /// Begins to connect at once. What is sent meanwhile follows as soon as the link is up.
    TcpServerConnection(bool ipVersion6, std::string address, int port, std::unique_ptr<IEncoder<TO>> encoder,
        std::unique_ptr<IDecoder<TI>> decoder, int sendBufferSize, int receiveBufferSize,
        std::shared_ptr<const VerifyingTlsAuthentication> tlsAuthentication, ProtocolNegotiator protocolNegotiator,
        Clock::time_point (*now)() = Clock::now)
        : FrameConnection({.Address = std::move(address),
            .Port = port,
            .IpVersion6 = ipVersion6,
            .SendBufferSize = sendBufferSize,
            .ReceiveBufferSize = receiveBufferSize,
            .TlsAuthentication = std::move(tlsAuthentication),
            .ProtocolNegotiator = std::move(protocolNegotiator),
            .MessageType = Support::TypeName<TI>(),
            .Decode = DecodeWith(std::move(decoder)),
            .Now = now}),
          _encoder(std::move(encoder)),
          _writeBuffer(size_t(sendBufferSize + EvaFrame::HeaderSize))
    {
    }

    /// Sends a message after every so many seconds without a timed request.
    void SetKeepAlive(int idleTimeoutInSeconds, const TO& pingRequest)
    {
        const auto frame = Encode(pingRequest);
        FrameConnection::SetKeepAlive(idleTimeoutInSeconds, {frame.begin(), frame.end()});
    }

    /// A timed request fails without a timely answer. A message that can't be written ends the connection; one that is
    /// sent after the end is dropped.
    void Send(const TO& data, bool isRequest)
    {
        try {
            FrameConnection::Send(Encode(data), isRequest);
        } catch (...) {
            CloseIfOpen(std::current_exception());
        }
    }

    /// Returns the oldest received message, or none. Call it in every frame, which also keeps the connection alive.
    Support::Ref<TI> UpdateAndReceive() { return Typed(Update(true)); }
    /// The same, but the message stays.
    Support::Ref<TI> UpdateAndPeek() { return Typed(Update(false)); }

private:
    static auto DecodeWith(std::shared_ptr<IDecoder<TI>> decoder)
    {
        return [decoder = std::move(decoder)](std::span<const uint8_t> payload) {
            const Support::Ref<TI> message = decoder->Decode(payload);
            return Support::AnyRef {message.Get(), message.Owner()};
        };
    }

    static Support::Ref<TI> Typed(const Support::AnyRef& message)
    {
        return {static_cast<TI*>(message.Object), message.Owner};
    }

    std::span<const uint8_t> Encode(const TO& data) { return EvaFrame::Write<TO>(_writeBuffer, *_encoder, data); }

    std::unique_ptr<IEncoder<TO>> _encoder;
    std::vector<uint8_t> _writeBuffer;
};

} // namespace Networking
