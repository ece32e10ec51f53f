#include "Conductor.h"

#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Host/Host.h"
#include "GameProgressManager.h"
#include "Networking/GameTime.h"
#include "QorCore/Components/ComponentExtension.h"
#include "ServerConnector.h"
#include "Support/QorLog.h"
#include "Support/Text.h"
#include "UserSettings.h"

#include <algorithm>

namespace Client {

using Networking::GameTime;
using Support::QorLog;

DESCRIBE_CLASS(Conductor)
{
    describe.Inject("gameProgressManager", &Conductor::_gameProgressManager)
        .Inject("serverConnector", &Conductor::_serverConnector);
}

Engine::Handle<Conductor> Conductor::_instance;

void Conductor::PostAwake()
{
    _instance = *this;
    _gameProgressManager->OnProgressSet.Subscribe([](const auto&, Networking::UpdateProgressReason reason) {
        using enum Networking::UpdateProgressReason;
        // The player saw what is not so. He begins anew with what the server says.
        if (reason != NotChanged && reason != FastForward)
            ErrorOccurred("update." + Support::ToLowerAscii(Support::ToText(reason)));
    });
}

// ---- Restarts ------------------------------------------------------------------------------------------------------

void Conductor::DoRestartApp(bool isNewSession)
{
    if (isNewSession && HasBan()) {
        // The server has to be asked again, and lets nobody in over the same connection.
        ForgetBan();
        _serverConnector->CloseMainConnection();
    }
    _gameProgressManager->RollbackIfRequired();
    _serverConnector->ReconnectIfNeeded(isNewSession);
    _gameProgressManager->TriggerFullRefresh();
}

void Conductor::RestartAppWithinSession()
{
    if (_instance)
        _instance->DoRestartApp(false);
}

void Conductor::SwitchAccount()
{
    QorLog::Info("Account switched, reconnecting");
    _gameProgressManager->Confuse();
    _serverConnector->CloseMainConnection();
    QorCore::ExecuteDelayedAction(*this, [this] { DoRestartApp(true); });
}

void Conductor::ErrorOccurred(const std::string& errorCode)
{
    if (!_instance) {
        QorLog::Warn("Error occurred before app is fully loaded. ErrorCode: " + errorCode);
        return;
    }
    if (HasBan())
        return;
    const auto isOneOf = [&](std::initializer_list<std::string_view> codes) {
        return std::find(codes.begin(), codes.end(), errorCode) != codes.end();
    };
    const std::string message = "Restarting. ErrorCode: " + errorCode;
    if (isOneOf({"network", "server.idle", "network.offline"}))
        QorLog::Info(message);
    else
        QorLog::Warn(message);
    // Somebody else has changed the player's state, or a rule has failed in the middle of it.
    if (isOneOf({"server.concurrent_modification", "server.admin_modification", "server.concurrent_login",
            "client.error", "server.protocol_error"}))
        _instance->_gameProgressManager->Confuse();
    _instance->DoRestartApp(false);
}

// ---- Bans ----------------------------------------------------------------------------------------------------------

void Conductor::PlayerBanned(const Networking::PlayerBannedResponse& response)
{
    if (_instance)
        _instance->_playerBannedResponse = Support::New<Networking::PlayerBannedResponse>(response);
}

bool Conductor::HasBan()
{
    return _instance && _instance->_playerBannedResponse;
}

void Conductor::ForgetBan()
{
    if (_instance)
        _instance->_playerBannedResponse = nullptr;
}

bool Conductor::IsPlayerBanned()
{
    if (!HasBan())
        return false;
    const Networking::PlayerBannedResponse& ban = *_instance->_playerBannedResponse;
    return ban.ExpiresAt == 0 || ban.ServerTime < ban.ExpiresAt;
}

// ---- The end -------------------------------------------------------------------------------------------------------

void Conductor::ForceQuitOnNextSafePause(const std::string& reason, bool ignoreRateLimit)
{
    constexpr int64_t SafeQuitRateLimitDelay = 3 * 24 * 60 * 60;
    const int64_t allowedAfter = UserSettings::Settings().LastSafeQuitTime + SafeQuitRateLimitDelay;
    if (!_instance || (!ignoreRateLimit && GameTime::ServerTimeSeconds() <= allowedAfter))
        return;
    QorLog::Info(Support::Format("ForceQuitOnNextSafePause called because: {0} ignoreRateLimit: {1}",
        {reason, ignoreRateLimit ? "True" : "False"}));
    _instance->_quitOnNextSafePause = true;
}

void Conductor::OnPause(bool isPaused)
{
    if (!isPaused || !IsInitialized())
        return;
    _gameProgressManager->PersistState();
    if (_quitOnNextSafePause) {
        QorLog::Info("Application forced quit!");
        UserSettings::Settings().LastSafeQuitTime = GameTime::ServerTimeSeconds();
        QuitApplication("Application forced to quit");
    }
    UserSettings::Save();
}

void Conductor::QuitApplication(const std::string& reason)
{
    QorLog::Info("Application quit called because: " + reason);
    if (_instance)
        _instance->CleanupBeforeQuit();
    Engine::World::Current().Part<Engine::Host>().Exit(0);
}

void Conductor::CleanupBeforeQuit()
{
    if (_quitting)
        return;
    QorLog::Info("Cleaning up before quit");
    _quitting = true;
    _serverConnector->Shutdown();
    _gameProgressManager->PersistState();
    UserSettings::Save();
}

bool Conductor::Quitting()
{
    return _instance && _instance->_quitting;
}

} // namespace Client
