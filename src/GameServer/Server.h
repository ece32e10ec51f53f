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

    /// What the players play in. It is entered through its world.
    GameServer::Game Game;

private:
    /// The server's own, which stays the same as long as it can be read.
    static std::string FindCertificate(Database& database);

    void Work(const std::stop_token& end);
    void TakeConnection();
    /// Parts with whoever has left or takes too long, and with strangers when they are too many.
    void LookAfterSessions();

    TcpListener _listener;
    ServerCertificate _certificate;
    /// In the order in which they came.
    std::list<PlayerSession> _sessions;
    int _sessionCount = 0;
    std::jthread _thread;
};

} // namespace GameServer
