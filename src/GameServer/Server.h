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
    void Work(const std::stop_token& end);
    void TakeConnection();
    /// Parts with whoever has left, and with strangers that keep silent or are too many.
    void LookAfterSessions();

    const TestSwitches _switches;
    TcpListener _listener;
    PlayerStore _store;
    ServerCertificate _certificate;
    Referee _referee;
    /// In the order in which they came.
    std::list<PlayerSession> _sessions;
    std::jthread _thread;
};

} // namespace GameServer
