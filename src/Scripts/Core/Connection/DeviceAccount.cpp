#include "Core/Connection/DeviceAccount.h"

#include "Engine/Core/World.h"
#include "Engine/Files/PreferenceStore.h"
#include "Engine/Files/SecretStore.h"
#include "Support/QorLog.h"
#include "Support/Text.h"

#include <sstream>

namespace Client {

using Engine::SecretStore;
using Engine::World;
using Support::QorLog;

static constexpr const char* DeviceIdKey = "DeviceId";
static constexpr const char* PublicIdKey = "DevicePublicId";
/// Earlier versions kept the token among the preferences, where everybody can read it.
static constexpr const char* AuthTokenKey = "AuthToken";

static Engine::PreferenceStore& Preferences()
{
    return World::Current().Part<Engine::PreferenceStore>();
}

/// Support finds the player by them even when the secret is damaged.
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
            // Older ones end here.
            std::getline(lines, _publicId);
            if (Preferences().GetString(DeviceIdKey) != _deviceId)
                StoreIds(_deviceId, _publicId);
            return;
        }
        _authToken = Networking::AuthenticationToken(Preferences().GetString(AuthTokenKey));
        _isSaved = _authToken.IsEmpty();
        // A backup brings the id to another device, but not its secret. The server would refuse it for ever.
        if (_authToken.IsEmpty())
            _deviceId.clear();
        SaveIfNeeded();
    } catch (...) {
        QorLog::Exception("The account's secret can't be read", std::current_exception());
    }
}

void DeviceAccount::Set(std::string deviceId, Networking::AuthenticationToken authToken, std::string publicId)
{
    _deviceId = std::move(deviceId);
    _authToken = std::move(authToken);
    _publicId = std::move(publicId);
    _isSaved = false;
    SaveIfNeeded();
}

void DeviceAccount::SaveIfNeeded()
{
    if (_isSaved)
        return;
    // The secret comes first and holds the ids, too: one is worth nothing without the other.
    try {
        World::Current().Part<SecretStore>().Write(_deviceId + "\n" + _authToken.Unwrap() + "\n" + _publicId);
    } catch (...) {
        QorLog::Exception("The account can't be stored yet", std::current_exception());
        return;
    }
    _isSaved = true;
    Preferences().DeleteKey(AuthTokenKey);
    StoreIds(_deviceId, _publicId);
}

} // namespace Client
