#include "GameServer/Server.h"

#include "Networking/NetworkExceptions.h"
#include "Support/QorLog.h"

namespace GameServer {

Server::Server(const std::filesystem::path& dataFolder, Ref<ClientConfigAndId> configuration, int port,
    const TestSwitches& switches)
    : _switches(switches),
      _listener(port),
      _store(dataFolder),
      _certificate(_store.Certificate()),
      _referee(_store, std::move(configuration)),
      _thread([this] { TakeConnections(); })
{
}

Server::~Server()
{
    _listener.Close();
    _thread.join();
}

void Server::TakeConnections()
{
    try {
        while (true) {
            const int socket = _listener.Accept();
            _sessions.remove_if([](const PlayerSession& session) { return session.HasEnded(); });
            _sessions.emplace_back(socket, _certificate, _referee, _switches);
        }
    } catch (const SocketException&) {
        QorLog::Exception("The server takes no more players", std::current_exception());
    } catch (const IOException&) {
        // The server ends.
    }
}

} // namespace GameServer
