#pragma once

#include "GameServer/Social/Duels.h"
#include "Networking/Messages/ProgressMessages.h"

namespace GameServer {

class Accounts;
class Alliances;
class Hordes;

/// Repeats the players' operations on the server's copy of their progress, by the same rules, and compares the results.
class Referee {
public:
    Referee(
        World& world, Accounts& accounts, Duels& duels, Hordes& hordes, Alliances& alliances, TestSwitches& switches)
        : _world(world), _accounts(accounts), _duels(duels), _hordes(hordes), _alliances(alliances), _switches(switches)
    {
    }

    Ref<GetProgressResponse> GetProgress(const BsonObjectId& id);

    /// Returns the result of each operation, or the server's copy, from which the client then continues. Operations
    /// that are sent again because their answer was lost are not applied twice.
    Ref<ServerToClientMessage> Update(const BsonObjectId& id, const UpdateProgressRequest& request);

    /// Logs where the client's copy differs from the server's.
    void Compare(const BsonObjectId& id, const ConflictDetailsRequest& request);

private:
    /// Applies the pending operations that need no screen, before the whole progress is sent.
    void ApplyPendingOperations(Player& player);

    Ref<ServerToClientMessage> Repeat(Player& player, const UpdateProgressRequest& request);
    /// False when the rules refuse the operation; the progress must be loaded again then.
    bool Apply(Player& player, Operation& operation);
    // These throw on operations that an honest client never sends.

    void CheckRights(const Player& player, const Operation& operation) const;
    /// Throws when the player has spent gems that a pending operation will take.
    void CheckDebts(const Player& player, const Operation& operation, int gemsBefore);
    /// Adds the data that the client does not send: the server's input, and what both sides know.
    void Complete(Player& player, Operation& operation);
    /// Applies the operation's effects beyond the player's progress.
    void TakeConsequences(const Player& player, const Operation& operation, int trophiesBefore);
    /// The input for the player's next operation that only the server may choose.
    Ref<OperationResponse> InputFor(const Player& player, const Operation& operation);
    Ref<ServerToClientMessage> Conflict(
        Player& player, UpdateProgressReason reason, std::optional<int> conflictVersion = {});

    World& _world;
    Accounts& _accounts;
    Duels& _duels;
    Hordes& _hordes;
    Alliances& _alliances;
    TestSwitches& _switches;
};

} // namespace GameServer
