#include "GameServer/Store/PlayerStore.h"

#include "GameLogic/Profile/ProfileState.h"
#include "Support/Digest.h"

namespace GameServer {

static std::string DigestOf(const std::string& authToken)
{
    return ToHex(Sha256::Hash({reinterpret_cast<const uint8_t*>(authToken.data()), authToken.size()}));
}

PlayerStore::PlayerStore(Database& database) : _database(database)
{
    Database::Transaction transaction(_database);
    const bool isOld = !_database.Run("SELECT 1 FROM pragma_table_info('players') WHERE name = 'device'").empty();
    if (isOld)
        _database.Run("ALTER TABLE players RENAME TO old_players");
    _database.Define("devices (device TEXT PRIMARY KEY, token_digest TEXT, player TEXT)");
    _database.Define("players (player TEXT PRIMARY KEY, secret TEXT, version INTEGER, "
                     "progress JSON)");
    _database.Define("versions (player TEXT, version INTEGER, hash INTEGER, "
                     "PRIMARY KEY (player, version)) WITHOUT ROWID");
    _database.Define("chances (player TEXT PRIMARY KEY, count INTEGER)");
    _database.Define("pending (player TEXT PRIMARY KEY, operations JSON)");
    _database.Define("profiles (player TEXT PRIMARY KEY, trophies INTEGER, profile JSON)");
    if (isOld)
        TakeOverOldTables();
    transaction.Commit();
}

void PlayerStore::TakeOverOldTables()
{
    _database.Run("INSERT INTO devices SELECT device, token_digest, player FROM old_players");
    _database.Run("INSERT INTO players SELECT player, secret, version, progress FROM old_players");
    for (const std::string table : {"versions", "pending", "histories"}) {
        _database.Run(("ALTER TABLE " + table + " RENAME COLUMN device TO player").c_str());
        _database.Run(("UPDATE " + table + " SET player = (SELECT o.player FROM old_players o WHERE o.device = " + table
            + ".player)")
                          .c_str());
    }
    _database.Run("DROP TABLE old_players");
    for (const BsonObjectId& id : Ids()) {
        const Player player = Get(id);
        const ProfileState& profile = *player.Progress->ProfileState;
        SetProfile({id, profile.Name, profile.AvatarId, player.Progress->Trophies});
    }
}

// ---- Players -------------------------------------------------------------------------------------------------------

void PlayerStore::Add(const Player& player)
{
    _database.Run("INSERT INTO players (player, secret) VALUES (?, ?)", {player.Id.ToString(), player.Secret});
    Save(player);
}

bool PlayerStore::Exists(const BsonObjectId& id)
{
    return !_database.Run("SELECT 1 FROM players WHERE player = ?", {id.ToString()}).empty();
}

Player PlayerStore::Get(const BsonObjectId& id)
{
    const auto row = _database.Run("SELECT secret, version, progress FROM players WHERE player = ?", {id.ToString()});
    if (row.empty())
        throw KeyNotFoundException("There is no such player");
    return {id, row[0], std::stoi(row[1]), FromJson<Ref<GameProgress>>(row[2])};
}

void PlayerStore::Save(const Player& player)
{
    const GameProgress& progress = *player.Progress;
    const std::string id = player.Id.ToString();
    const std::string version = std::to_string(player.Version);
    const auto hash = int(JsonHandler::Hash(progress));
    _database.Run("UPDATE players SET version = ?, progress = ? WHERE player = ?", {version, ToJson(progress), id});
    _database.Run("INSERT INTO versions VALUES (?, ?, ?)", {id, version, std::to_string(hash)});
    SetProfile({player.Id, progress.ProfileState->Name, progress.ProfileState->AvatarId, progress.Trophies});
}

std::vector<BsonObjectId> PlayerStore::Ids()
{
    std::vector<BsonObjectId> ids;
    for (const auto& row : _database.Rows("SELECT player FROM players"))
        ids.emplace_back(row[0]);
    return ids;
}

std::optional<int> PlayerStore::HashOf(const Player& player, int version)
{
    const auto row = _database.Run(
        "SELECT hash FROM versions WHERE player = ? AND version = ?", {player.Id.ToString(), std::to_string(version)});
    return row.empty() ? std::nullopt : std::optional(std::stoi(row[0]));
}

int PlayerStore::ChancesOf(const BsonObjectId& player)
{
    const auto row = _database.Run("SELECT count FROM chances WHERE player = ?", {player.ToString()});
    return row.empty() ? 0 : std::stoi(row[0]);
}

void PlayerStore::TakeChance(const BsonObjectId& player)
{
    _database.Run("INSERT INTO chances VALUES (?, 1) ON CONFLICT DO UPDATE SET count = count + 1", {player.ToString()});
}

void PlayerStore::SetDevice(const std::string& deviceId, const std::string& authToken, const BsonObjectId& player)
{
    _database.Run("REPLACE INTO devices VALUES (?, ?, ?)", {deviceId, DigestOf(authToken), player.ToString()});
}

void PlayerStore::MoveDevice(const std::string& deviceId, const BsonObjectId& player)
{
    _database.Run("UPDATE devices SET player = ? WHERE device = ?", {player.ToString(), deviceId});
}

BsonObjectId PlayerStore::PlayerOn(const std::string& deviceId, const std::string& authToken)
{
    const auto row = _database.Run(
        "SELECT player FROM devices WHERE device = ? AND token_digest = ?", {deviceId, DigestOf(authToken)});
    return row.empty() ? BsonObjectId() : BsonObjectId(row[0]);
}

List<Ref<PendingOperation>> PlayerStore::PendingOperationsOf(const BsonObjectId& player)
{
    const auto row = _database.Run("SELECT operations FROM pending WHERE player = ?", {player.ToString()});
    return row.empty() ? List<Ref<PendingOperation>>() : FromJson<List<Ref<PendingOperation>>>(row[0]);
}

void PlayerStore::SetPendingOperations(const BsonObjectId& player, const List<Ref<PendingOperation>>& operations)
{
    _database.Run("REPLACE INTO pending VALUES (?, ?)", {player.ToString(), ToJson(operations)});
}

int PlayerStore::GemsOwedBy(const BsonObjectId& player)
{
    int gems = 0;
    for (const Ref<PendingOperation>& operation : PendingOperationsOf(player)) {
        if (const auto charge = operation.As<ApplyCostPendingOperation>())
            gems += charge->Cost.TotalGemAmount();
    }
    return gems;
}

// ---- Profiles ------------------------------------------------------------------------------------------------------

Ref<PlayerData> PlayerStore::ProfileOf(const BsonObjectId& player)
{
    const auto row = _database.Run("SELECT profile FROM profiles WHERE player = ?", {player.ToString()});
    return row.empty() ? nullptr : FromJson<Ref<PlayerData>>(row[0]);
}

void PlayerStore::SetProfile(const PlayerData& profile)
{
    const std::string id = profile.Id.ToString(), text = ToJson(profile);
    const auto row = _database.Run("SELECT profile FROM profiles WHERE player = ?", {id});
    if (!row.empty() && row[0] == text)
        return;
    _database.Run("REPLACE INTO profiles VALUES (?, ?, ?)", {id, std::to_string(profile.Trophies), text});
    if (OnProfileChanged)
        OnProfileChanged(profile.Id);
}

List<Ref<PlayerData>> PlayerStore::BestPlayers(int count)
{
    List<Ref<PlayerData>> players;
    for (const auto& row :
        _database.Rows("SELECT profile FROM profiles ORDER BY trophies DESC, player LIMIT ?", {std::to_string(count)}))
        players.Add(FromJson<Ref<PlayerData>>(row[0]));
    return players;
}

int PlayerStore::RankOf(int trophies)
{
    return std::stoi(
        _database.Run("SELECT count(*) + 1 FROM profiles WHERE trophies > ?", {std::to_string(trophies)})[0]);
}

} // namespace GameServer
