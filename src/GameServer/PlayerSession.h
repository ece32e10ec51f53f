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

/// One connection, from the handshake to its end. One thread receives and another sends, so that a slow client delays
/// nobody else.
class PlayerSession {
public:
    /// Takes over the socket. Later connections have higher numbers.
    PlayerSession(int socket, int number, const ServerCertificate& certificate, Game& game);
    ~PlayerSession();

    // For any thread.

    void HangUp();
    bool HasEnded() const { return _hasEnded; }
    /// Encodes the message at once and queues it. Answers go through World::Answer instead. Never throws.
    void Post(const ServerToClientMessage& message);

    // Only within World::Do.

    int Number() const { return _number; }
    /// Nobody has logged in yet, or the player was dismissed.
    bool IsStranger() const { return _state == State::Stranger || _state == State::Dismissed; }
    /// Valid after the login.
    const BsonObjectId& PlayerId() const { return _playerId; }

    /// Closes connections that don't log in in time, and dismisses players whose client has been silent for too long.
    void KeepDeadlines();
    /// Sends the parts of the configuration that the client lacks.
    void SendConfigurationNews();
    /// Tells the player of the ban. From then on only pings are answered.
    void Ban(const Ref<PlayerBannedResponse>& ban);
    /// Ends the player's session with an error, after which the client disconnects.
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
    /// Starts the player's session with the answer to the login or registration.
    void Welcome(std::string deviceId, const BsonObjectId& playerId, Ref<ServerToClientMessage> answer);
    void TakeRequests();
    void TakeAllianceRequests();
    void TakeReports();
    template <typename T> void OnRequest(std::function<Ref<ServerToClientMessage>(const T& request)> answer)
    {
        _handler.SetHandler<T>(
            [this, answer = std::move(answer)](const T& request) { _game.World.Answer(*this, answer(request)); });
    }

    /// Accepts reports that this server has no use for. They expect no answer.
    template <typename... T> void IgnoreAll()
    {
        (_handler.SetHandler<T>([](const T&) {}), ...);
    }

    // Faults for tests. Post also applies the delay.

    /// Throws a Refusal for requests that are to be rejected.
    bool IsLostForTests(const ClientToServerMessage& request) const;
    bool IsAnswerLostForTests();

    void Leave(State state);
    void Send(Ref<const ServerToClientMessage> message) { _game.World.Send(*this, std::move(message)); }
    /// Sends an answer that may contain the whole progress.
    void SendProgress(const Ref<ServerToClientMessage>& answer);

    Game& _game;
    const int _number;
    MessageHandler<ClientToServerMessage> _handler;
    State _state = State::Stranger;
    std::string _deviceId;
    BsonObjectId _playerId;
    /// When the last message came, by the server's clock.
    int64_t _lastHeard = 0;
    ClientConfigAndId _knownParts;

    /// Guards the outgoing messages.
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
