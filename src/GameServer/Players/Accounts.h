#pragma once

#include "GameServer/World.h"
#include "Networking/Messages/AccountMessages.h"
#include "Networking/Messages/NotificationMessages.h"
#include "Networking/Messages/SessionMessages.h"

namespace GameServer {

struct TestSwitches;

/// Registration, login, sign-in with a platform account, and bans.
class Accounts {
public:
    Accounts(World& world, Database& database, TestSwitches& switches);

    /// Creates a player.
    Ref<RegistrationResponse> Register();
    /// Returns a LoginResponse, a PlayerBannedResponse or an ErrorResponse.
    Ref<ServerToClientMessage> Login(const LoginRequest& request);
    /// Links the player to a platform account, by which they can continue their game on another device. When the
    /// account is linked to another player, the request says which one to keep: either the device switches to that
    /// player, or the account is linked to this one. This server can't ask the platform, so it accepts any proof of the
    /// sign-in.
    Ref<SocialLoginResponse> SignIn(
        const BsonObjectId& player, const std::string& deviceId, const SocialLoginRequest& request);
    /// Checks a name. Returns an error code that the client can explain, or an empty text. Names must fit on one line.
    std::string FaultOf(const PlayerName& name) const;

    // These affect all players.

    /// For that many seconds, or permanently with 0.
    void Ban(int64_t seconds, const std::string& reasonKey);
    void Pardon() { _ban.reset(); }
    /// The message for a banned player, or none.
    Ref<PlayerBannedResponse> BanOf(const BsonObjectId& player);

    /// Clients that were started before now are asked to restart, now and at their next login.
    Ref<ForcedAppRestartNotification> RequestRestart();

    /// Shows a text to all players until it is replaced with an empty one.
    void Announce(const std::string& text);
    /// What to send to a client that shows the announcement with that timestamp, or 0 if it shows none. Null when it is
    /// up to date.
    Ref<ServerToClientMessage> AnnouncementAfter(int64_t timestamp) const;

private:
    struct Banishment {
        std::string ReasonKey;
        /// 0 for never.
        int64_t ExpiresAt;
    };

    AccountOverview OverviewOf(const BsonObjectId& id);
    /// Called when a device or platform account no longer leads to the player. It may have been the last one.
    void OnWayLost(const BsonObjectId& player);

    World& _world;
    Database& _database;
    TestSwitches& _switches;
    std::optional<Banishment> _ban;
    int64_t _restartRequested = 0;
    Ref<PinnedAnnouncementNotification> _announcement;
};

} // namespace GameServer
