#pragma once

#include "Networking/AuthenticationToken.h"
#include "QorCore/Time/RealTimer.h"

namespace Client {

/// The account that this device logs in with. It is saved at once: without it, the game of its player is lost.
class DeviceAccount {
public:
    /// Empty without an account.
    const std::string& DeviceId() const { return _deviceId; }
    const Networking::AuthenticationToken& AuthToken() const { return _authToken; }
    /// Shown to the player and known to support. It may be missing.
    const std::string& PublicId() const { return _publicId; }

    /// Reads the stored account. When its secret can't be read, the id is kept without the token.
    void Load();
    void Set(std::string deviceId, Networking::AuthenticationToken authToken, std::string publicId);
    /// In this run only.
    void Forget() { _deviceId.clear(); }
    /// Once so much time has passed since the last failure to save.
    void SaveAgainIfNeeded(int millisSinceFailure = 0);

private:
    void Save();

    std::string _deviceId;
    Networking::AuthenticationToken _authToken;
    std::string _publicId;
    /// Since the last failure to save. Not active once it is saved.
    QorCore::RealTimer _failure;
};

} // namespace Client
