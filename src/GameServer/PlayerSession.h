#pragma once

#include "GameServer/Game.h"
#include "Networking/Eva/ObjectToEva.h"
#include "Networking/MessageHandler.h"
#include "Networking/ServerCertificate.h"
#include "Networking/TlsStream.h"

#include <atomic>
#include <condition_variable>
#include <deque>
#include <thread>

namespace GameServer {

/// One connection, from the handshake until somebody hangs up. One thread of its own receives and another one sends, so
/// that nobody ever waits for a player.
class PlayerSession {
public:
    /// Takes over the socket. The number tells in which order the connections were opened.
    PlayerSession(int socket, int number, const ServerCertificate& certificate, Game& game);
    ~PlayerSession();

    // For any thread.

    void HangUp();
    bool HasEnded() const { return _hasEnded; }
    /// What the player gets. It is encoded at once. Whoever answers says it to the world instead. Never throws.
    void Post(const ServerToClientMessage& message);

    // For inside the world.

    int Number() const { return _number; }
    /// Nobody has logged in yet, or the player was sent away.
    bool IsStranger() const { return _state == State::Stranger || _state == State::Dismissed; }
    /// For one who has been let in.
    const BsonObjectId& PlayerId() const { return _playerId; }

    /// Hangs up on whoever takes too long to log in, and parts with a player who has gone silent.
    void KeepDeadlines();
    /// The parts of the configuration that the client has in another form.
    void SendConfigurationNews();
    /// Tells the player of the ban; from then on only pings are answered.
    void Ban(const Ref<PlayerBannedResponse>& ban);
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
    void Answer(const ClientToServerMessage& message);
    void Deliver();

    void OnRegistration(const RegistrationRequest& request);
    void OnLogin(const LoginRequest& request);
    /// Lets the player in with the answer to the request.
    void Welcome(std::string deviceId, const BsonObjectId& playerId, Ref<ServerToClientMessage> answer);
    void TakeRequests();
    void TakeAllianceRequests();
    void TakeReports();
    template <typename T> void OnRequest(std::function<Ref<ServerToClientMessage>(const T& request)> answer)
    {
        _handler.SetHandler<T>(
            [this, answer = std::move(answer)](const T& request) { _game.World.Answer(*this, answer(request)); });
    }

    /// Reports that nobody reads here. They expect no answer.
    template <typename... T> void IgnoreAll()
    {
        (_handler.SetHandler<T>([](const T&) {}), ...);
    }

    void Leave(State state);
    void Send(Ref<const ServerToClientMessage> message) { _game.World.Send(*this, std::move(message)); }
    /// An answer that may hold the whole progress.
    void SendProgress(const Ref<ServerToClientMessage>& answer);

    Game& _game;
    const int _number;
    MessageHandler<ClientToServerMessage> _handler;
    State _state = State::Stranger;
    std::string _deviceId;
    BsonObjectId _playerId;
    /// By the server's clock.
    int64_t _lastHeard = 0;
    ClientConfigAndId _knownParts;

    /// Guards what is on its way out.
    std::mutex _lock;
    ObjectToEva3<ServerToClientMessage> _encoder;
    std::vector<uint8_t> _writeBuffer;
    std::deque<Frame> _outgoing;
    size_t _outgoingBytes = 0;
    std::condition_variable _changed;
    bool _isOver = false;

    TcpSocket _socket;
    std::unique_ptr<TlsStream> _stream;
    std::atomic<bool> _hasEnded = false;
    std::thread _thread;
};

} // namespace GameServer
