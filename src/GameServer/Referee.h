#pragma once

#include "GameServer/PlayerStore.h"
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
    Referee(PlayerStore& store, Ref<ClientConfigAndId> configuration);

    const ClientConfigAndId& Configuration() const { return *_configuration; }

    /// Makes a new player.
    Ref<RegistrationResponse> Register();
    /// None when the device or its token is unknown.
    Ref<LoginResponse> Login(const LoginRequest& request);

    // For a device that has logged in.

    Ref<GetProgressResponse> GetProgress(const std::string& deviceId);

    /// Gives the result of each operation, or the server's copy for the client to go on with. Operations that come
    /// again, because the answer got lost, are not applied again.
    Ref<ServerToClientMessage> Update(const std::string& deviceId, const UpdateProgressRequest& request);

    /// Refuses an update for no reason.
    Ref<ServerToClientMessage> Dispute(const std::string& deviceId);

    /// Logs where the client's copy differs from the server's.
    void Compare(const std::string& deviceId, const ConflictDetailsRequest& request);

private:
    /// The server's time for the player. The machine's clock may once have run ahead, so it begins no earlier than that
    /// of his progress and runs on from there.
    int64_t TimeOf(const Player& player);
    Ref<ServerToClientMessage> Conflict(
        const Player& player, UpdateProgressReason reason, std::optional<int> conflictVersion = {});

    Player Load(const std::string& deviceId);
    Ref<ServerToClientMessage> Repeat(Player& player, const UpdateProgressRequest& request);
    bool Apply(Player& player, Operation& operation);

    PlayerStore& _store;
    Ref<ClientConfigAndId> _configuration;
    /// One at a time: the rules keep tables that all progresses share.
    std::mutex _lock;
    /// How far each player's time is ahead of the machine's clock.
    std::unordered_map<std::string, int64_t> _secondsAhead;
};

} // namespace GameServer
