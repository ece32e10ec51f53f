/*
 * Maps the members of the session messages to their JSON names and gives some of them a text for
 * logs. Registration yields a device id and a token, and login presents that pair again; errors,
 * bans, configuration changes and restarts can follow from the server's side. The message
 * descriptions name their base class as second template argument, while the nested value types
 * HardwareInfo and ConnectionBasedConfig have none. The quoted names are the wire format, so
 * renaming a C++ member is harmless but changing a string breaks the other end.
 */
#include "Networking/Messages/SessionMessages.h"

#include "GameLogic/GameProgress.h"
#include "GameLogic/Inbox/Mail.h"
#include "Support/Json/JsonInfo.h"

namespace Networking {

using namespace Support;

JsonInfo HardwareInfo::GetJsonInfo()
{
    using T = HardwareInfo;
    // A plain value without a frame: it travels inside RegistrationRequest as "deviceHardwareInfo"
    // and inside LoginRequest as "hardwareInfo".
    return Describe<T>("HardwareInfo")
        .Member("systemMemorySize", &T::SystemMemorySize)
        .Member("graphicsMemorySize", &T::GraphicsMemorySize)
        .Member("graphicsDeviceName", &T::GraphicsDeviceName)
        .Member("graphicsDeviceVendor", &T::GraphicsDeviceVendor)
        .Member("processorCoreCount", &T::ProcessorCoreCount)
        .Member("processorFrequency", &T::ProcessorFrequency);
}

JsonInfo ConnectionBasedConfig::GetJsonInfo()
{
    using T = ConnectionBasedConfig;
    // The six flags are not marked Optional, so a false one is part of the format too; the region
    // code and the level override are marked.
    return Describe<T>("ConnectionBasedConfig")
        .Member("embargoed", &T::Embargoed)
        .Member("globalChatDisabled", &T::GlobalChatDisabled)
        .Member("underCaliforniaConsumerPrivacyAct", &T::UnderCaliforniaConsumerPrivacyAct)
        .Member("underGdpr", &T::UnderGdpr)
        .Member("underUkAgeGate", &T::UnderUkAgeGate)
        .Member("underVideoPrivacyProtectionAct", &T::UnderVideoPrivacyProtectionAct)
        .Member("detectedRegionCode", &T::DetectedRegionCode, Optional)
        .Member("globalChatLevelRequirementOverride", &T::GlobalChatLevelRequirementOverride, Optional);
}

std::string ConnectionBasedConfig::ToString() const
{
    // ToText makes strings of the flags, the optional region code and the number, since + on a
    // std::string takes strings and characters but no bool, int or std::optional.
    return "ConnectionBasedConfig[Embargoed: " + ToText(Embargoed)
        + ", GlobalChatDisabled: " + ToText(GlobalChatDisabled) + ", UnderCaliforniaConsumerPrivacyAct: "
        + ToText(UnderCaliforniaConsumerPrivacyAct) + ", UnderGdpr: " + ToText(UnderGdpr) + ", UnderUkAgeGate: "
        + ToText(UnderUkAgeGate) + ", UnderVideoPrivacyProtectionAct: " + ToText(UnderVideoPrivacyProtectionAct)
        + ", DetectedRegionCode: " + ToText(DetectedRegionCode)
        + ", GlobalChatLevelRequirementOverride: " + ToText(GlobalChatLevelRequirementOverride) + "]";
}

JsonInfo RegistrationRequest::GetJsonInfo()
{
    using T = RegistrationRequest;
    // Optional marks what a client may have nothing to say about: an instant player id, earlier
    // events, progress made before registering, and the test flag. The device and version details
    // are expected from every client.
    return Describe<T, ClientToServerMessage>("RegistrationRequest")
        .Member("installId", &T::InstallId)
        .Member("language", &T::Language)
        .Member("deviceIdentifier", &T::DeviceIdentifier)
        .Member("deviceModel", &T::DeviceModel)
        .Member("deviceOs", &T::DeviceOs)
        .Member("clientVersion", &T::ClientVersion)
        .Member("clientBuild", &T::ClientBuild)
        .Member("configIds", &T::ConfigIds)
        .Member("instantPlayerId", &T::InstantPlayerId, Optional)
        .Member("preRegistrationEvents", &T::PreRegistrationEvents, Optional)
        .Member("runningInEmulator", &T::RunningInEmulator)
        .Member("appStartupDurationSeconds", &T::AppStartupDurationSeconds)
        .Member("initialProgress", &T::InitialProgress, Optional)
        .Member("testClient", &T::TestClient, Optional)
        .Member("deviceHardwareInfo", &T::DeviceHardwareInfo);
}

JsonInfo RegistrationResponse::GetJsonInfo()
{
    using T = RegistrationResponse;
    // Hands out the device id and token that a later LoginRequest carries. The whole starting
    // progress comes along, which LoginResponse doesn't do.
    return Describe<T, ServerToClientMessage>("RegistrationResponse")
        .Member("deviceId", &T::DeviceId)
        .Member("authToken", &T::AuthToken)
        .Member("publicId", &T::PublicId)
        .Member("serverTime", &T::ServerTime)
        .Member("progress", &T::Progress)
        .Member("playerId", &T::PlayerId)
        .Member("trusted", &T::Trusted)
        .Member("connectionBasedConfig", &T::ConnectionBasedConfig);
}

JsonInfo LoginRequest::GetJsonInfo()
{
    using T = LoginRequest;
    // Close to RegistrationRequest but not the same format: here "runningInEmulator" and
    // "appStartupDurationSeconds" are Optional, and the hardware goes under "hardwareInfo". Keep
    // the two lists apart when changing one.
    return Describe<T, ClientToServerMessage>("LoginRequest")
        .Member("language", &T::Language)
        .Member("deviceId", &T::DeviceId)
        .Member("authToken", &T::AuthToken)
        .Member("configIds", &T::ConfigIds)
        .Member("deviceIdentifier", &T::DeviceIdentifier)
        .Member("deviceModel", &T::DeviceModel)
        .Member("deviceOs", &T::DeviceOs)
        .Member("clientVersion", &T::ClientVersion)
        .Member("clientBuild", &T::ClientBuild)
        .Member("hardwareInfo", &T::HardwareInfo)
        .Member("isNewSession", &T::IsNewSession, Optional)
        .Member("preLoginEvents", &T::PreLoginEvents, Optional)
        .Member("crashed", &T::Crashed, Optional)
        .Member("appLaunchTime", &T::AppLaunchTime, Optional)
        .Member("runningInEmulator", &T::RunningInEmulator, Optional)
        .Member("appStartupDurationSeconds", &T::AppStartupDurationSeconds, Optional)
        .Member("pinnedAnnouncementTimestamp", &T::PinnedAnnouncementTimestamp, Optional);
}

std::string LoginRequest::ToString() const
{
    // Leaves out the device id and AuthToken, which together are the device's credentials, so that
    // they don't end up in logs. Keep them out when adding fields here.
    return "LoginRequest, ConfigId: " + ConfigIds.ToString() + ", IsNewSession: " + ToText(IsNewSession);
}

JsonInfo LoginResponse::GetJsonInfo()
{
    using T = LoginResponse;
    // Has no progress member, so a client that needs the server's copy has to get it through
    // another message, such as GetProgressResponse.
    return Describe<T, ServerToClientMessage>("LoginResponse")
        .Member("serverTime", &T::ServerTime)
        .Member("playerId", &T::PlayerId)
        .Member("connectionBasedConfig", &T::ConnectionBasedConfig)
        .Member("restartRequested", &T::RestartRequested);
}

JsonInfo PingRequest::GetJsonInfo()
{
    // No members: the frame alone is the message.
    return Describe<PingRequest, ClientToServerMessage>("PingRequest");
}

JsonInfo PingResponse::GetJsonInfo()
{
    // As empty as the request, so nothing in it tells which ping it answers.
    return Describe<PingResponse, ServerToClientMessage>("PingResponse");
}

JsonInfo ErrorResponse::GetJsonInfo()
{
    using T = ErrorResponse;
    // The base named here must match the C++ base. It is InterServerToClientMessage, not the root,
    // because servers pass errors among themselves too.
    return Describe<T, InterServerToClientMessage>("ErrorResponse")
        .Member("code", &T::Code)
        .Member("requestFrame", &T::RequestFrame, Optional);
}

std::string ErrorResponse::ToString() const
{
    // Code is a std::string and joins directly; RequestFrame may be empty and needs ToText.
    return "ErrorResponse, Code: " + Code + ", RequestFrame: " + ToText(RequestFrame);
}

JsonInfo ConfigChangedNotification::GetJsonInfo()
{
    using T = ConfigChangedNotification;
    // "remainingNotifications" isn't Optional, so the last part carries it as well. A change sent
    // in three parts would count 2, 1, 0.
    return Describe<T, ServerToClientMessage>("ConfigChangedNotification")
        .Member("config", &T::Config)
        .Member("remainingNotifications", &T::RemainingNotifications);
}

std::string ConfigChangedNotification::ToString() const
{
    // RemainingNotifications isn't in this text, so parts of one change can't be told from
    // separate changes by it.
    return "ConfigChangedNotification, Config: " + Config.ToString();
}

JsonInfo PlayerBannedResponse::GetJsonInfo()
{
    using T = PlayerBannedResponse;
    // The player and the reason are the fixed part. An ExpiresAt left at its default of 0 means a
    // ban without end, so a sender of a temporary ban must set it.
    return Describe<T, ServerToClientMessage>("PlayerBannedResponse")
        .Member("playerId", &T::PlayerId)
        .Member("reasonKey", &T::ReasonKey)
        .Member("expiresAt", &T::ExpiresAt, Optional)
        .Member("serverTime", &T::ServerTime, Optional)
        .Member("allowContactSupport", &T::AllowContactSupport, Optional)
        .Member("allowReadMails", &T::AllowReadMails, Optional)
        .Member("incomingMails", &T::IncomingMails, Optional);
}

JsonInfo ForcedAppRestartNotification::GetJsonInfo()
{
    // With a single member, the class name is written out instead of using the alias T.
    return Describe<ForcedAppRestartNotification, ServerToClientMessage>("ForcedAppRestartNotification")
        .Member("time", &ForcedAppRestartNotification::Time);
}

JsonInfo EditServerTimeRequest::GetJsonInfo()
{
    using T = EditServerTimeRequest;
    // "persistent" is Optional and its member starts as false, so keeping the change has to be
    // asked for.
    return Describe<T, ClientToServerMessage>("EditServerTimeRequest")
        .Member("timeSeconds", &T::TimeSeconds)
        .Member("persistent", &T::Persistent, Optional);
}

} // namespace Networking
