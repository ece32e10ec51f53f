/*
 * Plays the server's side of a session on a TLS stream so that a test can script it message by
 * message. The constructor takes the client's handshake line and accepts it, after which Read and
 * Send exchange whole frames. The stream is held by reference and must outlive the session.
 */
#pragma once

#include "Networking/Eva/Eva1DataStreamReader.h"
#include "Networking/Eva/EvaToObject.h"
#include "Networking/Eva/ObjectToEva.h"
#include "Networking/Messages/SessionMessages.h"
#include "Scripts/Networking/ScriptedServer.h"

namespace Networking {

/// The messages of a scripted connection, after a successful handshake.
class ScriptedSession {
public:
    static constexpr int64_t ServerTime = 800'000'000;

    explicit ScriptedSession(TlsStream& stream) : _stream(stream)
    {
        ProtocolNegotiator::ReadLine(stream);
        ScriptedServer::Write(stream, "ok\n");
    }

    Support::Ref<ClientToServerMessage> Read()
    {
        std::vector<uint8_t> payload;
        EvaFrame::Read(_stream, EvaFrame::MaxPayloadSize, "ClientToServerMessage", payload);
        return _decoder.Decode(payload);
    }

    // Writes into _buffer, which the next call reuses, so use the result before encoding or
    // sending again.
    std::span<const uint8_t> Encode(const ServerToClientMessage& message)
    {
        return EvaFrame::Write<ServerToClientMessage>(_buffer, _encoder, message);
    }
    void Send(const ServerToClientMessage& message) { _stream.Write(Encode(message)); }

    /// Accepts the login.
    Support::Ref<LoginRequest> Welcome(const ConnectionBasedConfig& config = {})
    {
        const auto login = Read().As<LoginRequest>();
        LoginResponse answer;
        answer.ServerTime = ServerTime;
        answer.PlayerId = Support::BsonObjectId("player");
        answer.ConnectionBasedConfig = config;
        Send(answer);
        return login;
    }

private:
    TlsStream& _stream;
    EvaToObject<ClientToServerMessage> _decoder {std::make_unique<Eva1DataStreamReader>()};
    ObjectToEva3<ServerToClientMessage> _encoder;
    // Room for the header and the largest payload, so encoding needn't grow it.
    std::vector<uint8_t> _buffer = std::vector<uint8_t>(EvaFrame::HeaderSize + EvaFrame::MaxPayloadSize);
};

} // namespace Networking
