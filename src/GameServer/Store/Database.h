#pragma once

#include "Support/BsonObjectId.h"
#include "Support/Json/JsonHandler.h"

#include <chrono>
#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <tuple>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

namespace GameServer {

using namespace Support;

DEFINE_EXCEPTION(DamagedDatabaseException, Exception);

/// The form of records in columns.
template <typename T> std::string ToJson(const T& record)
{
    return ToJsonText(JsonHandler::Write(record));
}
template <typename T> T FromJson(const std::string& text)
{
    return JsonHandler::Read<T>(ParseJson(text));
}

/// The server's database file, with a copy beside it. When the file turns out to be damaged, the server continues with
/// the copy and keeps the damaged file under another name.
///
/// Records are stored as JSON, in columns of that type. An object is for one thread at a time; other processes may use
/// the file, too.
class Database {
public:
    /// One column gives its value, several give a tuple. Columns are integers, enums, texts or ids, where NULL is 0 or
    /// empty, or records.
    template <typename... Columns>
    using Row = std::conditional_t<sizeof...(Columns) == 1, std::tuple_element_t<0, std::tuple<Columns...>>,
        std::tuple<Columns...>>;

    /// Changes that are made together or not at all: Commit returns when they are on disk, and without it they are
    /// undone. Nobody else can change the data meanwhile.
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

    /// Creates the file and its folder when they are missing.
    explicit Database(const std::filesystem::path& file);

    /// Creates the table when it is missing, also after GoBack.
    void Define(const std::string& table);

    // The values replace the command's question marks.

    template <typename... Values> void Run(const std::string& command, const Values&... values)
    {
        Statement statement(_connection.get(), command, values...);
        while (statement.Next()) { }
    }
    template <typename... Columns, typename... Values>
    List<Row<Columns...>> Rows(const std::string& command, const Values&... values)
    {
        return Statement(_connection.get(), command, values...).template Rows<Columns...>();
    }
    template <typename... Columns, typename... Values>
    std::optional<Row<Columns...>> First(const std::string& command, const Values&... values)
    {
        const List<Row<Columns...>> rows = Rows<Columns...>(command, values...);
        return rows.empty() ? std::nullopt : std::optional(rows[0]);
    }
    template <typename... Values> bool Any(const std::string& command, const Values&... values)
    {
        return First<int>(command, values...).has_value();
    }

    /// The first text that the copy gives, or none.
    std::optional<std::string> FirstOnCopy(const std::string& command) const;
    /// Renews the copy after changes, but spends at most a hundredth of the time on that.
    void KeepCopy();
    /// Replaces the damaged file with the copy or, when that is damaged too, with an empty database.
    void GoBack(const std::string& reason);

    std::filesystem::path Folder() const { return _file.parent_path(); }

private:
    using Connection = std::unique_ptr<sqlite3, int (*)(sqlite3*)>;

    class Statement {
    public:
        Statement(sqlite3* connection, const std::string& command);
        template <typename... Values>
        Statement(sqlite3* connection, const std::string& command, const Values&... values)
            : Statement(connection, command)
        {
            (Bind(values), ...);
        }

        /// False after the last row.
        bool Next();

        template <typename... Columns> List<Row<Columns...>> Rows()
        {
            List<Row<Columns...>> rows;
            // Braces, since they read the columns in their order.
            while (Next())
                rows.push_back(Row<Columns...> {Take<Columns>()...});
            return rows;
        }

    private:
        template <typename T> void Bind(const T& value)
        {
            if constexpr (std::is_same_v<T, BsonObjectId>)
                BindText(value.ToString());
            else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>)
                BindNumber(int64_t(value));
            else
                BindText(value);
        }
        void BindNumber(int64_t number);
        void BindText(std::string_view text);

        /// The row's next column.
        template <typename T> T Take()
        {
            if constexpr (std::is_integral_v<T> || std::is_enum_v<T>)
                return T(TakeNumber());
            else if constexpr (std::is_same_v<T, std::string> || std::is_same_v<T, BsonObjectId>)
                return T(TakeText());
            else
                return FromJson<T>(TakeText());
        }
        int64_t TakeNumber();
        std::string TakeText();

        sqlite3* _connection;
        std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> _handle;
        int _boundCount = 0;
        int _takenCount = 0;
    };

    static Connection Connect(const std::filesystem::path& file);
    static void Check(sqlite3* connection, int status);
    static void CheckSoundness(sqlite3* connection);
    /// Writes a copy to a new file. Throws when the copied data is damaged.
    static void Copy(sqlite3* from, const std::filesystem::path& to);
    void Open();
    /// The file's path with the ending added.
    std::filesystem::path Beside(const char* ending) const { return _file.string() + ending; }

    const std::filesystem::path _file;
    Connection _connection;
    std::vector<std::string> _tables;
    int64_t _copiedChanges = -1;
    std::chrono::steady_clock::time_point _nextCopy;
};

} // namespace GameServer
