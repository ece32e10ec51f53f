#pragma once

#include "GameServer/Referee.h"
#include "Networking/Eva/ObjectToEva.h"
#include "Networking/MessageHandler.h"
#include "Networking/ServerCertificate.h"
#include "Networking/TlsStream.h"
#include "Support/RulesHost.h"

#include <thread>

namespace GameServer {

/// How the server misbehaves, for tests of clients. The numbers say with which message of a connection it begins, from
/// 1 on; 0 is never.
struct TestSwitches {
    /// Milliseconds before each answer.
    int Slow = 0;
    /// Nothing is answered any more.
    int Deaf = 0;
    /// The server does what the message asks for and hangs up in place of answering.
    int Disconnecting = 0;
    /// Updates are refused.
    int Conflicting = 0;
};

/// One connection, from the handshake until somebody hangs up.
class PlayerSession {
public:
    /// Takes over the socket.
    PlayerSession(int socket, const ServerCertificate& certificate, Referee& referee, const TestSwitches& switches);
    ~PlayerSession();

    /// Ends the session soon.
    void HangUp() { _socket.Close(); }
    bool HasEnded() const { return _hasEnded; }

    /// Nobody has registered or logged in yet.
    bool IsStranger() const { return _isStranger; }
    int64_t AgeInSeconds() const { return RulesHost::ServerTimeSeconds() - _begin; }

private:
    void Run(const ServerCertificate& certificate);
    bool AgreeOnProtocol();
    void AnswerMessages();

    void OnRegistration(const RegistrationRequest& request);
    void OnLogin(const LoginRequest& request);
    /// From now on the messages of a player are answered.
    void Welcome(std::string deviceId);

    void SendConfigurationNews(const ClientConfigAndId& known);
    void Send(const ServerToClientMessage& message);
    bool HasBegun(int switchedOnAt) const { return switchedOnAt > 0 && _messageNumber >= switchedOnAt; }

    Referee& _referee;
    const TestSwitches& _switches;
    /// Has no place for what the player may not send yet.
    MessageHandler<ClientToServerMessage> _handler;
    int _messageNumber = 0;

    TcpSocket _socket;
    std::unique_ptr<TlsStream> _stream;
    ObjectToEva3<ServerToClientMessage> _encoder;
    std::vector<uint8_t> _writeBuffer;
    const int64_t _begin = RulesHost::ServerTimeSeconds();
    std::atomic<bool> _isStranger = true;
    std::atomic<bool> _hasEnded = false;
    std::thread _thread;
};

} // namespace GameServer
