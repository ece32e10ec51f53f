#pragma once

#include "Support/Json/JsonHandler.h"

#include <chrono>
#include <filesystem>
#include <memory>
#include <string>
#include <vector>

struct sqlite3;

namespace GameServer {

using namespace Support;

DEFINE_EXCEPTION(DamagedDatabaseException, Exception);

/// The file in which the server remembers everything. A sound copy lies beside it: when the file turns out to be
/// damaged, the server goes on with that, and keeps the damaged one under another name.
///
/// Records are kept as JSON, in columns of that type. It is for one thread at a time; other processes may use the file
/// too.
class Database {
public:
    using Row = std::vector<std::string>;

    /// Changes that belong together: once Commit returns they are on disk, and without it none of them happened. What
    /// is read meanwhile can't be changed by anybody else.
    class Transaction {
    public:
        explicit Transaction(Database& database) : _database(database) { _database.Run("BEGIN IMMEDIATE"); }
        ~Transaction();
        Transaction(const Transaction&) = delete;
        Transaction& operator=(const Transaction&) = delete;

        void Commit();

    private:
        Database& _database;
        bool _isOpen = true;
    };

    /// Makes the file and its folder when they are missing.
    explicit Database(const std::filesystem::path& file);

    /// Makes the table unless it is there, also whenever the database begins anew.
    void Define(const std::string& table);

    /// All rows of the answer.
    std::vector<Row> Rows(const char* command, const Row& values = {});
    /// The first row of the answer, or an empty one.
    Row Run(const char* command, const Row& values = {});

    /// The first row that the copy gives, or an empty one.
    Row RunOnCopy(const char* command) const;
    /// Renews the copy when something has changed, as long as that takes no more than a hundredth of the time.
    void KeepCopy();
    /// Goes on with the copy, or anew without a sound one.
    void GoBack(const std::string& reason);

private:
    using Connection = std::unique_ptr<sqlite3, int (*)(sqlite3*)>;

    static Connection Connect(const std::filesystem::path& file);
    static std::vector<Row> Run(sqlite3* connection, const char* command, const Row& values);
    static void Check(sqlite3* connection, int status);
    static void CheckSoundness(sqlite3* connection);
    /// Makes a new file, or none when what it holds would be damaged.
    static void Copy(sqlite3* from, const std::filesystem::path& to);
    void Open();
    /// The file with something added to its name.
    std::filesystem::path Beside(const char* ending) const { return _file.string() + ending; }

    const std::filesystem::path _file;
    Connection _connection;
    std::vector<std::string> _tables;
    int64_t _copiedChanges = -1;
    std::chrono::steady_clock::time_point _nextCopy;
};

/// How records are kept in columns.
template <typename T> std::string ToJson(const T& record)
{
    return ToJsonText(JsonHandler::Write(record));
}
template <typename T> T FromJson(const std::string& text)
{
    return JsonHandler::Read<T>(ParseJson(text));
}

} // namespace GameServer
