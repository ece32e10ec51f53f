#pragma once

#include "GameLogic/GameProgress.h"
#include "GameLogic/Operations/PendingOperation.h"
#include "GameLogic/Pvp/PvpResult.h"

#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <vector>

struct sqlite3;

namespace GameServer {

using namespace Support;
using namespace GameLogic;

/// What the server keeps of one player.
struct Player {
    std::string DeviceId;
    std::string PlayerId;
    /// What the chance of the player's operations is made from, so that nobody can foretell it.
    std::string Secret;
    /// The number of operations behind the progress.
    int Version = 0;
    /// Not initialised yet.
    Ref<GameProgress> Progress;
};

/// The server's memory, one file in its folder. It is for one thread at a time; other processes may use the file too.
class PlayerStore {
public:
    /// Changes that belong together: once Commit returns they are on disk, and without it none of them happened. What
    /// is read meanwhile can't be changed by anybody else.
    class Transaction {
    public:
        explicit Transaction(PlayerStore& store) : _store(store) { _store.Run("BEGIN IMMEDIATE"); }
        ~Transaction();
        Transaction(const Transaction&) = delete;
        Transaction& operator=(const Transaction&) = delete;

        void Commit();

    private:
        PlayerStore& _store;
        bool _isOpen = true;
    };

    /// Makes the folder and all in it when they are missing. Damaged data are kept under another name.
    explicit PlayerStore(const std::filesystem::path& folder);

    /// The server's own certificate, made when it is first asked for.
    std::string Certificate();

    void Add(const Player& player, const std::string& authToken);
    /// Whether the token belongs to the device.
    bool Knows(const std::string& deviceId, const std::string& authToken);
    Player Get(const std::string& deviceId);
    /// Stores the next version.
    void Save(const Player& player);

    /// The hash of the progress at a version; none for one that was never reached.
    std::optional<int> HashOf(const Player& player, int version);

    /// Everybody's.
    std::vector<std::string> DeviceIds();
    /// Changes that began on the server and that the player has not applied.
    List<Ref<PendingOperation>> PendingOperationsOf(const std::string& deviceId);
    void SetPendingOperations(const std::string& deviceId, const List<Ref<PendingOperation>>& operations);
    /// The latest battles against others. A new one keeps nothing until it is initialised.
    Ref<PvpHistory> PvpHistoryOf(const std::string& deviceId);
    void SetPvpHistory(const std::string& deviceId, const PvpHistory& history);

    /// By how many seconds the server's clock was moved for good.
    int64_t ClockShift();
    void SetClockShift(int64_t seconds);

private:
    using Row = std::vector<std::string>;

    void Open();
    void SetAside(const std::string& reason);
    /// Returns the first row of the answer, or an empty one.
    Row Run(const char* command, const Row& values = {});
    void Check(int status);

    std::filesystem::path _file;
    std::unique_ptr<sqlite3, int (*)(sqlite3*)> _database;
};

} // namespace GameServer
