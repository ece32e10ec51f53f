#pragma once

#include "GameServer/Store/Clock.h"
#include "Networking/Config/ClientConfigAndId.h"
#include "Networking/Messages/ServerToClientMessage.h"

#include <functional>
#include <map>
#include <mutex>
#include <set>

namespace GameServer {

using namespace Networking;

class PlayerSession;

/// A request that the server turns down. Its message is the code that the client gets.
DEFINE_EXCEPTION(Refusal, Exception);

/// What one message holds of a list that may have no end.
constexpr int MaxListLength = 100;

template <typename T> void Shorten(List<T>& list)
{
    if (list.Count() > MaxListLength)
        list.resize(MaxListLength);
}

/// What all parts of the server share: the players and their time, the rules, and the way to whoever plays.
///
/// One thing happens at a time, inside Do. What is said there is sent once the changes are on disk, in the order in
/// which it was said, so that everybody hears of them as they happened. Nobody else locks anything; only each session
/// guards what is on its way out, and asks for nothing meanwhile.
class World {
public:
    /// The configuration is complete, and its rules are initialised.
    World(Database& database, Ref<ClientConfigAndId> configuration);

    /// What throws has changed nothing. For any thread; all that follows is for inside.
    void Do(const std::function<void()>& action);
    /// Keeps the copy of the players' data fresh. For outside.
    void KeepCopy();

    // Those who play.

    /// The same account can't be played twice at once: the connection that was opened last goes on. Logins can be
    /// handled in another order, also those of a game that is no more.
    void Enter(PlayerSession& session);
    void Leave(PlayerSession& session);
    /// Called when a player has come or gone.
    std::function<void(const BsonObjectId& player, bool isOnline)> OnPresenceChanged;
    /// Called when neither a device nor an account of the platform leads to a player any more.
    std::function<void(const BsonObjectId& player)> OnPlayerDeleted;
    bool IsOnline(const BsonObjectId& player) const { return _sessions.contains(player.ToString()); }
    void ForEachSession(const std::function<void(PlayerSession& session)>& action);

    void Send(PlayerSession& session, Ref<const ServerToClientMessage> message);
    /// Nothing happens while the player is away.
    void Send(const BsonObjectId& player, Ref<const ServerToClientMessage> message);
    /// Comes before everything else that the request has caused.
    void Answer(PlayerSession& session, Ref<const ServerToClientMessage> message);

    /// Adds changes that the player's progress takes over now or at the next login. They get ids unless they have some.
    /// The player hears of them last of all.
    void Push(const BsonObjectId& player, const List<Ref<PendingOperation>>& operations);
    /// The player has not heard of any change that still waits.
    void PushAgain(const BsonObjectId& player);

    // The rules.

    const ClientConfigAndId& Configuration() const { return *_configuration; }
    /// Takes another one, also while people play. Each goes on by the old one until his client has taken over the new.
    /// Throws for one that lacks what players may have, and changes nothing.
    void Configure(Ref<ClientConfigAndId> configuration);
    const LogicConfiguration& Rules() const { return *_configuration->OtherConfig->Logic; }
    /// The rules of a configuration; the current ones for one that was never seen.
    const Ref<LogicConfiguration>& RulesOf(int configId) const;
    /// The player with the rules by which he plays.
    Player Load(const BsonObjectId& id);

    PlayerStore Players;
    GameServer::Clock Clock;

private:
    struct Letter {
        PlayerSession* To;
        Ref<const ServerToClientMessage> Message;
    };

    /// Tells players of the changes that still wait when everything is done, in as many messages as it takes.
    void SendPendingOperations();
    void ReadRules();
    /// What players do without a link is repeated by the rules that they know, also when the server was away meanwhile.
    void KeepRules();

    Database& _database;
    std::mutex _lock;
    Ref<ClientConfigAndId> _configuration;
    std::unordered_map<int, Ref<LogicConfiguration>> _rules;
    std::map<std::string, PlayerSession*> _sessions;
    std::vector<Letter> _letters;
    /// The ids of the changes of which each player has not heard.
    std::map<std::string, std::set<std::string>> _unheard;
};

} // namespace GameServer
