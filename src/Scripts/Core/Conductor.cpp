#include "Conductor.h"

#include "Engine/Data/Describe.h"
#include "Support/QorLog.h"

namespace Client {

DESCRIBE_CLASS(Conductor) { }

Engine::Handle<Conductor> Conductor::_instance;

void Conductor::PostAwake()
{
    _instance = *this;
}

void Conductor::DoRestartApp(bool, std::function<void(ReconnectActivity&)>) { }

void Conductor::SwitchAccount() { }

void Conductor::RestartAppWithinSession()
{
    if (_instance)
        _instance->DoRestartApp(false);
}

void Conductor::ErrorOccurred(const std::string& errorCode)
{
    Support::QorLog::Warn("Error occurred before app is fully loaded. ErrorCode: " + errorCode);
}

void Conductor::PlayerBanned(const Networking::PlayerBannedResponse&) { }

bool Conductor::IsPlayerBanned()
{
    return false;
}

void Conductor::ForceQuitOnNextSafePause(const std::string&, bool) { }

void Conductor::QuitApplication(const std::string&) { }

bool Conductor::Quitting()
{
    return false;
}

} // namespace Client
