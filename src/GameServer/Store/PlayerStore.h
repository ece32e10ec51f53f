#pragma once

#include "GameLogic/GameProgress.h"
#include "GameLogic/Operations/PendingOperation.h"
#include "GameLogic/Profile/PlayerData.h"
#include "GameServer/Store/Database.h"

#include <optional>

namespace GameServer {

using namespace GameLogic;

/// What the server keeps of one player.
struct Player {
    BsonObjectId Id;
    /// What the chance of the player's operations is made from, so that nobody can foretell it.
    std::string Secret;
    /// The number of operations behind the progress.
    int Version = 0;
    /// Not initialised yet.
    Ref<GameProgress> Progress;
};

/// The players, their devices, and what waits for them.
class PlayerStore {
public:
    explicit PlayerStore(Database& database);

    void Add(const Player& player);
    /// False for invented ones.
    bool Exists(const BsonObjectId& id);
    Player Get(const BsonObjectId& id);
    /// Stores the next version.
    void Save(const Player& player);
    std::vector<BsonObjectId> Ids();

    /// The hash of the progress at a version; none for one that was never reached.
    std::optional<int> HashOf(const Player& player, int version);

    /// How many operations have taken chance.
    int ChancesOf(const BsonObjectId& player);
    void TakeChance(const BsonObjectId& player);

    /// Lets the device play for the player from now on.
    void SetDevice(const std::string& deviceId, const std::string& authToken, const BsonObjectId& player);
    void MoveDevice(const std::string& deviceId, const BsonObjectId& player);
    /// Who plays on the device, or none for a wrong token.
    BsonObjectId PlayerOn(const std::string& deviceId, const std::string& authToken);

    /// Changes that began on the server and that the player has not applied.
    List<Ref<PendingOperation>> PendingOperationsOf(const BsonObjectId& player);
    void SetPendingOperations(const BsonObjectId& player, const List<Ref<PendingOperation>>& operations);
    /// What they will take of the player's gems.
    int GemsOwedBy(const BsonObjectId& player);

    /// How others see the player; also for invented ones, who have no progress. None for nobody.
    Ref<PlayerData> ProfileOf(const BsonObjectId& player);
    void SetProfile(const PlayerData& profile);
    /// Called when others see the player differently.
    std::function<void(const BsonObjectId& player)> OnProfileChanged;
    /// Those with the most trophies first.
    List<Ref<PlayerData>> BestPlayers(int count);
    /// The place among all that so many trophies give, from 1.
    int RankOf(int trophies);

private:
    /// Players were once known by their only device.
    void TakeOverOldTables();

    Database& _database;
};

} // namespace GameServer
