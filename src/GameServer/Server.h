#pragma once

#include "GameServer/PlayerSession.h"
#include "Networking/TcpListener.h"

#include <list>

namespace GameServer {

/// The game server for players on this machine. It works from the start until it is destroyed.
class Server {
public:
    /// With port 0 the system chooses one.
    Server(const std::filesystem::path& dataFolder, Ref<ClientConfigAndId> configuration, int port);
    ~Server();

    int Port() const { return _listener.Port(); }
    /// What a client must know to accept this server.
    std::string Pin() const { return _certificate.Pin(); }

    /// Takes another configuration, also while people play.
    void Configure(Ref<ClientConfigAndId> configuration);

    // For tests of clients.

    TestSwitches Switches;

    Referee& Rules() { return _referee; }
    void ForEachPlayer(const std::function<void(PlayerSession& session)>& action);

private:
    void Work(const std::stop_token& end);
    void TakeConnection();
    /// Parts with whoever has left or takes too long, and with strangers when they are too many.
    void LookAfterSessions();
    /// The same account can't be played twice at once: the connection that was opened last goes on. Logins can be
    /// handled in another order, also those of a game that is no more.
    void KeepLatestSession(const std::string& deviceId);

    TcpListener _listener;
    PlayerStore _store;
    ServerCertificate _certificate;
    Referee _referee;
    std::mutex _lock;
    /// In the order in which they came.
    std::list<PlayerSession> _sessions;
    std::jthread _thread;
};

} // namespace GameServer
