#pragma once

#include "GameServer/Referee.h"
#include "Networking/Eva/ObjectToEva.h"
#include "Networking/MessageHandler.h"
#include "Networking/ServerCertificate.h"
#include "Networking/TlsStream.h"

#include <condition_variable>
#include <deque>
#include <set>
#include <thread>

namespace GameServer {

/// One connection, from the handshake until somebody hangs up. One thread of its own receives and another one sends, so
/// that nobody ever waits for a player.
class PlayerSession {
public:
    using Callback = std::function<void(PlayerSession& session)>;

    /// Takes over the socket, and calls back once a player has come.
    PlayerSession(
        int socket, const ServerCertificate& certificate, Referee& referee, TestSwitches& switches, Callback onPlayer);
    ~PlayerSession();

    void HangUp();
    bool HasEnded() const { return _hasEnded; }

    /// Hangs up on whoever takes too long to log in, and parts with a player who has gone silent.
    void KeepDeadlines();

    // Who is there. Any thread may ask and send.

    /// Nobody has logged in yet, or the player was sent away.
    bool IsStranger() const { return _state == State::Stranger || _state == State::Dismissed; }
    bool IsPlaying() const { return _state == State::Playing; }
    /// For one who has been let in.
    const std::string& DeviceId() const { return _deviceId; }

    void Send(const ServerToClientMessage& message);
    /// The parts of the configuration that the client has in another form.
    void SendConfigurationNews();
    /// Changes that began on the server and of which the client has not heard.
    void SendPendingOperations();
    /// Tells the player of the ban; from then on only pings are answered.
    void Ban(const ServerToClientMessage& message);
    /// The same with an error, upon which the client leaves.
    void Dismiss(const std::string& errorCode);

private:
    enum class State { Stranger, Playing, Banned, Dismissed };

    struct Frame {
        std::chrono::steady_clock::time_point Due;
        std::vector<uint8_t> Bytes;
    };

    void Run(const ServerCertificate& certificate);
    bool AgreeOnProtocol();
    void AnswerMessages();
    void Deliver();

    void OnRegistration(const RegistrationRequest& request);
    void OnLogin(const LoginRequest& request);
    /// Lets the player in with the answer to the request.
    void Welcome(std::string deviceId, const ServerToClientMessage& answer);
    void Enter(State state);
    /// An answer that may hold the whole progress, or none.
    void SendProgress(const Ref<ServerToClientMessage>& answer);
    /// Under the lock.
    void Post(const ServerToClientMessage& message);

    Referee& _referee;
    TestSwitches& _switches;
    const Callback _onPlayer;
    MessageHandler<ClientToServerMessage> _handler;

    std::atomic<State> _state = State::Stranger;
    std::string _deviceId;
    /// By the server's clock.
    std::atomic<int64_t> _lastHeard;

    /// Guards what follows.
    std::mutex _lock;
    ClientConfigAndId _knownParts;
    std::set<std::string> _knownOperations;
    ObjectToEva3<ServerToClientMessage> _encoder;
    std::vector<uint8_t> _writeBuffer;
    std::deque<Frame> _outgoing;
    std::condition_variable _changed;
    bool _isOver = false;

    TcpSocket _socket;
    std::unique_ptr<TlsStream> _stream;
    std::atomic<bool> _hasEnded = false;
    std::thread _thread;
};

} // namespace GameServer
