#pragma once

#include "Support/Ref.h"

namespace Networking {

class SocialCredentials;
enum class SwitchAccountAction;

} // namespace Networking

namespace Client {

/// Whoever ties the game's account to the one that the player has on his platform.
class ISocialLoginListener {
public:
    using Credentials = Support::Ref<Networking::SocialCredentials>;

    virtual ~ISocialLoginListener() = default;

    /// The player has signed in.
    virtual void SetCredentials(const Credentials& credentials) = 0;
    /// He has not, or not any more.
    virtual void Reset() = 0;
    /// The same, and he has to know.
    virtual void Fail() = 0;
    /// With credentials that prove themselves.
    virtual void SendSocialLoginRequest(const Credentials& credentials, Networking::SwitchAccountAction action) = 0;
};

/// The platform's side of it.
class IPlatformLoginHelper {
public:
    using Credentials = ISocialLoginListener::Credentials;

    virtual ~IPlatformLoginHelper() = default;

    /// Before everything else.
    virtual void Initialize(ISocialLoginListener& listener) = 0;
    /// A silent one that fails tries again, and then the player may be asked.
    virtual void TrySignIn(bool silent) = 0;
    /// Lets the listener send the request, once the credentials prove themselves.
    virtual void SendSocialLoginRequestWithAuthCodeIfNeeded(
        const Credentials& credentials, Networking::SwitchAccountAction action, bool forceNewAuthCode)
        = 0;
};

} // namespace Client
