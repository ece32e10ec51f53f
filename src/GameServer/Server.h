#pragma once

#include "GameServer/PlayerSession.h"
#include "Networking/TcpListener.h"

#include <list>

namespace GameServer {

/// The game server for players on this machine. It runs from construction to destruction.
class Server {
public:
    /// Port 0 lets the system choose one.
    Server(const std::filesystem::path& dataFolder, Ref<ClientConfigAndId> configuration, int port);
    ~Server();

    int Port() const { return _listener.Port(); }
    /// The digest by which clients recognise the server's certificate.
    std::string Pin() const { return _certificate.Pin(); }

    /// Must only be used within World::Do.
    GameServer::Game Game;

private:
    /// Reads the server's certificate from the database, or makes a new one when it is missing or damaged.
    static std::string FindCertificate(Database& database);

    void Work(const std::stop_token& end);
    void TakeConnection();
    /// Removes ended sessions, keeps deadlines and limits the number of connections without a login.
    void LookAfterSessions();

    TcpListener _listener;
    ServerCertificate _certificate;
    /// In the order of their connection.
    std::list<PlayerSession> _sessions;
    int _sessionCount = 0;
    std::jthread _thread;
};

} // namespace GameServer
