/*
 * Declares the messages that open a session and those that can interrupt it, as plain data with
 * public members and defaults. A device first sends RegistrationRequest and keeps the credentials
 * from the response; from then on it sends them in LoginRequest. Both responses carry a
 * ConnectionBasedConfig, so the settings for the place are known whichever way the session began.
 * A new member also needs a line in the class's GetJsonInfo in SessionMessages.cpp, or it stays
 * out of the JSON.
 */
#pragma once

#include "Networking/AuthenticationToken.h"
#include "Networking/Config/ClientConfigAndId.h"
#include "Networking/Messages/ClientEvent.h"
#include "Networking/Messages/ClientToServerMessage.h"
#include "Networking/Messages/ServerToClientMessage.h"

namespace GameLogic {
// The names suffice for the Ref members below; SessionMessages.cpp includes the full definitions.
class GameProgress;
class Mail;
} // namespace GameLogic

namespace Networking {

// Registration, login and what belongs to the session.

class HardwareInfo {
public:
    /// Megabytes.
    int SystemMemorySize = 0;
    int GraphicsMemorySize = 0;
    std::string GraphicsDeviceName;
    std::string GraphicsDeviceVendor;
    int ProcessorCoreCount = 0;
    /// MHz.
    int ProcessorFrequency = 0;

    static Support::JsonInfo GetJsonInfo();
};

/// Settings that depend on where the player connects from.
class ConnectionBasedConfig {
public:
    bool Embargoed = false;
    bool GlobalChatDisabled = false;
    bool UnderCaliforniaConsumerPrivacyAct = false;
    bool UnderGdpr = false;
    bool UnderUkAgeGate = false;
    bool UnderVideoPrivacyProtectionAct = false;
    // Empty when no region was detected, which differs from an empty string.
    std::optional<std::string> DetectedRegionCode;
    // A plain int, so it has no separate unset state: an override of 0 looks the same as none.
    int GlobalChatLevelRequirementOverride = 0;

    std::string ToString() const;

    static Support::JsonInfo GetJsonInfo();
};

/// Asks for a new account.
class RegistrationRequest final : public ClientToServerMessage {
public:
    // The macro has to declare GetJsonInfo, which SessionMessages.cpp defines and the class
    // doesn't otherwise mention.
    MESSAGE(RegistrationRequest);

    std::string InstallId;
    std::string Language;
    std::string DeviceIdentifier;
    std::string DeviceModel;
    std::string DeviceOs;
    std::string ClientVersion;
    std::string ClientBuild;
    ClientConfigAndId ConfigIds;
    std::optional<std::string> InstantPlayerId;
    // No list and an empty list are different values here.
    std::optional<Support::List<ClientEvent>> PreRegistrationEvents;
    bool RunningInEmulator = false;
    int AppStartupDurationSeconds = 0;
    // Null by default. It holds progress that exists before the account does.
    Support::Ref<GameLogic::GameProgress> InitialProgress;
    bool TestClient = false;
    // This member's name differs from its type's, so it needs no namespace in front, unlike the
    // one in LoginRequest.
    HardwareInfo DeviceHardwareInfo;
};

class RegistrationResponse final : public ServerToClientMessage {
public:
    MESSAGE(RegistrationResponse);

    /// With the token, the device's credentials.
    Support::BsonObjectId DeviceId;
    // Belongs to DeviceId: LoginRequest needs both.
    AuthenticationToken AuthToken;
    std::string PublicId;
    int64_t ServerTime = 0;
    Support::Ref<GameLogic::GameProgress> Progress;
    Support::BsonObjectId PlayerId;
    bool Trusted = false;
    // The namespace is needed because the member has the same name as its type. Without it, the
    // name would change its meaning within the class, which C++ doesn't allow.
    Networking::ConnectionBasedConfig ConnectionBasedConfig;
};

class LoginRequest final : public ClientToServerMessage {
public:
    MESSAGE(LoginRequest);

    std::string Language;
    // Text here but a BsonObjectId in RegistrationResponse, so the id has to be converted between
    // the two.
    std::string DeviceId;
    AuthenticationToken AuthToken;
    ClientConfigAndId ConfigIds;
    std::string DeviceIdentifier;
    std::string DeviceModel;
    std::string DeviceOs;
    std::string ClientVersion;
    std::string ClientBuild;
    // Qualified because the member hides the type of the same name.
    Networking::HardwareInfo HardwareInfo;
    bool IsNewSession = false;
    std::optional<Support::List<ClientEvent>> PreLoginEvents;
    /// Whether the last run crashed.
    bool Crashed = false;
    int64_t AppLaunchTime = 0;
    bool RunningInEmulator = false;
    int AppStartupDurationSeconds = 0;
    // Starts as 0, like AppLaunchTime, and is Optional in the JSON.
    int64_t PinnedAnnouncementTimestamp = 0;

    std::string ToString() const override;
};

class LoginResponse final : public ServerToClientMessage {
public:
    MESSAGE(LoginResponse);

    int64_t ServerTime = 0;
    Support::BsonObjectId PlayerId;
    // Sent again at login, since the player may now connect from another place than at
    // registration.
    Networking::ConnectionBasedConfig ConnectionBasedConfig;
    bool RestartRequested = false;
};

/// Keeps the connection alive.
class PingRequest final : public ClientToServerMessage {
public:
    MESSAGE(PingRequest);
};

class PingResponse final : public ServerToClientMessage {
public:
    MESSAGE(PingResponse);
};

/// A request failed, or the whole session did.
class ErrorResponse final : public InterServerToClientMessage {
public:
    MESSAGE(ErrorResponse);

    // Must be spelled out, because the constructors below suppress the implicit one.
    ErrorResponse() = default;
    // Leaves RequestFrame empty, for an error that no single request caused.
    explicit ErrorResponse(std::string code) : Code(std::move(code)) { }
    // Copies the request's class name into a string of its own, so the response may outlive the
    // request. For a failed LoginRequest, RequestFrame is "LoginRequest".
    ErrorResponse(std::string code, const ClientToServerMessage& request)
        : Code(std::move(code)), RequestFrame(request.Frame())
    {
    }

    std::string Code;
    /// The class name of the request, or none.
    std::optional<std::string> RequestFrame;

    std::string ToString() const override;
};

/// A part of the configuration that has changed.
class ConfigChangedNotification final : public ServerToClientMessage {
public:
    MESSAGE(ConfigChangedNotification);

    ClientConfigAndId Config;
    /// How many further parts follow.
    int RemainingNotifications = 0;

    std::string ToString() const override;
};

class PlayerBannedResponse final : public ServerToClientMessage {
public:
    MESSAGE(PlayerBannedResponse);

    Support::BsonObjectId PlayerId;
    // A key rather than the text to show.
    std::string ReasonKey;
    /// 0: never.
    int64_t ExpiresAt = 0;
    int64_t ServerTime = 0;
    bool AllowContactSupport = false;
    bool AllowReadMails = false;
    // Empty when no mails are sent along, as opposed to a list with none in it.
    std::optional<Support::List<Support::Ref<GameLogic::Mail>>> IncomingMails;
};

class ForcedAppRestartNotification final : public ServerToClientMessage {
public:
    MESSAGE(ForcedAppRestartNotification);

    int64_t Time = 0;
};

/// Moves a test server's clock.
class EditServerTimeRequest final : public ClientToServerMessage {
public:
    MESSAGE(EditServerTimeRequest);

    // In seconds, as an int64_t.
    int64_t TimeSeconds = 0;
    bool Persistent = false;
};

} // namespace Networking
