/*
 * Keeps preferences in a map and stores them in an SQLite file. The constructor loads the rows,
 * the getters look only in the map, and Set and DeleteKey change the map and note the key in
 * _changed. Save opens the file anew and writes the noted keys in one transaction. Database and
 * Statement turn SQLite's status codes into exceptions, whose type selects the recovery: a damaged
 * file is set aside, and one that fails as read-only is loaded through memory.
 */
#include "PreferenceStore.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/World.h"
#include "Engine/Host/Host.h"

#include <sqlite3.h>

namespace Engine {

namespace fs = std::filesystem;

namespace {

constexpr const char* FileName = "preferences.db";

DEFINE_EXCEPTION(StoreException, FileException);
DEFINE_EXCEPTION(DamagedStoreException, StoreException);
DEFINE_EXCEPTION(ReadOnlyStoreException, StoreException);

class Database {
public:
    explicit Database(const fs::path& file)
    {
        Open(file.c_str());
        constexpr int BusyMilliseconds = 5000;
        // While another connection holds the lock, commands wait up to five seconds before they
        // fail.
        sqlite3_busy_timeout(Handle(), BusyMilliseconds);
        // Opening doesn't read the file yet, so one that isn't a database is noticed here. The
        // value column has no type, so integers and texts are stored as they are bound, which
        // loading relies on.
        Run("CREATE TABLE IF NOT EXISTS preferences (key TEXT PRIMARY KEY, value) WITHOUT ROWID");
        // SQLite gives the journal the permissions of the file.
        std::error_code error;
        fs::permissions(file, fs::perms::owner_read | fs::perms::owner_write, error);
        if (error && error != std::errc::read_only_file_system)
            throw StoreException("The preferences can't be made private: " + error.message());
    }

    /// Reads a database from memory, without its journal.
    explicit Database(std::string bytes) : _bytes(std::move(bytes))
    {
        Open(":memory:");
        const auto size = sqlite3_int64(_bytes.size());
        // SQLite uses the bytes in place and doesn't free them, as no flag hands them over.
        Check(sqlite3_deserialize(Handle(), "main", reinterpret_cast<unsigned char*>(_bytes.data()), size, size,
            SQLITE_DESERIALIZE_READONLY));
    }

    void Run(const char* command) { Check(sqlite3_exec(Handle(), command, nullptr, nullptr, nullptr)); }

    // Row and done are the two successes of a step. The comparisons need the plain codes, which
    // SQLite returns unless extended ones are switched on.
    void Check(int status)
    {
        if (status == SQLITE_OK || status == SQLITE_ROW || status == SQLITE_DONE)
            return;
        const std::string text = sqlite3_errmsg(Handle());
        if (status == SQLITE_CORRUPT || status == SQLITE_NOTADB)
            throw DamagedStoreException(text);
        if (status == SQLITE_READONLY)
            throw ReadOnlyStoreException(text);
        throw StoreException(text);
    }

    sqlite3* Handle() const { return _handle.get(); }

private:
    void Open(const char* name)
    {
        sqlite3* handle = nullptr;
        const int status = sqlite3_open(name, &handle);
        // A failed open usually gives a handle too. It is stored before the check, so that the
        // message can be read from it and it gets closed.
        _handle.reset(handle);
        Check(status);
    }

    // Must stay declared before the handle: members are destroyed in reverse order, and the
    // connection needs these bytes until it is closed.
    std::string _bytes;
    // sqlite3_close refuses while statements are left, so each Statement must be destroyed before
    // its Database.
    std::unique_ptr<sqlite3, int (*)(sqlite3*)> _handle {nullptr, sqlite3_close};
};

class Statement {
public:
    Statement(Database& database, const char* command) : _database(database)
    {
        _database.Check(sqlite3_prepare_v2(_database.Handle(), command, -1, &_handle, nullptr));
    }
    ~Statement() { sqlite3_finalize(_handle); }
    Statement(const Statement&) = delete;
    Statement& operator=(const Statement&) = delete;

    // Parameters are counted from 1, but the columns of a row from 0.
    void Bind(int index, int value) { _database.Check(sqlite3_bind_int(_handle, index, value)); }
    void Bind(int index, const std::string& value)
    {
        // SQLITE_TRANSIENT makes SQLite copy the text, so the value may go away before the
        // statement runs.
        _database.Check(sqlite3_bind_text(_handle, index, value.data(), int(value.size()), SQLITE_TRANSIENT));
    }

    /// False after the last row.
    bool Next()
    {
        const int status = sqlite3_step(_handle);
        _database.Check(status);
        return status == SQLITE_ROW;
    }
    // The reset makes the statement ready for new values and another run.
    void Run()
    {
        Next();
        sqlite3_reset(_handle);
    }

    bool IsInt(int column) const { return sqlite3_column_type(_handle, column) == SQLITE_INTEGER; }
    int Int(int column) const { return sqlite3_column_int(_handle, column); }
    std::string Text(int column) const
    {
        // The text is fetched before its length, since fetching may convert the value and change
        // the number of bytes.
        const unsigned char* text = sqlite3_column_text(_handle, column);
        return {reinterpret_cast<const char*>(text), size_t(sqlite3_column_bytes(_handle, column))};
    }

private:
    Database& _database;
    sqlite3_stmt* _handle = nullptr;
};

} // namespace

PreferenceStore::PreferenceStore(const DataFolder& folder) : _file(folder.Path() / FileName)
{
    try {
        ReadAll(folder);
    } catch (const DamagedStoreException& damage) {
        // Rows that were read before the damage showed are dropped too.
        _values.clear();
        SetAside(damage.Message());
    } catch (...) {
        // Other failures leave the file where it is, and the store goes on with the values it has.
        Log::Exception(std::current_exception());
    }
}

PreferenceStore::PreferenceStore(World& world) : PreferenceStore(world.Part<DataFolder>())
{
    // The argument is ignored, so the values are saved whichever way it is set.
    world.Part<Host>().Paused.Subscribe([this](bool) { Save(); });
    world.Part<Host>().Ended.Subscribe([this] { Save(); });
}

int PreferenceStore::GetInt(std::string_view key, int defaultValue) const
{
    const auto found = _values.find(key);
    const int* value = found != _values.end() ? std::get_if<int>(&found->second) : nullptr;
    return value ? *value : defaultValue;
}

std::string PreferenceStore::GetString(std::string_view key, std::string defaultValue) const
{
    const auto found = _values.find(key);
    const std::string* value = found != _values.end() ? std::get_if<std::string>(&found->second) : nullptr;
    return value ? *value : defaultValue;
}

void PreferenceStore::Set(std::string_view key, Value value)
{
    const auto found = _values.find(key);
    // An equal value isn't noted, which can spare Save from opening the file. The type counts as
    // well: the number 1 and the text "1" differ.
    if (found != _values.end() && found->second == value)
        return;
    _values.insert_or_assign(std::string(key), std::move(value));
    _changed.emplace(key);
}

void PreferenceStore::DeleteKey(std::string_view key)
{
    const auto found = _values.find(key);
    if (found == _values.end())
        return;
    _values.erase(found);
    // The key is noted although its value is gone; WriteChanges takes a noted key without a value
    // as a deletion.
    _changed.emplace(key);
}

bool PreferenceStore::Save()
{
    if (_changed.empty())
        return true;
    try {
        // The inner handler deals with damage and tries once more. If that fails as well, the
        // outer one logs it.
        try {
            WriteChanges();
        } catch (const DamagedStoreException& damage) {
            // The values are still in memory.
            SetAside(damage.Message());
            // The new file starts without rows, so unchanged values must be written again too.
            for (const auto& [key, value] : _values)
                _changed.insert(key);
            WriteChanges();
        }
    } catch (...) {
        Log::Exception(std::current_exception());
        return false;
    }
    // Reached only after a commit. After a failure the keys stay noted for the next call.
    _changed.clear();
    return true;
}

void PreferenceStore::ReadAll(const DataFolder& folder)
{
    const auto read = [this](Database&& database) {
        // Gives a single row "ok" when nothing is wrong, and stops at the first problem otherwise.
        Statement check(database, "PRAGMA quick_check(1)");
        if (!check.Next() || check.Text(0) != "ok")
            throw DamagedStoreException(check.Text(0));

        Statement rows(database, "SELECT key, value FROM preferences");
        while (rows.Next())
            _values[rows.Text(0)] = rows.IsInt(1) ? Value(rows.Int(1)) : Value(rows.Text(1));
    };
    try {
        read(Database(_file));
    } catch (const ReadOnlyStoreException&) {
        // In a read-only folder SQLite can't undo a change that a crash interrupted.
        read(Database(folder.Read(FileName).value_or("")));
    }
}

// Writes the noted keys in one transaction. If "volume" was set to 5 and "name" deleted, the first
// runs REPLACE with 5 and the second DELETE. BEGIN IMMEDIATE takes the write lock at the start, so
// a locked file fails before the first change.
void PreferenceStore::WriteChanges()
{
    Database database(_file);
    // Closing the database undoes uncommitted changes.
    database.Run("BEGIN IMMEDIATE");
    Statement write(database, "REPLACE INTO preferences VALUES (?, ?)");
    Statement remove(database, "DELETE FROM preferences WHERE key = ?");
    for (const std::string& key : _changed) {
        const auto found = _values.find(key);
        Statement& change = found != _values.end() ? write : remove;
        change.Bind(1, key);
        // Only REPLACE has a second parameter. The visit selects the Bind for the type that the
        // value holds.
        if (found != _values.end())
            std::visit([&](const auto& value) { change.Bind(2, value); }, found->second);
        change.Run();
    }
    database.Run("COMMIT");
}

// The callers' handlers run after the failed Database was destroyed, so the file is no longer open
// here. An earlier ".damaged" file is replaced.
void PreferenceStore::SetAside(const std::string& reason) const
{
    const std::string file = _file.string();
    Log::Error(std::string("The preferences are damaged and begin anew, the old ones are kept in ") + FileName
        + ".damaged: " + reason);
    std::error_code ignored;
    fs::rename(file, file + ".damaged", ignored);
    // SQLite would apply a remaining journal to the new file.
    fs::remove(file + "-journal", ignored);
}

} // namespace Engine
