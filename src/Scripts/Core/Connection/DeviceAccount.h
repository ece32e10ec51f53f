#pragma once

#include "Networking/AuthenticationToken.h"

namespace Client {

/// The account that this device logs in with. It reaches the disk at once, for whoever loses it has lost his game.
class DeviceAccount {
public:
    /// Empty without an account.
    const std::string& DeviceId() const { return _deviceId; }
    const Networking::AuthenticationToken& AuthToken() const { return _authToken; }
    /// By which the player and support know the account. It may be missing.
    const std::string& PublicId() const { return _publicId; }

    /// Reads the account that the last run left. One whose secret can't be read now is kept, without its token.
    void Load();
    void Set(std::string deviceId, Networking::AuthenticationToken authToken, std::string publicId);
    /// In this run only.
    void Forget() { _deviceId.clear(); }
    /// Tries again when the disk didn't take it.
    void SaveIfNeeded();

private:
    std::string _deviceId;
    Networking::AuthenticationToken _authToken;
    std::string _publicId;
    bool _isSaved = true;
};

} // namespace Client
