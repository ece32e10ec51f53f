#pragma once

#include "GameServer/World.h"
#include "Networking/Messages/AccountMessages.h"
#include "Networking/Messages/NotificationMessages.h"
#include "Networking/Messages/SessionMessages.h"

namespace GameServer {

struct TestSwitches;

/// Lets players in, or keeps them out.
class Accounts {
public:
    Accounts(World& world, Database& database, TestSwitches& switches);

    /// Makes a new player.
    Ref<RegistrationResponse> Register();
    /// Gives a LoginResponse, a PlayerBannedResponse or an ErrorResponse.
    Ref<ServerToClientMessage> Login(const LoginRequest& request);
    /// Ties the player to an account of the platform, by which he finds his game on another device. When that belongs
    /// to another player, he chooses who stays: the device goes over to that one, or the account does to this one.
    /// Nobody can ask the platform here, so any code that proves the sign-in will do.
    Ref<SocialLoginResponse> SignIn(
        const BsonObjectId& player, const std::string& deviceId, const SocialLoginRequest& request);
    /// What is wrong with a name: a code that the client can explain, or nothing. Players see each other's names, and
    /// have one line for them.
    std::string FaultOf(const PlayerName& name) const;

    // For everybody who has ever played.

    /// For so many seconds, or for good with 0.
    void Ban(int64_t seconds, const std::string& reasonKey);
    void Pardon() { _ban.reset(); }
    /// The message to a player, or none for who may play.
    Ref<PlayerBannedResponse> BanOf(const BsonObjectId& player);

    /// Whoever has started the game before now is asked at the next login to start it again.
    Ref<ForcedAppRestartNotification> RequestRestart();

    /// Shows a text to everybody until it is taken down with an empty one.
    void Announce(const std::string& text);
    /// What a client must hear that has the announcement of that time, 0 for none; none when it knows it.
    Ref<ServerToClientMessage> AnnouncementAfter(int64_t timestamp) const;

private:
    struct Banishment {
        std::string ReasonKey;
        /// 0 for never.
        int64_t ExpiresAt;
    };

    Networking::ConnectionBasedConfig ConnectionSettings() const;
    AccountOverview OverviewOf(const BsonObjectId& id);
    /// The player has lost a way into his game; it may have been the last one.
    void OnWayLost(const BsonObjectId& player);

    World& _world;
    Database& _database;
    TestSwitches& _switches;
    std::optional<Banishment> _ban;
    int64_t _restartRequested = 0;
    Ref<PinnedAnnouncementNotification> _announcement;
};

} // namespace GameServer
