#pragma once

#include "GameLogic/GameProgress.h"
#include "GameLogic/Operations/PendingOperation.h"
#include "GameLogic/Profile/PlayerData.h"
#include "GameServer/Store/Database.h"

#include <optional>

namespace GameServer {

using namespace GameLogic;

/// What the server stores of one player.
struct Player {
    BsonObjectId Id;
    /// The seeds for the player's operations are derived from it, so that nobody can predict them.
    std::string Secret;
    /// The number of operations behind the progress.
    int Version = 0;
    /// Not initialised yet.
    Ref<GameProgress> Progress;
};

/// The players, their devices, and their pending operations.
class PlayerStore {
public:
    explicit PlayerStore(Database& database);

    void Add(const Player& player);
    /// False for invented players.
    bool Exists(const BsonObjectId& id);
    Player Get(const BsonObjectId& id);
    /// Stores the progress as the next version.
    void Save(const Player& player);
    std::vector<BsonObjectId> Ids();

    /// The hash of the progress at a version; none for a version that doesn't exist.
    std::optional<int> HashOf(const Player& player, int version);

    /// The number of operations that have used a seed.
    int UsedSeedsOf(const BsonObjectId& player);
    void UseSeed(const BsonObjectId& player);

    /// Registers the device for the player.
    void SetDevice(const std::string& deviceId, const std::string& authToken, const BsonObjectId& player);
    void MoveDevice(const std::string& deviceId, const BsonObjectId& player);
    /// The player registered on the device; none when the token is wrong.
    BsonObjectId PlayerOn(const std::string& deviceId, const std::string& authToken);

    /// Operations from the server that the client has not applied yet.
    List<Ref<PendingOperation>> PendingOperationsOf(const BsonObjectId& player);
    void SetPendingOperations(const BsonObjectId& player, const List<Ref<PendingOperation>>& operations);
    /// The gems that they will take from the player.
    int GemsOwedBy(const BsonObjectId& player);

    /// What others see of a player; also for invented ones, who have no progress. None for an unknown id.
    Ref<PlayerData> ProfileOf(const BsonObjectId& player);
    void SetProfile(const PlayerData& profile);
    /// Called when a profile has changed.
    std::function<void(const BsonObjectId& player)> OnProfileChanged;
    /// Those with the most trophies first.
    List<Ref<PlayerData>> BestPlayers(int count);
    /// The rank that this number of trophies gives, from 1.
    int RankOf(int trophies);

private:
    Database& _database;
};

} // namespace GameServer
