#pragma once

#include "GameServer/PlayerStore.h"
#include "GameServer/TestSwitches.h"
#include "Networking/Messages/ProgressMessages.h"
#include "Networking/Messages/SessionMessages.h"

#include <mutex>
#include <unordered_map>

namespace GameServer {

using namespace Networking;

/// Repeats what the players did on the server's own copies, by the same rules, and compares. What it answers is on
/// disk. Any thread may ask.
class Referee {
public:
    /// The configuration is complete, and its rules are initialised.
    Referee(PlayerStore& store, Ref<ClientConfigAndId> configuration, TestSwitches& switches);

    Ref<ClientConfigAndId> Configuration() const;
    /// Takes another configuration. Each player goes on by the old one until the client has taken over the new.
    void Configure(Ref<ClientConfigAndId> configuration);

    /// The server's clock.
    int64_t Now() const;
    /// Moves the clock, for a client that may.
    void SetTime(const EditServerTimeRequest& request);
    void MoveTime(int64_t seconds) { _clockShift += seconds; }

    /// Makes a new player.
    Ref<RegistrationResponse> Register();
    /// Gives a LoginResponse, a PlayerBannedResponse or an ErrorResponse.
    Ref<ServerToClientMessage> Login(const LoginRequest& request);

    // For a device that has logged in.

    /// Whether its connection is still the player's. What an older one has left to say must change nothing once the
    /// player is back, or it spoils what he does next.
    using IsPlaying = std::function<bool()>;

    /// None for an older connection.
    Ref<ServerToClientMessage> GetProgress(const std::string& deviceId, const IsPlaying& isPlaying);

    /// Gives the result of each operation, or the server's copy for the client to go on with. Operations that come
    /// again, because the answer got lost, are not applied again. None for an older connection.
    Ref<ServerToClientMessage> Update(
        const std::string& deviceId, const UpdateProgressRequest& request, const IsPlaying& isPlaying);

    /// The player's latest battles against others.
    Ref<PvpHistory> PvpHistoryOf(const std::string& deviceId);

    /// Logs where the client's copy differs from the server's.
    void Compare(const std::string& deviceId, const ConflictDetailsRequest& request);

    /// Changes that began on the server and that the client has to apply.
    List<Ref<PendingOperation>> PendingOperationsOf(const std::string& deviceId) const;

    // For everybody who has ever played.

    /// Adds to the pending operations.
    void Push(const List<Ref<PendingOperation>>& operations);
    /// For so many seconds, or for good with 0.
    void Ban(int64_t seconds, const std::string& reasonKey);
    void Pardon();
    /// The message to a player, or none for who may play.
    Ref<PlayerBannedResponse> BanOf(const std::string& deviceId);
    /// Whoever has started the game before now is asked at the next login to start it again.
    ForcedAppRestartNotification RequestRestart();

private:
    struct Banishment {
        std::string ReasonKey;
        /// 0 for never.
        int64_t ExpiresAt;
    };

    /// The server's time for the player. The machine's clock may once have run ahead, so it begins no earlier than the
    /// progress's and runs on from there.
    int64_t TimeOf(const Player& player);
    Ref<PlayerBannedResponse> BanOf(const Player& player);

    /// The rules of a configuration; the current ones for one that was never seen.
    const Ref<LogicConfiguration>& RulesOf(int configId) const;
    Player Load(const std::string& deviceId);
    /// Applies the pending operations that the player need not see, before the whole progress is sent.
    void ApplyPendingOperations(Player& player);

    Ref<ServerToClientMessage> Repeat(Player& player, const UpdateProgressRequest& request);
    bool Apply(Player& player, Operation& operation);
    void AddToHistory(const Player& player, const List<Ref<PvpResult>>& results);
    Ref<OperationResponse> InputFor(const Player& player, const Operation& operation) const;
    bool HasUnfoughtOpponent(const Player& player) const;
    Ref<ServerToClientMessage> Conflict(
        Player& player, UpdateProgressReason reason, std::optional<int> conflictVersion = {});

    PlayerStore& _store;
    TestSwitches& _switches;
    std::atomic<int64_t> _clockShift;

    /// One at a time: the rules keep tables that all progresses share.
    mutable std::mutex _lock;
    Ref<ClientConfigAndId> _configuration;
    std::unordered_map<int, Ref<LogicConfiguration>> _rules;
    /// How far each player's time is ahead of the server's clock.
    std::unordered_map<std::string, int64_t> _secondsAhead;
    std::optional<Banishment> _ban;
    int64_t _restartRequested = 0;
};

} // namespace GameServer
