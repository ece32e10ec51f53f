#include "GameServer/World.h"

#include "GameServer/PlayerSession.h"

namespace GameServer {

World::World(Database& database, Ref<ClientConfigAndId> configuration)
    : Players(database), Clock(database), _database(database)
{
    Configure(std::move(configuration));
}

void World::Do(const std::function<void()>& action)
{
    std::scoped_lock lock(_lock);
    _letters.clear();
    try {
        Database::Transaction transaction(_database);
        action();
        transaction.Commit();
    } catch (const DamagedDatabaseException& damage) {
        _database.GoBack(damage.Message());
        throw;
    }
    for (const Letter& letter : _letters)
        letter.To->Post(*letter.Message);
}

void World::KeepCopy()
{
    std::scoped_lock lock(_lock);
    try {
        _database.KeepCopy();
    } catch (const DamagedDatabaseException& damage) {
        _database.GoBack(damage.Message());
    }
}

// ---- Those who play ------------------------------------------------------------------------------------------------

void World::Enter(PlayerSession& session)
{
    PlayerSession*& place = _sessions[session.PlayerId().ToString()];
    PlayerSession* const other = std::exchange(place, &session);
    if (!other)
        return;
    if (other->Number() > session.Number())
        place = other;
    (place == other ? session : *other).Dismiss("server.concurrent_login");
}

void World::Leave(PlayerSession& session)
{
    std::scoped_lock lock(_lock);
    std::erase_if(_sessions, [&](const auto& entry) { return entry.second == &session; });
}

void World::ForEachSession(const std::function<void(PlayerSession& session)>& action)
{
    // Whoever is sent away leaves.
    for (const auto& [player, session] : std::map(_sessions))
        action(*session);
}

void World::Send(PlayerSession& session, Ref<const ServerToClientMessage> message)
{
    _letters.push_back({&session, std::move(message)});
}

void World::Send(const BsonObjectId& player, Ref<const ServerToClientMessage> message)
{
    if (const auto found = _sessions.find(player.ToString()); found != _sessions.end())
        Send(*found->second, std::move(message));
}

void World::Push(const BsonObjectId& player, const List<Ref<PendingOperation>>& operations)
{
    const auto news = New<PendingOperationsNotification>();
    news->Operations = operations;
    for (const Ref<PendingOperation>& operation : operations) {
        if (operation->Id.empty())
            operation->Id = BsonObjectId::GenerateRandom().ToString();
    }
    List<Ref<PendingOperation>> all = Players.PendingOperationsOf(player);
    all.AddRange(operations);
    Players.SetPendingOperations(player, all);
    Send(player, news);
}

// ---- The rules -----------------------------------------------------------------------------------------------------

void World::Configure(Ref<ClientConfigAndId> configuration)
{
    _rules[configuration->ConfigId()] = configuration->OtherConfig->Logic;
    _configuration = std::move(configuration);
    ForEachSession([](PlayerSession& session) { session.SendConfigurationNews(); });
}

const Ref<LogicConfiguration>& World::RulesOf(int configId) const
{
    const auto found = _rules.find(configId);
    return found != _rules.end() ? found->second : _configuration->OtherConfig->Logic;
}

Player World::Load(const BsonObjectId& id)
{
    Player player = Players.Get(id);
    player.Progress->Init(RulesOf(player.Progress->ConfigId), false);
    return player;
}

} // namespace GameServer
