#include "GameServer/Store/Database.h"

#include "Support/QorLog.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <unistd.h>

namespace GameServer {

namespace fs = std::filesystem;

Database::Database(const fs::path& file) : _file(file), _connection(nullptr, sqlite3_close)
{
    if (fs::create_directories(_file.parent_path()))
        fs::permissions(_file.parent_path(), fs::perms::owner_all);
    try {
        Open();
    } catch (const DamagedDatabaseException& damage) {
        GoBack(damage.Message());
    }
}

void Database::Open()
{
    _connection = Connect(_file);
    CheckSoundness(_connection.get());
    // A commit returns when the disk has it.
    Run("PRAGMA synchronous = EXTRA");
    for (const std::string& table : _tables)
        Run(("CREATE TABLE IF NOT EXISTS " + table).c_str());
    _copiedChanges = -1;
}

Database::Connection Database::Connect(const fs::path& file)
{
    // It holds the server's private key. The journal takes over its rights.
    static constexpr auto OwnerOnly = fs::perms::owner_read | fs::perms::owner_write;
    close(open(file.c_str(), O_CREAT | O_RDWR | O_CLOEXEC, mode_t(OwnerOnly)));
    sqlite3* connection = nullptr;
    const int status = sqlite3_open(file.c_str(), &connection);
    Connection owner(connection, sqlite3_close);
    Check(connection, status);
    fs::permissions(file, OwnerOnly);
    static constexpr int BusyMilliseconds = 5000;
    sqlite3_busy_timeout(connection, BusyMilliseconds);
    return owner;
}

void Database::Check(sqlite3* connection, int status)
{
    if (status == SQLITE_OK || status == SQLITE_ROW || status == SQLITE_DONE)
        return;
    const char* const file = sqlite3_db_filename(connection, "main");
    const std::string text = std::string(file ? file : "No file") + ": " + sqlite3_errmsg(connection);
    if (status == SQLITE_CORRUPT || status == SQLITE_NOTADB)
        throw DamagedDatabaseException(text);
    throw Exception(text);
}

void Database::CheckSoundness(sqlite3* connection)
{
    if (const auto answer = Run(connection, "PRAGMA quick_check(1)", {}); answer != std::vector<Row> {{"ok"}})
        throw DamagedDatabaseException(answer.at(0).at(0));
    // SQLite can't tell whether a text has changed.
    const auto records = Run(connection,
        "SELECT t.name, c.name FROM sqlite_master t, pragma_table_info(t.name) c WHERE t.type = 'table' AND c.type = "
        "'JSON'",
        {});
    for (const Row& column : records) {
        const std::string search = "SELECT 1 FROM " + column[0] + " WHERE " + column[1]
            + " IS NOT NULL AND NOT json_valid(" + column[1] + ") LIMIT 1";
        if (!Run(connection, search.c_str(), {}).empty())
            throw DamagedDatabaseException("Somebody's " + column[1] + " can't be read");
    }
}

std::vector<Database::Row> Database::Run(sqlite3* connection, const char* command, const Row& values)
{
    sqlite3_stmt* handle = nullptr;
    int status = sqlite3_prepare_v2(connection, command, -1, &handle, nullptr);
    const std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> statement(handle, sqlite3_finalize);
    for (size_t i = 0; i < values.size() && status == SQLITE_OK; ++i)
        status = sqlite3_bind_text(handle, int(i) + 1, values[i].data(), int(values[i].size()), SQLITE_STATIC);
    Check(connection, status);

    std::vector<Row> rows;
    while ((status = sqlite3_step(handle)) == SQLITE_ROW) {
        Row& row = rows.emplace_back();
        for (int i = 0; i < sqlite3_data_count(handle); ++i) {
            const auto* const text = reinterpret_cast<const char*>(sqlite3_column_text(handle, i));
            row.emplace_back(text ? text : "", size_t(sqlite3_column_bytes(handle, i)));
        }
    }
    Check(connection, status);
    return rows;
}

void Database::Define(const std::string& table)
{
    Run(("CREATE TABLE IF NOT EXISTS " + table).c_str());
    _tables.push_back(table);
}

std::vector<Database::Row> Database::Rows(const char* command, const Row& values)
{
    return Run(_connection.get(), command, values);
}

Database::Row Database::Run(const char* command, const Row& values)
{
    std::vector<Row> rows = Rows(command, values);
    return rows.empty() ? Row() : std::move(rows[0]);
}

void Database::Transaction::Commit()
{
    _database.Run("COMMIT");
    _isOpen = false;
}

Database::Transaction::~Transaction()
{
    if (_isOpen)
        sqlite3_exec(_database._connection.get(), "ROLLBACK", nullptr, nullptr, nullptr);
}

// ---- The copy ------------------------------------------------------------------------------------------------------

void Database::Copy(sqlite3* from, const fs::path& to)
{
    fs::remove(to);
    const Connection copy = Connect(to);
    if (sqlite3_backup* const backup = sqlite3_backup_init(copy.get(), "main", from, "main")) {
        sqlite3_backup_step(backup, -1);
        sqlite3_backup_finish(backup);
    }
    Check(copy.get(), sqlite3_errcode(copy.get()));
    CheckSoundness(copy.get());
}

void Database::KeepCopy()
{
    using Clock = std::chrono::steady_clock;
    const int64_t changes = sqlite3_total_changes64(_connection.get());
    const Clock::time_point start = Clock::now();
    if (changes == _copiedChanges || start < _nextCopy)
        return;
    Copy(_connection.get(), Beside(".new"));
    fs::rename(Beside(".new"), Beside(".copy"));
    _copiedChanges = changes;
    const Clock::time_point end = Clock::now();
    _nextCopy = end + (end - start) * 100;
}

Database::Row Database::RunOnCopy(const char* command) const
try {
    const std::vector<Row> rows
        = fs::exists(Beside(".copy")) ? Run(Connect(Beside(".copy")).get(), command, {}) : std::vector<Row>();
    return rows.empty() ? Row() : rows[0];
} catch (const Exception&) {
    return {};
}

void Database::GoBack(const std::string& reason)
{
    _connection.reset();
    const fs::path fresh = Beside(".new");
    std::string outcome = "The server goes on with its latest copy";
    try {
        if (!fs::exists(Beside(".copy")))
            throw DamagedDatabaseException("There is none");
        Copy(Connect(Beside(".copy")).get(), fresh);
    } catch (const DamagedDatabaseException&) {
        outcome = "The players begin anew";
        fs::remove(fresh);
        Connect(fresh);
    }
    std::error_code unreadable;
    fs::copy_file(_file, Beside(".damaged"), fs::copy_options::overwrite_existing, unreadable);
    // A journal that stayed would be played back into the new file.
    fs::remove(Beside("-journal"));
    fs::rename(fresh, _file);
    QorLog::Error(outcome + ", for its data are damaged and now lie in " + Beside(".damaged").string() + ". " + reason);
    Open();
}

} // namespace GameServer
