/*
 * Maps players, devices, pending operations and public profiles to tables of the database. The
 * constructor defines the tables, so they also exist again after the database has gone back to its
 * copy. Save is the centre: it writes the progress, records its hash under the version and passes
 * the visible part to SetProfile, which reports real changes through OnProfileChanged. No method
 * opens a transaction, so those with several commands rely on their caller for making them one
 * unit.
 */
#include "GameServer/Store/PlayerStore.h"

#include "GameLogic/Profile/ProfileState.h"
#include "Support/Digest.h"

namespace GameServer {

// Only this digest is stored, so a token can't be read from the table. PlayerOn hashes the offered
// token in the same way and compares the digests.
static std::string DigestOf(const std::string& authToken)
{
    return ToHex(Sha256::Hash({reinterpret_cast<const uint8_t*>(authToken.data()), authToken.size()}));
}

PlayerStore::PlayerStore(Database& database) : _database(database)
{
    _database.Define("devices (device TEXT PRIMARY KEY, token_digest TEXT, player TEXT)");
    // The type name JSON matters: the database's soundness check finds the columns to validate by
    // it. Version and progress are NULL between the two steps of Add.
    _database.Define("players (player TEXT PRIMARY KEY, secret TEXT, version INTEGER, "
                     "progress JSON)");
    _database.Define("versions (player TEXT, version INTEGER, hash INTEGER, "
                     "PRIMARY KEY (player, version)) WITHOUT ROWID");
    _database.Define("chances (player TEXT PRIMARY KEY, count INTEGER)");
    _database.Define("pending (player TEXT PRIMARY KEY, operations JSON)");
    _database.Define("profiles (player TEXT PRIMARY KEY, trophies INTEGER, profile JSON)");
}

// ---- Players -------------------------------------------------------------------------------------------------------

void PlayerStore::Add(const Player& player)
{
    // The primary key makes this throw for an id that exists already. Save only updates, so the
    // row must be there first.
    _database.Run("INSERT INTO players (player, secret) VALUES (?, ?)", player.Id, player.Secret);
    Save(player);
}

bool PlayerStore::Exists(const BsonObjectId& id)
{
    return _database.Any("SELECT 1 FROM players WHERE player = ?", id);
}

Player PlayerStore::Get(const BsonObjectId& id)
{
    // The types follow the order of the selected columns. The progress comes back as stored, and
    // World::Load initialises it.
    const auto row = _database.First<std::string, int, Ref<GameProgress>>(
        "SELECT secret, version, progress FROM players WHERE player = ?", id);
    if (!row)
        throw KeyNotFoundException("There is no player " + id.ToString());
    const auto& [secret, version, progress] = *row;
    return {id, secret, version, progress};
}

void PlayerStore::Save(const Player& player)
{
    const GameProgress& progress = *player.Progress;
    _database.Run(
        "UPDATE players SET version = ?, progress = ? WHERE player = ?", player.Version, ToJson(progress), player.Id);
    // A plain INSERT, so saving the same version twice violates the primary key and throws.
    // Callers must raise Version before each further Save.
    _database.Run("INSERT INTO versions VALUES (?, ?, ?)", player.Id, player.Version, int(JsonHandler::Hash(progress)));
    SetProfile({player.Id, progress.ProfileState->Name, progress.ProfileState->AvatarId, progress.Trophies});
}

std::vector<BsonObjectId> PlayerStore::Ids()
{
    return _database.Rows<BsonObjectId>("SELECT player FROM players");
}

std::optional<int> PlayerStore::HashOf(const Player& player, int version)
{
    return _database.First<int>("SELECT hash FROM versions WHERE player = ? AND version = ?", player.Id, version);
}

int PlayerStore::UsedSeedsOf(const BsonObjectId& player)
{
    // A player has no row until the first UseSeed, which counts as 0.
    return _database.First<int>("SELECT count FROM chances WHERE player = ?", player).value_or(0);
}

void PlayerStore::UseSeed(const BsonObjectId& player)
{
    // The first use inserts 1; later ones meet the existing row and raise it to 2, 3 and so on.
    _database.Run("INSERT INTO chances VALUES (?, 1) ON CONFLICT DO UPDATE SET count = count + 1", player);
}

void PlayerStore::SetDevice(const std::string& deviceId, const std::string& authToken, const BsonObjectId& player)
{
    // The device is the key, so registering it again replaces both its token and its player.
    _database.Run("REPLACE INTO devices VALUES (?, ?, ?)", deviceId, DigestOf(authToken), player);
}

void PlayerStore::MoveDevice(const std::string& deviceId, const BsonObjectId& player)
{
    // The token's digest stays, so the device keeps logging in with the token it has. An unknown
    // device changes nothing.
    _database.Run("UPDATE devices SET player = ? WHERE device = ?", player, deviceId);
}

BsonObjectId PlayerStore::PlayerOn(const std::string& deviceId, const std::string& authToken)
{
    // An unknown device and a wrong token give the same result, a default id.
    return _database
        .First<BsonObjectId>(
            "SELECT player FROM devices WHERE device = ? AND token_digest = ?", deviceId, DigestOf(authToken))
        .value_or(BsonObjectId());
}

List<Ref<PendingOperation>> PlayerStore::PendingOperationsOf(const BsonObjectId& player)
{
    return _database.First<List<Ref<PendingOperation>>>("SELECT operations FROM pending WHERE player = ?", player)
        .value_or(List<Ref<PendingOperation>>());
}

void PlayerStore::SetPendingOperations(const BsonObjectId& player, const List<Ref<PendingOperation>>& operations)
{
    // This replaces the whole list. To add to it, read it first and store everything, as
    // World::Push does.
    _database.Run("REPLACE INTO pending VALUES (?, ?)", player, ToJson(operations));
}

int PlayerStore::GemsOwedBy(const BsonObjectId& player)
{
    int gems = 0;
    for (const Ref<PendingOperation>& operation : PendingOperationsOf(player)) {
        // Other kinds of operations give null here and cost nothing. Charges of 30 and 20 gems
        // among them add up to 50.
        if (const auto charge = operation.As<ApplyCostPendingOperation>())
            gems += charge->Cost.TotalGemAmount();
    }
    return gems;
}

// ---- Profiles ------------------------------------------------------------------------------------------------------

Ref<PlayerData> PlayerStore::ProfileOf(const BsonObjectId& player)
{
    return _database.First<Ref<PlayerData>>("SELECT profile FROM profiles WHERE player = ?", player).value_or(nullptr);
}

void PlayerStore::SetProfile(const PlayerData& profile)
{
    const std::string text = ToJson(profile);
    // Equal text means that nothing visible has changed, so neither a write nor a call follows. A
    // missing row equals no text and is always written.
    if (_database.First<std::string>("SELECT profile FROM profiles WHERE player = ?", profile.Id) == text)
        return;
    _database.Run("REPLACE INTO profiles VALUES (?, ?, ?)", profile.Id, profile.Trophies, text);
    // The new profile can already be read here, but a surrounding transaction has yet to commit.
    if (OnProfileChanged)
        OnProfileChanged(profile.Id);
}

List<Ref<PlayerData>> PlayerStore::BestPlayers(int count)
{
    // The id decides between equal trophies, so that the order is the same each time.
    return _database.Rows<Ref<PlayerData>>(
        "SELECT profile FROM profiles ORDER BY trophies DESC, player LIMIT ?", count);
}

int PlayerStore::RankOf(int trophies)
{
    // Equal trophies share a rank: among 500, 300, 300 and 100, 300 gives 2 and 100 gives 4. The
    // count yields a row even for an empty table, so there is a value to take.
    return *_database.First<int>("SELECT count(*) + 1 FROM profiles WHERE trophies > ?", trophies);
}

} // namespace GameServer
