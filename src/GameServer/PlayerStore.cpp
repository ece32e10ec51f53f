#include "GameServer/PlayerStore.h"

#include "Networking/ServerCertificate.h"
#include "Support/Digest.h"
#include "Support/Json/JsonHandler.h"

#include <sqlite3.h>

namespace GameServer {

namespace fs = std::filesystem;

static std::string DigestOf(const std::string& authToken)
{
    return ToHex(Sha256::Hash({reinterpret_cast<const uint8_t*>(authToken.data()), authToken.size()}));
}

static std::unique_ptr<sqlite3, int (*)(sqlite3*)> Open(const fs::path& folder)
{
    fs::create_directories(folder);
    fs::permissions(folder, fs::perms::owner_all);
    sqlite3* database = nullptr;
    const int status = sqlite3_open((folder / "players.db").c_str(), &database);
    std::unique_ptr<sqlite3, int (*)(sqlite3*)> owner(database, sqlite3_close);
    if (status != SQLITE_OK)
        throw Exception("Cannot open the players' data: " + std::string(sqlite3_errstr(status)));
    return owner;
}

PlayerStore::PlayerStore(const fs::path& folder) : _database(Open(folder))
{
    static constexpr int BusyMilliseconds = 5000;
    sqlite3_busy_timeout(_database.get(), BusyMilliseconds);
    // A commit returns when the disk has it.
    Run("PRAGMA synchronous = EXTRA");
    Run("CREATE TABLE IF NOT EXISTS server (certificate TEXT)");
    Run("CREATE TABLE IF NOT EXISTS players (device TEXT PRIMARY KEY, token_digest TEXT, player TEXT, secret TEXT, "
        "version INTEGER, progress TEXT)");
    Run("CREATE TABLE IF NOT EXISTS versions (device TEXT, version INTEGER, hash INTEGER, "
        "PRIMARY KEY (device, version)) WITHOUT ROWID");
}

PlayerStore::Row PlayerStore::Run(const char* command, const Row& values)
{
    sqlite3_stmt* handle = nullptr;
    int status = sqlite3_prepare_v2(_database.get(), command, -1, &handle, nullptr);
    const std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> statement(handle, sqlite3_finalize);
    for (size_t i = 0; i < values.size() && status == SQLITE_OK; ++i)
        status = sqlite3_bind_text(handle, int(i) + 1, values[i].data(), int(values[i].size()), SQLITE_STATIC);
    if (status == SQLITE_OK)
        status = sqlite3_step(handle);
    if (status != SQLITE_ROW && status != SQLITE_DONE)
        throw Exception("The players' data failed: " + std::string(sqlite3_errmsg(_database.get())));

    Row row;
    for (int i = 0; i < sqlite3_data_count(handle); ++i) {
        const auto* const text = reinterpret_cast<const char*>(sqlite3_column_text(handle, i));
        row.emplace_back(text, size_t(sqlite3_column_bytes(handle, i)));
    }
    return row;
}

void PlayerStore::Transaction::Commit()
{
    _store.Run("COMMIT");
    _isOpen = false;
}

PlayerStore::Transaction::~Transaction()
{
    if (_isOpen)
        sqlite3_exec(_store._database.get(), "ROLLBACK", nullptr, nullptr, nullptr);
}

std::string PlayerStore::Certificate()
{
    Transaction transaction(*this);
    Row row = Run("SELECT certificate FROM server");
    if (row.empty()) {
        row = {Networking::ServerCertificate::Generate()};
        Run("INSERT INTO server VALUES (?)", row);
    }
    transaction.Commit();
    return row[0];
}

void PlayerStore::Add(const Player& player, const std::string& authToken)
{
    Run("INSERT INTO players (device, token_digest, player, secret) VALUES (?, ?, ?, ?)",
        {player.DeviceId, DigestOf(authToken), player.PlayerId, player.Secret});
    Save(player);
}

bool PlayerStore::Knows(const std::string& deviceId, const std::string& authToken)
{
    return !Run("SELECT 1 FROM players WHERE device = ? AND token_digest = ?", {deviceId, DigestOf(authToken)}).empty();
}

Player PlayerStore::Get(const std::string& deviceId)
{
    const Row row = Run("SELECT player, secret, version, progress FROM players WHERE device = ?", {deviceId});
    if (row.empty())
        throw KeyNotFoundException("There is no such player");
    return {deviceId, row[0], row[1], std::stoi(row[2]), JsonHandler::Read<Ref<GameProgress>>(ParseJson(row[3]))};
}

void PlayerStore::Save(const Player& player)
{
    const std::string version = std::to_string(player.Version);
    const auto hash = int(JsonHandler::Hash(*player.Progress));
    Run("UPDATE players SET version = ?, progress = ? WHERE device = ?",
        {version, ToJsonText(JsonHandler::Write(*player.Progress)), player.DeviceId});
    Run("INSERT INTO versions VALUES (?, ?, ?)", {player.DeviceId, version, std::to_string(hash)});
}

std::optional<int> PlayerStore::HashOf(const Player& player, int version)
{
    const Row row
        = Run("SELECT hash FROM versions WHERE device = ? AND version = ?", {player.DeviceId, std::to_string(version)});
    return row.empty() ? std::nullopt : std::optional(std::stoi(row[0]));
}

} // namespace GameServer
