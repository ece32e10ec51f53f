#include "GameServer/Server.h"

#include "Networking/NetworkExceptions.h"
#include "Support/QorLog.h"

namespace GameServer {

/// Each connection takes threads and a handle, of which the system gives a process some thousand.
static constexpr size_t MaxSessions = 256;
static constexpr int64_t MaxStrangers = 64;

Server::Server(const std::filesystem::path& dataFolder, Ref<ClientConfigAndId> configuration, int port)
    : _listener(port),
      _store(dataFolder),
      _certificate(_store.Certificate()),
      _referee(_store, std::move(configuration), Switches),
      _thread([this](const std::stop_token& end) { Work(end); })
{
}

Server::~Server()
{
    _thread.request_stop();
    _listener.Close();
    _thread.join();
    // Their threads may still look for each other.
    std::list<PlayerSession> leaving;
    {
        std::scoped_lock lock(_lock);
        leaving.swap(_sessions);
    }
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
            std::this_thread::sleep_for(std::chrono::milliseconds(100));
        }
        LookAfterSessions();
    }
}

void Server::TakeConnection()
{
    const int socket = _listener.Accept();
    std::scoped_lock lock(_lock);
    if (_sessions.size() < MaxSessions) {
        _sessions.emplace_back(socket, _certificate, _referee, Switches,
            [this](const PlayerSession& session) { KeepLatestSession(session.DeviceId()); });
    } else {
        TcpSocket refused(socket);
    }
}

void Server::LookAfterSessions()
{
    std::scoped_lock lock(_lock);
    _sessions.remove_if([](const PlayerSession& session) { return session.HasEnded(); });
    int64_t tooMany = -MaxStrangers;
    for (PlayerSession& session : _sessions) {
        session.KeepDeadlines();
        tooMany += session.IsStranger();
    }
    for (PlayerSession& session : _sessions) {
        if (session.IsStranger() && tooMany-- > 0)
            session.HangUp();
    }
}

void Server::KeepLatestSession(const std::string& deviceId)
{
    PlayerSession* latest = nullptr;
    ForEachPlayer([&](PlayerSession& session) {
        if (session.DeviceId() != deviceId)
            return;
        if (latest)
            latest->Dismiss("server.concurrent_login");
        latest = &session;
    });
}

void Server::Configure(Ref<ClientConfigAndId> configuration)
{
    _referee.Configure(std::move(configuration));
    ForEachPlayer([](PlayerSession& session) { session.SendConfigurationNews(); });
}

void Server::ForEachPlayer(const std::function<void(PlayerSession& session)>& action)
{
    std::scoped_lock lock(_lock);
    for (PlayerSession& session : _sessions) {
        if (session.IsPlaying())
            action(session);
    }
}

} // namespace GameServer
