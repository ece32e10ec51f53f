#include "Core/Connection/DeviceAccount.h"

#include "Engine/Core/World.h"
#include "Engine/Files/PreferenceStore.h"
#include "Engine/Files/SecretStore.h"
#include "Support/QorLog.h"

#include <sstream>

namespace Client {

using Engine::SecretStore;
using Engine::World;
using Support::QorLog;

static constexpr const char* DeviceIdKey = "DeviceId";
static constexpr const char* PublicIdKey = "DevicePublicId";
/// Earlier versions kept the token in the preferences, which are not encrypted.
static constexpr const char* AuthTokenKey = "AuthToken";

static Engine::PreferenceStore& Preferences()
{
    return World::Current().Part<Engine::PreferenceStore>();
}

/// Support can find the player by them even when the secret is damaged.
static void StoreIds(const std::string& deviceId, const std::string& publicId)
{
    Preferences().SetString(DeviceIdKey, deviceId);
    Preferences().SetString(PublicIdKey, publicId);
    Preferences().Save();
}

void DeviceAccount::Load()
{
    _deviceId = Preferences().GetString(DeviceIdKey);
    _publicId = Preferences().GetString(PublicIdKey);
    try {
        if (const auto secret = World::Current().Part<SecretStore>().Read()) {
            std::istringstream lines(*secret);
            std::string token;
            std::getline(std::getline(lines, _deviceId), token);
            _authToken = Networking::AuthenticationToken(token);
            // Older secrets end here.
            std::getline(lines, _publicId);
            if (Preferences().GetString(DeviceIdKey) != _deviceId)
                StoreIds(_deviceId, _publicId);
            return;
        }
        _authToken = Networking::AuthenticationToken(Preferences().GetString(AuthTokenKey));
        if (!_authToken.IsEmpty())
            return Save();
        // A backup restores the id on another device, but not the secret. The server would always refuse it.
        _deviceId.clear();
    } catch (...) {
        QorLog::Exception("The account's secret can't be read", std::current_exception());
    }
}

void DeviceAccount::Set(std::string deviceId, Networking::AuthenticationToken authToken, std::string publicId)
{
    _deviceId = std::move(deviceId);
    _authToken = std::move(authToken);
    _publicId = std::move(publicId);
    Save();
}

void DeviceAccount::SaveAgainIfNeeded(int millisSinceFailure)
{
    if (_failure.Active() && _failure.ElapsedMillis() >= millisSinceFailure)
        Save();
}

void DeviceAccount::Save()
{
    // First, and with the ids in it, since they are useless without the secret.
    try {
        World::Current().Part<SecretStore>().Write(_deviceId + "\n" + _authToken.Unwrap() + "\n" + _publicId);
    } catch (...) {
        if (!_failure.Active())
            QorLog::Exception("The account can't be saved", std::current_exception());
        _failure = QorCore::RealTimer::Start();
        return;
    }
    _failure.Deactivate();
    Preferences().DeleteKey(AuthTokenKey);
    StoreIds(_deviceId, _publicId);
}

} // namespace Client
