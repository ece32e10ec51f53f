/*
 * Runs the game server on one background thread, which by turns accepts connections and looks
 * after the sessions made from them. The thread is the last member to be built, so the game, the
 * listener and the certificate exist before it uses them. The list of sessions belongs to that
 * thread until the destructor has joined it. What touches the shared game goes through World::Do.
 */
#include "GameServer/Server.h"

#include "Support/QorLog.h"

namespace GameServer {

/// Each connection takes two threads and a file descriptor, of which a process may have about a thousand.
static constexpr size_t MaxSessions = 256;
static constexpr int64_t MaxStrangers = 64;

Server::Server(const std::filesystem::path& dataFolder, Ref<ClientConfigAndId> configuration, int port)
    : Game(dataFolder, std::move(configuration)),
      _listener(port),
      _certificate(FindCertificate(Game.Database)),
      _thread([this](const std::stop_token& end) { Work(end); })
{
}

Server::~Server()
{
    // The stop is requested before the listener closes, so that Work takes a failure caused by the
    // closing for the end and returns without logging it.
    _thread.request_stop();
    _listener.Close();
    _thread.join();
    // Sessions use the game until they end, so they go first.
    _sessions.clear();
}

static bool IsReadable(const std::optional<std::string>& certificate)
try {
    return certificate && ServerCertificate(*certificate).Context();
} catch (const Exception&) {
    return false;
}

std::string Server::FindCertificate(Database& database)
{
    static constexpr char Search[] = "SELECT certificate FROM server";
    database.Define("server (certificate TEXT)");
    std::optional<std::string> certificate = database.First<std::string>(Search);
    if (IsReadable(certificate))
        return *certificate;
    // The database's copy comes next, because clients recognise the server by its certificate's
    // digest and a new certificate would change that.
    certificate = database.FirstOnCopy(Search);
    if (!IsReadable(certificate))
        certificate = ServerCertificate::Generate();
    database.Run("DELETE FROM server");
    database.Run("INSERT INTO server VALUES (?)", *certificate);
    return *certificate;
}

void Server::Work(const std::stop_token& end)
{
    while (!end.stop_requested()) {
        try {
            // The wait is bounded, so deadlines are kept and a stop is noticed even when nobody
            // connects.
            if (_listener.IsCalledWithin(1000))
                TakeConnection();
            LookAfterSessions();
        } catch (const std::exception&) {
            if (end.stop_requested())
                return;
            // No file descriptor, thread or memory is left, until some are released.
            QorLog::Exception("The server can't accept connections or keep its deadlines", std::current_exception());
            std::this_thread::sleep_for(std::chrono::milliseconds(100));
        }
    }
}

void Server::TakeConnection()
{
    const int socket = _listener.Accept();
    if (_sessions.size() < MaxSessions)
        Game.World.Do([&] { _sessions.emplace_back(socket, ++_sessionCount, _certificate, Game); });
    else
        TcpSocket refused(socket);
}

void Server::LookAfterSessions()
{
    _sessions.remove_if([](const PlayerSession& session) { return session.HasEnded(); });
    Game.World.Do([this] {
        // Counts up from below zero: 66 strangers give -64 + 66 = 2, so the two that connected
        // first are hung up. Up to 64, none are.
        int64_t tooMany = -MaxStrangers;
        for (PlayerSession& session : _sessions) {
            session.KeepDeadlines();
            tooMany += session.IsStranger();
        }
        for (PlayerSession& session : _sessions) {
            if (session.IsStranger() && tooMany-- > 0)
                session.HangUp();
        }
        Game.Hordes.Tick();
        Game.Invented.Tick();
    });
    Game.World.KeepCopy();
}

} // namespace GameServer
