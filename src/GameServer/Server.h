#pragma once

#include "GameServer/PlayerSession.h"
#include "Networking/TcpListener.h"

#include <list>

namespace GameServer {

/// The game server for players on this machine. It works from the start until it is destroyed.
class Server {
public:
    /// With port 0 the system chooses one.
    Server(const std::filesystem::path& dataFolder, Ref<ClientConfigAndId> configuration, int port,
        const TestSwitches& switches = {});
    ~Server();

    int Port() const { return _listener.Port(); }
    /// What a client must know to accept this server.
    std::string Pin() const { return _certificate.Pin(); }

private:
    void TakeConnections();

    const TestSwitches _switches;
    TcpListener _listener;
    PlayerStore _store;
    ServerCertificate _certificate;
    Referee _referee;
    std::list<PlayerSession> _sessions;
    std::thread _thread;
};

} // namespace GameServer
