#include "DeviceAccount.h"

#include "Engine/Core/World.h"
#include "Engine/Files/PreferenceStore.h"
#include "Engine/Files/SecretStore.h"
#include "Support/QorLog.h"
#include "Support/Text.h"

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

void DeviceAccount::Load()
{
    _deviceId = Preferences().GetString(DeviceIdKey);
    _publicId = Preferences().GetString(PublicIdKey);
    try {
        const std::string secret = World::Current().Part<SecretStore>().Read().value_or("");
        if (const size_t end = secret.find('\n'); end != std::string::npos) {
            _deviceId = secret.substr(0, end);
            _authToken = Networking::AuthenticationToken(secret.substr(end + 1));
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
    // The secret comes first and holds the id, too: one is worth nothing without the other.
    try {
        World::Current().Part<SecretStore>().Write(_deviceId + "\n" + _authToken.Unwrap());
    } catch (...) {
        QorLog::Exception("The account can't be stored yet", std::current_exception());
        return;
    }
    _isSaved = true;
    Preferences().SetString(DeviceIdKey, _deviceId);
    Preferences().SetString(PublicIdKey, _publicId);
    Preferences().DeleteKey(AuthTokenKey);
    Preferences().Save();
}

} // namespace Client
