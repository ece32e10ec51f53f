/*
 * Keeps the server's certificate, the players with their progress, their pending operations and
 * histories, and the clock shift in one SQLite file. Run binds every value as text and returns the
 * first row, and Check turns failures into exceptions. Larger objects are stored as JSON text. Add
 * and Save issue several statements but open no transaction, so they are all-or-nothing only while
 * the caller holds one. A file found damaged on opening is moved away, and an empty one takes its
 * place.
 */
#include "GameServer/PlayerStore.h"

#include "Networking/ServerCertificate.h"
#include "Support/Digest.h"
#include "Support/Json/JsonHandler.h"
#include "Support/QorLog.h"
#include "Support/Text.h"

#include <sqlite3.h>

namespace GameServer {

namespace fs = std::filesystem;

// Only this digest reaches the file. Knows hashes what the client sends and compares the digests.
static std::string DigestOf(const std::string& authToken)
{
    return ToHex(Sha256::Hash({reinterpret_cast<const uint8_t*>(authToken.data()), authToken.size()}));
}

// Kept apart from other failures, because only damage lets the constructor start over with an
// empty file.
DEFINE_EXCEPTION(DamagedStoreException, Exception);

PlayerStore::PlayerStore(const fs::path& folder) : _file(folder / "players.db"), _database(nullptr, sqlite3_close)
{
    // True only if the folder was just made, so the rights of an existing one stay as they are.
    if (fs::create_directories(folder))
        fs::permissions(folder, fs::perms::owner_all);
    try {
        Open();
    } catch (const DamagedStoreException& damage) {
        SetAside(damage.Message());
        Open();
    }
}

void PlayerStore::Open()
{
    sqlite3* database = nullptr;
    const int status = sqlite3_open(_file.c_str(), &database);
    // Even a failed open usually leaves a handle that must be closed, and Check reads the error
    // text from it. So it is owned before the status is looked at.
    _database.reset(database);
    Check(status);
    // A lock held by another process is waited for this long. After that the statement fails with
    // a plain Exception, so a busy file is not mistaken for a damaged one.
    static constexpr int BusyMilliseconds = 5000;
    sqlite3_busy_timeout(database, BusyMilliseconds);
    if (const Row answer = Run("PRAGMA quick_check(1)"); answer != Row {"ok"})
        throw DamagedStoreException(_file.string() + ": " + answer.at(0));
    // It holds the server's private key. The journal takes over its rights.
    fs::permissions(_file, fs::perms::owner_read | fs::perms::owner_write);
    // A commit returns when the disk has it.
    Run("PRAGMA synchronous = EXTRA");
    Run("CREATE TABLE IF NOT EXISTS server (certificate TEXT)");
    // Run binds text, and the INTEGER columns turn it into numbers: "7" is stored as 7 and read
    // back as "7".
    Run("CREATE TABLE IF NOT EXISTS players (device TEXT PRIMARY KEY, token_digest TEXT, player TEXT, secret TEXT, "
        "version INTEGER, progress TEXT)");
    Run("CREATE TABLE IF NOT EXISTS versions (device TEXT, version INTEGER, hash INTEGER, "
        "PRIMARY KEY (device, version)) WITHOUT ROWID");
    Run("CREATE TABLE IF NOT EXISTS pending (device TEXT PRIMARY KEY, operations TEXT)");
    Run("CREATE TABLE IF NOT EXISTS histories (device TEXT PRIMARY KEY, history TEXT)");
    Run("CREATE TABLE IF NOT EXISTS clock (id INTEGER PRIMARY KEY, shift INTEGER)");
}

void PlayerStore::SetAside(const std::string& reason)
{
    // The connection must be closed before its file is moved.
    _database.reset();
    const std::string kept = _file.string() + ".damaged";
    QorLog::Error("The players begin anew, for their data are damaged and now lie in " + kept + ". " + reason);
    fs::rename(_file, kept);
    // A journal that stayed would be played back into the new file.
    fs::remove(_file.string() + "-journal");
}

void PlayerStore::Check(int status)
{
    if (status == SQLITE_OK || status == SQLITE_ROW || status == SQLITE_DONE)
        return;
    // The text belongs to the latest call on the connection, so no other call may come between a
    // failure and its Check.
    const std::string text = _file.string() + ": " + sqlite3_errmsg(_database.get());
    if (status == SQLITE_CORRUPT || status == SQLITE_NOTADB)
        throw DamagedStoreException(text);
    throw Exception(text);
}

PlayerStore::Row PlayerStore::Run(const char* command, const Row& values)
{
    sqlite3_stmt* handle = nullptr;
    int status = sqlite3_prepare_v2(_database.get(), command, -1, &handle, nullptr);
    const std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> statement(handle, sqlite3_finalize);
    // Parameters count from 1. The first failed bind ends the loop and skips the step, so its
    // status reaches Check. SQLITE_STATIC makes no copy, which works because the values outlive
    // the statement.
    for (size_t i = 0; i < values.size() && status == SQLITE_OK; ++i)
        status = sqlite3_bind_text(handle, int(i) + 1, values[i].data(), int(values[i].size()), SQLITE_STATIC);
    if (status == SQLITE_OK)
        status = sqlite3_step(handle);
    Check(status);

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
    // Not reached when COMMIT throws, so the destructor still rolls back.
    _isOpen = false;
}

PlayerStore::Transaction::~Transaction()
{
    // Run could throw, which a destructor must not do while another exception is under way, so the
    // result is ignored.
    if (_isOpen)
        sqlite3_exec(_store._database.get(), "ROLLBACK", nullptr, nullptr, nullptr);
}

std::string PlayerStore::Certificate()
{
    // The write lock is taken before the read, so two processes that start together can't both
    // find the table empty. SQLite doesn't nest transactions, so the caller must not hold one.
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
    // The cast keeps the number in the range that std::stoi in HashOf can read back: a 32-bit hash
    // of 4294967295 is stored as -1.
    const auto hash = int(JsonHandler::Hash(*player.Progress));
    Run("UPDATE players SET version = ?, progress = ? WHERE device = ?",
        {version, ToJsonText(JsonHandler::Write(*player.Progress)), player.DeviceId});
    // A plain INSERT throws when the version is already there, so a recorded hash is never
    // overwritten. Version must rise before each call.
    Run("INSERT INTO versions VALUES (?, ?, ?)", {player.DeviceId, version, std::to_string(hash)});
}

std::optional<int> PlayerStore::HashOf(const Player& player, int version)
{
    const Row row
        = Run("SELECT hash FROM versions WHERE device = ? AND version = ?", {player.DeviceId, std::to_string(version)});
    return row.empty() ? std::nullopt : std::optional(std::stoi(row[0]));
}

std::vector<std::string> PlayerStore::DeviceIds()
{
    // Ids hold no commas, and there is one row for all of them.
    const std::string ids = Run("SELECT ifnull(group_concat(device), '') FROM players")[0];
    return ids.empty() ? std::vector<std::string>() : Split(ids, ',');
}

List<Ref<PendingOperation>> PlayerStore::PendingOperationsOf(const std::string& deviceId)
{
    const Row row = Run("SELECT operations FROM pending WHERE device = ?", {deviceId});
    return row.empty() ? List<Ref<PendingOperation>>()
                       : JsonHandler::Read<List<Ref<PendingOperation>>>(ParseJson(row[0]));
}

void PlayerStore::SetPendingOperations(const std::string& deviceId, const List<Ref<PendingOperation>>& operations)
{
    Run("REPLACE INTO pending VALUES (?, ?)", {deviceId, ToJsonText(JsonHandler::Write(operations))});
}

Ref<PvpHistory> PlayerStore::PvpHistoryOf(const std::string& deviceId)
{
    const Row row = Run("SELECT history FROM histories WHERE device = ?", {deviceId});
    return row.empty() ? New<PvpHistory>() : JsonHandler::Read<Ref<PvpHistory>>(ParseJson(row[0]));
}

void PlayerStore::SetPvpHistory(const std::string& deviceId, const PvpHistory& history)
{
    Run("REPLACE INTO histories VALUES (?, ?)", {deviceId, ToJsonText(JsonHandler::Write(history))});
}

int64_t PlayerStore::ClockShift()
{
    const Row row = Run("SELECT shift FROM clock");
    return row.empty() ? 0 : std::stoll(row[0]);
}

void PlayerStore::SetClockShift(int64_t seconds)
{
    // The fixed id keeps the table at one row.
    Run("REPLACE INTO clock VALUES (1, ?)", {std::to_string(seconds)});
}

} // namespace GameServer
