/*
 * Runs the server's actions one at a time, each in a database transaction, and posts their
 * messages only after the commit. Do takes the lock and lets Store run the action, which meanwhile
 * collects letters in _letters and ids of pending operations in _unheard. Before the commit those
 * ids become letters as well. When anything throws, the rules, the configuration and the clock are
 * put back and no letter leaves. Beside that, the rules of earlier configurations are kept, since
 * players' progress may still refer to them.
 */
#include "GameServer/World.h"

#include "GameLogic/Withdrawal.h"
#include "GameServer/PlayerSession.h"
#include "Networking/Messages/ProgressMessages.h"
#include "Support/QorLog.h"

namespace GameServer {

World::World(Database& database, Ref<ClientConfigAndId> configuration)
    : Players(database), Clock(database), _database(database)
{
    // The stored rules must be known before the check, which would otherwise have nothing to
    // compare with. Configure repeats the check, but here its failure gets advice for whoever
    // starts the server.
    ReadRules();
    try {
        CheckRules(*configuration->OtherConfig->Logic);
    } catch (const Exception& failure) {
        throw Exception(failure.Message() + ". Restore it, or delete " + _database.Folder().string()
            + " and the data of the games that played here to start anew");
    }
    Configure(std::move(configuration));
}

void World::Do(const std::function<void()>& action)
{
    // The mutex can't be locked twice by one thread, so an action must not call Do, KeepCopy or
    // Forget. It is held until all letters are posted, which keeps the letters of two actions from
    // mixing.
    std::scoped_lock lock(_lock);
    const auto configuration = _configuration;
    const auto rules = _rules;
    const int64_t shift = Clock.Shift();
    // An action that failed may have left letters and ids behind.
    _letters.clear();
    _unheard.clear();
    try {
        Store(action);
    } catch (...) {
        _configuration = configuration;
        _rules = rules;
        // Move gets the way back: from 100 before the action and 130 now, it is -30.
        Clock.Move(shift - Clock.Shift());
        throw;
    }
    if (_configuration != configuration)
        ForEachSession([](PlayerSession& session) { session.SendConfigurationNews(); });
    for (const Letter& letter : _letters)
        letter.To->Post(*letter.Message);
}

void World::Store(const std::function<void()>& action)
try {
    Database::Transaction transaction(_database);
    action();
    // This reads the pending table inside the transaction, so it sees what the action has stored.
    SendPendingOperations();
    transaction.Commit();
} catch (const DamagedDatabaseException& damage) {
    // The transaction is already destroyed here, so its rollback has used the old connection
    // before GoBack closes it. The exception goes on, since the action's changes are lost even
    // though the database works again.
    _database.GoBack(damage.Message());
    throw;
}

void World::KeepCopy()
{
    std::scoped_lock lock(_lock);
    try {
        _database.KeepCopy();
    } catch (const DamagedDatabaseException& damage) {
        // Nothing is thrown on, because no action was under way that could have failed.
        _database.GoBack(damage.Message());
    }
}

// ---- Players who are online -----------------------------------------------------------------------------------------

void World::Enter(PlayerSession& session)
{
    // An existing entry is left alone, and entry then points to the session that is already there.
    const auto [entry, isNew] = _sessions.try_emplace(session.PlayerId().ToString(), &session);
    if (isNew)
        return OnPresenceChanged(session.PlayerId(), true);
    PlayerSession& other = *entry->second;
    // If session 7 is present, a late 5 is dismissed itself, while 8 takes the place and 7 is
    // dismissed. The entry changes before Dismiss, so that the loser no longer counts as the
    // player's session. The player stays online throughout, hence no call of OnPresenceChanged.
    const bool isLater = session.Number() > other.Number();
    if (isLater)
        entry->second = &session;
    (isLater ? other : session).Dismiss("server.concurrent_login");
}

void World::Leave(PlayerSession& session)
{
    if (Remove(session))
        OnPresenceChanged(session.PlayerId(), false);
}

void World::Forget(PlayerSession& session)
{
    std::scoped_lock lock(_lock);
    Remove(session);
}

bool World::Remove(PlayerSession& session)
{
    const auto found = _sessions.find(session.PlayerId().ToString());
    // A dismissed session finds its successor under the same player. Comparing the pointers keeps
    // it from removing that one and from reporting the player as offline.
    if (found == _sessions.end() || found->second != &session)
        return false;
    _sessions.erase(found);
    return true;
}

void World::ForEachSession(const std::function<void(PlayerSession& session)>& action)
{
    // A copy, since a dismissed session is removed.
    for (const auto& [player, session] : std::map(_sessions))
        action(*session);
}

void World::Send(PlayerSession& session, Ref<const ServerToClientMessage> message)
{
    // A letter holds a plain pointer, so the session must live until Do has posted it.
    _letters.push_back({&session, std::move(message)});
}

void World::Send(const BsonObjectId& player, Ref<const ServerToClientMessage> message)
{
    if (const auto found = _sessions.find(player.ToString()); found != _sessions.end())
        Send(*found->second, std::move(message));
}

void World::Answer(PlayerSession& session, Ref<const ServerToClientMessage> message)
{
    _letters.insert(_letters.begin(), {&session, std::move(message)});
}

void World::Push(const BsonObjectId& player, const List<Ref<PendingOperation>>& operations)
{
    List<Ref<PendingOperation>> all = Players.PendingOperationsOf(player);
    for (const Ref<PendingOperation>& operation : operations) {
        // The id is written into the caller's object, which can be used to refer to the operation
        // afterwards.
        if (operation->Id.empty())
            operation->Id = BsonObjectId::GenerateRandom().ToString();
        _unheard[player.ToString()].insert(operation->Id);
        all.Add(operation);
    }
    Players.SetPendingOperations(player, all);
}

void World::PushAgain(const BsonObjectId& player)
{
    // The ids form a set, so an operation that is also pushed in the same action is announced
    // once.
    for (const Ref<PendingOperation>& operation : Players.PendingOperationsOf(player))
        _unheard[player.ToString()].insert(operation->Id);
}

void World::SendPendingOperations()
{
    for (const auto& [player, ids] : _unheard) {
        auto news = New<PendingOperationsNotification>();
        for (const Ref<PendingOperation>& operation : Players.PendingOperationsOf(BsonObjectId(player))) {
            // Operations that were announced in earlier actions are skipped. An id whose operation
            // has left the table again matches nothing.
            if (!ids.contains(operation->Id))
                continue;
            news->Operations.Add(operation);
            // 250 operations go out as 100, 100 and 50. After exactly 200 the third message is
            // empty and isn't sent.
            if (news->Operations.Count() == MaxListLength)
                Send(BsonObjectId(player), std::exchange(news, New<PendingOperationsNotification>()));
        }
        if (!news->Operations.IsEmpty())
            Send(BsonObjectId(player), news);
    }
}

// ---- The rules -----------------------------------------------------------------------------------------------------

void World::Configure(Ref<ClientConfigAndId> configuration)
{
    // Checked before anything changes. The rules are then entered before the configuration is
    // moved away, and KeepRules comes last because it reads the new one.
    CheckRules(*configuration->OtherConfig->Logic);
    _rules[configuration->ConfigId()] = configuration->OtherConfig->Logic;
    _configuration = std::move(configuration);
    KeepRules();
}

void World::CheckRules(const LogicConfiguration& next) const
{
    for (const auto& [id, rules] : _rules)
        RefuseWithdrawal(*rules, next);
}

void World::ReadRules()
{
    _database.Define("known_rules (number INTEGER PRIMARY KEY, config INTEGER UNIQUE, logic JSON)");
    // The rules are fetched as text and parsed one by one, so that an unreadable set costs only
    // itself.
    for (const auto& [id, logic] : _database.Rows<int, std::string>("SELECT config, logic FROM known_rules")) {
        try {
            _rules[id] = FromJson<Ref<LogicConfiguration>>(logic);
        } catch (const Exception&) {
            QorLog::Exception("An older server's rules can't be read", std::current_exception());
        }
    }
}

void World::KeepRules()
{
    // Replacing a known configuration gives it a new, highest number, so it counts as the latest
    // again. Deleting concerns only the table; _rules keeps its entries while the server runs.
    _database.Run(
        "REPLACE INTO known_rules (config, logic) VALUES (?, ?)", _configuration->ConfigId(), ToJson(Rules()));
    // A client may have switched to one of the latest ones while offline.
    _database.Run("DELETE FROM known_rules WHERE config NOT IN (SELECT progress ->> 'configId' FROM players) "
                  "AND number NOT IN (SELECT number FROM known_rules ORDER BY number DESC LIMIT 10)");
}

const Ref<LogicConfiguration>& World::RulesOf(int configId) const
{
    const auto found = _rules.find(configId);
    // The result refers into _rules or the current configuration. Copy it to keep it beyond a
    // change of configuration.
    return found != _rules.end() ? found->second : _configuration->OtherConfig->Logic;
}

Player World::Load(const BsonObjectId& id)
{
    Player player = Players.Get(id);
    // The progress names the configuration it was stored with, which may be older than the current
    // one.
    player.Progress->Init(RulesOf(player.Progress->ConfigId), false);
    return player;
}

} // namespace GameServer
