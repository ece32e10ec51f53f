#include "GameServer/Server.h"

#include "Networking/NetworkExceptions.h"
#include "Support/QorLog.h"

namespace GameServer {

using namespace std::chrono_literals;

/// Each connection takes a thread and a handle, of which the system gives a process some thousand.
static constexpr size_t MaxSessions = 256;
/// Connections without a player, and the time that each has to bring one.
static constexpr int64_t MaxStrangers = 64;
static constexpr int64_t StrangersSeconds = 10;

Server::Server(const std::filesystem::path& dataFolder, Ref<ClientConfigAndId> configuration, int port,
    const TestSwitches& switches)
    : _switches(switches),
      _listener(port),
      _store(dataFolder),
      _certificate(_store.Certificate()),
      _referee(_store, std::move(configuration)),
      _thread([this](const std::stop_token& end) { Work(end); })
{
}

Server::~Server()
{
    _thread.request_stop();
    _listener.Close();
}

void Server::Work(const std::stop_token& end)
{
    while (!end.stop_requested()) {
        try {
            if (_listener.IsCalledWithin(1000))
                TakeConnection();
        } catch (const std::exception&) {
            if (end.stop_requested())
                return;
            // The system has no handle or no thread left, until somebody gives one back.
            QorLog::Exception("Could not let a player in", std::current_exception());
            std::this_thread::sleep_for(100ms);
        }
        LookAfterSessions();
    }
}

void Server::TakeConnection()
{
    const int socket = _listener.Accept();
    if (_sessions.size() < MaxSessions)
        _sessions.emplace_back(socket, _certificate, _referee, _switches);
    else
        TcpSocket refused(socket);
}

void Server::LookAfterSessions()
{
    _sessions.remove_if([](const PlayerSession& session) { return session.HasEnded(); });
    int64_t tooMany = -MaxStrangers;
    for (const PlayerSession& session : _sessions)
        tooMany += session.IsStranger();
    for (PlayerSession& session : _sessions) {
        if (!session.IsStranger() || (session.AgeInSeconds() < StrangersSeconds && tooMany <= 0))
            continue;
        session.HangUp();
        --tooMany;
    }
}

} // namespace GameServer
