#pragma once

#include "GameServer/Social/Duels.h"
#include "Networking/Messages/ProgressMessages.h"

namespace GameServer {

class Accounts;
class Alliances;
class Hordes;

/// Repeats what the players did on the server's own copies, by the same rules, and compares.
class Referee {
public:
    Referee(
        World& world, Accounts& accounts, Duels& duels, Hordes& hordes, Alliances& alliances, TestSwitches& switches)
        : _world(world), _accounts(accounts), _duels(duels), _hordes(hordes), _alliances(alliances), _switches(switches)
    {
    }

    Ref<GetProgressResponse> GetProgress(const BsonObjectId& id);

    /// Gives the result of each operation, or the server's copy for the client to go on with. Operations that come
    /// again, because the answer got lost, are not applied again.
    Ref<ServerToClientMessage> Update(const BsonObjectId& id, const UpdateProgressRequest& request);

    /// Logs where the client's copy differs from the server's.
    void Compare(const BsonObjectId& id, const ConflictDetailsRequest& request);

private:
    /// Applies the pending operations that the player need not see, before the whole progress is sent.
    void ApplyPendingOperations(Player& player);

    Ref<ServerToClientMessage> Repeat(Player& player, const UpdateProgressRequest& request);
    /// False when the rules refuse the operation. The progress is damaged then.
    bool Apply(Player& player, Operation& operation);
    // What no player's game does makes these throw.

    void CheckRights(const Player& player, const Operation& operation) const;
    /// The player has spent gems that the server is about to take.
    void CheckDebts(const Player& player, const Operation& operation, int gemsBefore);
    /// Adds what the client did not send: what the server chose for it, and what both sides know.
    void Complete(Player& player, Operation& operation);
    /// What the operation means beyond the player's progress.
    void TakeConsequences(const Player& player, const Operation& operation, int trophiesBefore);
    /// What only the server may choose for the player's next operation.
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
