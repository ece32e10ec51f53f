/*
 * Runs SQL on one SQLite file and swaps in a copy of it when the file turns out to be damaged. A
 * command becomes a Statement, which binds its values, steps through the rows and reads the
 * columns from left to right. Check turns bad statuses into exceptions, with a type of its own for
 * damage. The constructor answers that type with GoBack, which puts a new file in place and ends
 * in Open, where the tables recorded by Define are created again. KeepCopy and GoBack both write
 * through Copy, which tests the result before it replaces anything.
 */
#include "GameServer/Store/Database.h"

#include "Support/QorLog.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <unistd.h>

namespace GameServer {

namespace fs = std::filesystem;

Database::Database(const fs::path& file) : _file(file), _connection(nullptr, sqlite3_close)
{
    // The result is true only when a folder was made, so an existing folder keeps its permissions.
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
    // Makes a commit return only when it is on disk.
    Run("PRAGMA synchronous = EXTRA");
    for (const std::string& table : _tables)
        Run("CREATE TABLE IF NOT EXISTS " + table);
    // A new connection counts its changes from 0. No count equals -1, so the next KeepCopy that is
    // due makes a copy even when nothing has changed.
    _copiedChanges = -1;
}

Database::Connection Database::Connect(const fs::path& file)
{
    // It contains the server's private key. SQLite gives the journal the same permissions.
    static constexpr auto OwnerOnly = fs::perms::owner_read | fs::perms::owner_write;
    // A file that SQLite creates itself may be readable by others until its permissions are set.
    // Creating it here gives it the narrow ones from the start.
    close(open(file.c_str(), O_CREAT | O_RDWR | O_CLOEXEC, mode_t(OwnerOnly)));
    sqlite3* connection = nullptr;
    const int status = sqlite3_open(file.c_str(), &connection);
    // SQLite usually hands out a connection even when opening fails. It has its owner before Check
    // can throw, so it is closed in that case, too.
    Connection owner(connection, sqlite3_close);
    Check(connection, status);
    fs::permissions(file, OwnerOnly);
    static constexpr int BusyMilliseconds = 5000;
    sqlite3_busy_timeout(connection, BusyMilliseconds);
    return owner;
}

// The text describes the connection's latest call, so this must follow directly on the call that
// gave the status.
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
    // Limited to 1, the check gives a single row: "ok" or the first problem.
    const std::string damage = Statement(connection, "PRAGMA quick_check(1)").Rows<std::string>().at(0);
    if (damage != "ok")
        throw DamagedDatabaseException(damage);
    // The check above doesn't notice changed text.
    Statement records(connection,
        "SELECT t.name, c.name FROM sqlite_master t, pragma_table_info(t.name) c WHERE t.type = 'table' AND c.type = "
        "'JSON'");
    for (const auto& [table, column] : records.Rows<std::string, std::string>()) {
        // Names can't be bound as values, so they become part of the command. For the table
        // players this looks for one row whose progress is neither NULL nor valid JSON.
        const std::string search
            = "SELECT 1 FROM " + table + " WHERE " + column + " IS NOT NULL AND NOT json_valid(" + column + ") LIMIT 1";
        if (Statement(connection, search).Next())
            throw DamagedDatabaseException("A " + column + " in the table " + table + " is no valid JSON");
    }
}

// ---- Commands ------------------------------------------------------------------------------------------------------

Database::Statement::Statement(sqlite3* connection, const std::string& command)
    : _connection(connection), _handle(nullptr, sqlite3_finalize)
{
    sqlite3_stmt* handle = nullptr;
    // Only the first command in the text is compiled; anything after its semicolon is ignored.
    Check(connection, sqlite3_prepare_v2(connection, command.c_str(), -1, &handle, nullptr));
    _handle.reset(handle);
}

void Database::Statement::BindNumber(int64_t number)
{
    // SQLite numbers question marks from 1 but columns from 0. Hence this counter is raised before
    // its use, and _takenCount after it.
    Check(_connection, sqlite3_bind_int64(_handle.get(), ++_boundCount, number));
}

void Database::Statement::BindText(std::string_view text)
{
    // SQLITE_TRANSIENT makes SQLite copy the text at once. The text of an id is a temporary in
    // Bind, gone before Next runs.
    Check(
        _connection, sqlite3_bind_text(_handle.get(), ++_boundCount, text.data(), int(text.size()), SQLITE_TRANSIENT));
}

bool Database::Statement::Next()
{
    _takenCount = 0;
    const int status = sqlite3_step(_handle.get());
    Check(_connection, status);
    return status == SQLITE_ROW;
}

int64_t Database::Statement::TakeNumber()
{
    return sqlite3_column_int64(_handle.get(), _takenCount++);
}

std::string Database::Statement::TakeText()
{
    const int column = _takenCount++;
    const auto* const text = reinterpret_cast<const char*>(sqlite3_column_text(_handle.get(), column));
    return {text ? text : "", size_t(sqlite3_column_bytes(_handle.get(), column))};
}

void Database::Define(const std::string& table)
{
    Run("CREATE TABLE IF NOT EXISTS " + table);
    _tables.push_back(table);
}

void Database::Transaction::Commit()
{
    _database.Run("COMMIT");
    // Not reached when COMMIT throws, so the destructor still rolls back.
    _isOpen = false;
}

Database::Transaction::~Transaction()
{
    // Run could throw, which a destructor must not do while another exception is under way. So the
    // status is ignored.
    if (_isOpen)
        sqlite3_exec(_database._connection.get(), "ROLLBACK", nullptr, nullptr, nullptr);
}

// ---- The copy ------------------------------------------------------------------------------------------------------

void Database::Copy(sqlite3* from, const fs::path& to)
{
    fs::remove(to);
    const Connection copy = Connect(to);
    if (sqlite3_backup* const backup = sqlite3_backup_init(copy.get(), "main", from, "main")) {
        // -1 copies all pages in one step. An error is left on the target's connection, where it
        // is checked after the backup has finished.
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
    // Until this rename the previous copy stays whole, whatever happens to the new one.
    fs::rename(Beside(".new"), Beside(".copy"));
    _copiedChanges = changes;
    const Clock::time_point end = Clock::now();
    // A copy that took 0.2 seconds is followed by a pause of 20 seconds.
    _nextCopy = end + (end - start) * 100;
}

std::optional<std::string> Database::FirstOnCopy(const std::string& command) const
try {
    // Connect would create a missing file, and GoBack would later take that empty database for a
    // copy.
    if (!fs::exists(Beside(".copy")))
        return std::nullopt;
    const Connection copy = Connect(Beside(".copy"));
    const std::vector<std::string> rows = Statement(copy.get(), command).Rows<std::string>();
    return rows.empty() ? std::nullopt : std::optional(rows[0]);
} catch (const Exception&) {
    return std::nullopt;
}

void Database::GoBack(const std::string& reason)
{
    // An open connection would go on using the replaced file.
    _connection.reset();
    const fs::path fresh = Beside(".new");
    std::string outcome = "The server continues with its latest copy";
    try {
        if (!fs::exists(Beside(".copy")))
            throw DamagedDatabaseException("There is no copy");
        Copy(Connect(Beside(".copy")).get(), fresh);
    } catch (const DamagedDatabaseException&) {
        outcome = "All players are lost";
        fs::remove(fresh);
        Connect(fresh);
    }
    std::error_code unreadable;
    // The damaged file may be unreadable. The error code keeps that from stopping the recovery.
    fs::copy_file(_file, Beside(".damaged"), fs::copy_options::overwrite_existing, unreadable);
    // SQLite would apply a remaining journal to the new file.
    fs::remove(Beside("-journal"));
    fs::rename(fresh, _file);
    QorLog::Error(
        "The database was damaged, and is now " + Beside(".damaged").string() + ". " + outcome + ". " + reason);
    Open();
}

} // namespace GameServer
