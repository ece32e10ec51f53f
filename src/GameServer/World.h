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

/// A refused request. Its message is the error code for the client.
DEFINE_EXCEPTION(Refusal, Exception);

/// The most entries of a list in one message.
constexpr int MaxListLength = 100;

template <typename T> void Shorten(List<T>& list)
{
    if (list.Count() > MaxListLength)
        list.resize(MaxListLength);
}

/// What all parts of the server share: the players, the clock, the rules and the connections.
///
/// All work happens within Do, one action at a time. Messages are sent once its changes are on disk, in the order in
/// which they were added, so that all clients see the same order. Only sessions have a lock of their own, for their
/// outgoing messages, and they never call the world while holding it.
class World {
public:
    /// The configuration is complete, and its rules are initialised.
    World(Database& database, Ref<ClientConfigAndId> configuration);

    /// When the action throws or can't be stored, nothing has changed: neither the database nor the rules nor the
    /// clock. Any thread may call it; everything below is for use within it, unless it says otherwise.
    void Do(const std::function<void()>& action);
    /// Renews the copy of the database. Must be called outside of Do.
    void KeepCopy();

    // Players who are online.

    /// An account can't be played twice at once: the connection that was opened last stays. Logins may be handled in
    /// another order, even after their game has ended.
    void Enter(PlayerSession& session);
    void Leave(PlayerSession& session);
    /// Removes a session without notifying anybody, when Leave has failed. Must be called outside of Do.
    void Forget(PlayerSession& session);
    /// Called when a player has come online or gone offline.
    std::function<void(const BsonObjectId& player, bool isOnline)> OnPresenceChanged;
    /// Called when no device and no platform account leads to the player any more.
    std::function<void(const BsonObjectId& player)> OnPlayerDeleted;
    bool IsOnline(const BsonObjectId& player) const { return _sessions.contains(player.ToString()); }
    void ForEachSession(const std::function<void(PlayerSession& session)>& action);

    void Send(PlayerSession& session, Ref<const ServerToClientMessage> message);
    /// Does nothing while the player is offline.
    void Send(const BsonObjectId& player, Ref<const ServerToClientMessage> message);
    /// Sends a request's answer, before all other messages that the request has caused.
    void Answer(PlayerSession& session, Ref<const ServerToClientMessage> message);

    /// Adds operations that the client applies now or after its next login. They get ids unless they have some. The
    /// player is notified after all other messages.
    void Push(const BsonObjectId& player, const List<Ref<PendingOperation>>& operations);
    /// Notifies the player again of all pending operations.
    void PushAgain(const BsonObjectId& player);

    // The rules.

    const ClientConfigAndId& Configuration() const { return *_configuration; }
    /// Changes the configuration. Clients that are online get it once it is stored; each plays by the old one until it
    /// has taken over the new one. Throws when players may have something that the new one lacks.
    void Configure(Ref<ClientConfigAndId> configuration);
    const LogicConfiguration& Rules() const { return *_configuration->OtherConfig->Logic; }
    /// The rules of a configuration; the current ones for an unknown id.
    const Ref<LogicConfiguration>& RulesOf(int configId) const;
    /// Reads a player, with the rules that their client uses.
    Player Load(const BsonObjectId& id);

    PlayerStore Players;
    GameServer::Clock Clock;

private:
    struct Letter {
        PlayerSession* To;
        Ref<const ServerToClientMessage> Message;
    };

    void Store(const std::function<void()>& action);
    bool Remove(PlayerSession& session);
    /// Sends the notifications of pending operations, in as many messages as it takes.
    void SendPendingOperations();
    void ReadRules();
    /// Throws when the new rules lack what players may have.
    void CheckRules(const LogicConfiguration& next) const;
    /// Stores the rules, since operations of a client that was offline are repeated by the rules that it had.
    void KeepRules();

    Database& _database;
    std::mutex _lock;
    Ref<ClientConfigAndId> _configuration;
    std::unordered_map<int, Ref<LogicConfiguration>> _rules;
    std::map<std::string, PlayerSession*> _sessions;
    std::vector<Letter> _letters;
    /// The ids of the pending operations to be notified, by player.
    std::map<std::string, std::set<std::string>> _unheard;
};

} // namespace GameServer
