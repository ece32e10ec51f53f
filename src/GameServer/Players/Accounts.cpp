/*
 * Registers players, logs devices in and links players to platform accounts. Two kinds of ways
 * lead to a player: devices and rows of sign_ins. SignIn moves them, and when one is taken away,
 * OnWayLost checks whether it was the last and then reports the player as deleted. The ban, the
 * restart time and the announcement are plain fields that concern everybody and last only as long
 * as this object. Login consults the first two, and AnnouncementAfter tells a client about the
 * third.
 */
#include "GameServer/Players/Accounts.h"

#include "GameLogic/Inbox/InboxOperations.h"
#include "GameLogic/Levels/MainLevelsState.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Profile/ProfileConfiguration.h"
#include "GameServer/Players/SeasonedPlayer.h"
#include "GameServer/Players/Seeds.h"
#include "GameServer/Social/Texts.h"
#include "GameServer/TestSwitches.h"
#include "Networking/SocialCredentials.h"

namespace GameServer {

Accounts::Accounts(World& world, Database& database, TestSwitches& switches)
    : _world(world), _database(database), _switches(switches)
{
    _database.Define("sign_ins (account TEXT PRIMARY KEY, player TEXT)");
}

// ---- Registration and login -----------------------------------------------------------------------------------------

Ref<RegistrationResponse> Accounts::Register()
{
    const ClientConfigAndId& configuration = _world.Configuration();
    Player player;
    player.Id = BsonObjectId::GenerateRandom();
    player.Secret = MakeSecret();
    // SeedOf takes the player, so the id and the secret are set before this.
    player.Progress = New<GameProgress>(configuration.OtherConfig->Logic, _world.Clock.Now(),
        DeterministicRandom::WithSeed(SeedOf(player, player.Version)));
    player.Progress->ConfigId = configuration.ConfigId();
    // This comes before Add, so the stored progress has the change too.
    if (_switches.Seasoned)
        MakeSeasoned(*player.Progress, _switches.Seasoned == 1);
    _world.Players.Add(player);

    static constexpr size_t PublicIdLength = 8;
    const auto answer = New<RegistrationResponse>();
    answer->DeviceId = BsonObjectId::GenerateRandom();
    answer->AuthToken = AuthenticationToken(MakeSecret());
    // An id that begins with "5f3a9c01b2" gives "5F3A9C01".
    answer->PublicId = ToUpperAscii(player.Id.ToString().substr(0, PublicIdLength));
    answer->ServerTime = player.Progress->Time;
    answer->Progress = player.Progress;
    answer->PlayerId = player.Id;
    answer->Trusted = true;
    answer->ConnectionBasedConfig = _switches.Laws;
    _world.Players.SetDevice(answer->DeviceId.ToString(), answer->AuthToken.Unwrap(), player.Id);
    return answer;
}

Ref<ServerToClientMessage> Accounts::Login(const LoginRequest& request)
{
    const BsonObjectId id = _world.Players.PlayerOn(request.DeviceId, request.AuthToken.Unwrap());
    if (!id)
        return New<ErrorResponse>("login.failed", request);
    if (const Ref<PlayerBannedResponse> ban = BanOf(id))
        return ban;
    const auto answer = New<LoginResponse>();
    answer->ServerTime = _world.Clock.TimeOf(_world.Players.Get(id));
    // With a restart requested at 1000, a client launched at 900 is asked to restart and one
    // launched at 1000 is not.
    answer->PlayerId = id;
    // At the first login after its start, a client doesn't know the server's time of the start yet.
    answer->RestartRequested = request.AppLaunchTime != 0 && request.AppLaunchTime < _restartRequested;
    answer->ConnectionBasedConfig = _switches.Laws;
    return answer;
}

Ref<SocialLoginResponse> Accounts::SignIn(
    const BsonObjectId& player, const std::string& deviceId, const SocialLoginRequest& request)
{
    const auto credentials = request.SocialLogin.As<GooglePlayCredentials>();
    if (!credentials || credentials->GoogleAuthCode.IsEmpty())
        throw Refusal("login.failed");
    const std::string& account = credentials->SocialId.Unwrap();
    // An empty id stands for an account that nobody has linked.
    const BsonObjectId owner = _database.First<BsonObjectId>("SELECT player FROM sign_ins WHERE account = ?", account)
                                   .value_or(BsonObjectId());
    if (owner == player)
        return New<SocialLoginResponse>(SocialLoginResult::NotChanged);
    // The client has not chosen yet. Nothing changes, and it gets an overview of the other player.
    if (owner && request.SwitchAction == SwitchAccountAction::None)
        return New<SocialLoginResponse>(OverviewOf(owner));
    if (owner && request.SwitchAction == SwitchAccountAction::ReplaceCurrentWithCloud) {
        // The device moves first, because OnWayLost looks at the ways that are left. The current
        // player survives if another device or account still leads to them.
        _world.Players.MoveDevice(deviceId, owner);
        OnWayLost(player);
        return New<SocialLoginResponse>(SocialLoginResult::Switched);
    }
    // Here the account is free, or this player takes it over. The account is the key, so REPLACE
    // drops the link to the former owner, who may have lost the last way.
    _database.Run("REPLACE INTO sign_ins VALUES (?, ?)", account, player);
    if (owner)
        OnWayLost(owner);
    return New<SocialLoginResponse>(SocialLoginResult::Linked);
}

void Accounts::OnWayLost(const BsonObjectId& player)
{
    // This must run after the tables have changed. ?1 is the same player in both halves, and one
    // row from either keeps them.
    if (!_database.Any(
            "SELECT 1 FROM devices WHERE player = ?1 UNION SELECT 1 FROM sign_ins WHERE player = ?1", player))
        _world.OnPlayerDeleted(player);
}

AccountOverview Accounts::OverviewOf(const BsonObjectId& id)
{
    const Player player = _world.Load(id);
    AccountOverview overview;
    // Copies the profile into the part that the overview inherits; the fields below come from the
    // progress.
    static_cast<PlayerData&>(overview) = *_world.Players.ProfileOf(id);
    overview.Gems = player.Progress->Gems();
    overview.Gold = player.Progress->Gold();
    overview.FuseCoins = player.Progress->FuseCoins();
    overview.MainLevelIndex = player.Progress->MainLevelsState->CurrentLevelIndex();
    return overview;
}

std::string Accounts::FaultOf(const PlayerName& name) const
{
    const ProfileConfiguration& rules = *_world.Rules().Profile;
    const std::string text = LanguageHelper::CleanUpInput(name.Unwrap(), true);
    // Lengths count UTF-16 units of the cleaned text, so an emoji such as U+1F600 counts as 2.
    if (Utf16Length(text) < rules.MinPlayerNameLength)
        return std::string(CheckPlayerNameResponse::ErrorTooShort);
    if (rules.MaxPlayerNameLength > 0 && Utf16Length(text) > rules.MaxPlayerNameLength)
        return std::string(CheckPlayerNameResponse::ErrorTooLong);
    return IsOneLine(text) ? "" : "refused";
}

// ---- For all players ------------------------------------------------------------------------------------------------

void Accounts::Ban(int64_t seconds, const std::string& reasonKey)
{
    // Ban(60) at time 1000 ends at 1060, and at 1060 BanOf already returns none. A later ban
    // replaces the earlier one.
    _ban = {reasonKey, seconds > 0 ? _world.Clock.Now() + seconds : 0};
}

Ref<PlayerBannedResponse> Accounts::BanOf(const BsonObjectId& player)
{
    const int64_t now = _world.Clock.Now();
    if (!_ban || (_ban->ExpiresAt != 0 && _ban->ExpiresAt <= now))
        return nullptr;
    const auto answer = New<PlayerBannedResponse>();
    answer->PlayerId = player;
    answer->ReasonKey = _ban->ReasonKey;
    answer->ExpiresAt = _ban->ExpiresAt;
    answer->ServerTime = now;
    answer->AllowContactSupport = true;
    // A banned player can't open the inbox.
    for (const Ref<PendingOperation>& operation : _world.Players.PendingOperationsOf(player)) {
        // The list is created with the first mail. Without any it stays unset, and AllowReadMails
        // becomes false.
        if (const auto mail = operation.As<IncomingMailPendingOperation>())
            (answer->IncomingMails ? *answer->IncomingMails : answer->IncomingMails.emplace()).Add(mail->NewMail);
    }
    answer->AllowReadMails = answer->IncomingMails.has_value();
    if (answer->IncomingMails)
        Shorten(*answer->IncomingMails);
    return answer;
}

Ref<ForcedAppRestartNotification> Accounts::RequestRestart()
{
    _restartRequested = _world.Clock.Now();
    const auto notification = New<ForcedAppRestartNotification>();
    notification->Time = _restartRequested;
    return notification;
}

void Accounts::Announce(const std::string& text)
{
    _announcement = nullptr;
    if (text.empty())
        return;
    // Each text gets a new object, because AnnouncementAfter hands out the object itself and a
    // message given out earlier must not change.
    _announcement = New<PinnedAnnouncementNotification>();
    _announcement->Label = _announcement->Preview = text;
    _announcement->Timestamp = _world.Clock.Now();
}

Ref<ServerToClientMessage> Accounts::AnnouncementAfter(int64_t timestamp) const
{
    // If the current one is from 800, a client at 500 gets it and one at 800 gets nothing. Without
    // an announcement, a client at 500 is told to delete its own and one at 0 gets nothing.
    if (_announcement)
        return _announcement->Timestamp != timestamp ? _announcement : nullptr;
    return timestamp != 0 ? New<DeletePinnedAnnouncementNotification>() : nullptr;
}

} // namespace GameServer
