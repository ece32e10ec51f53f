#pragma once

#include "Support/Ref.h"

namespace Networking {

class SocialCredentials;
enum class SwitchAccountAction;

} // namespace Networking

namespace Client {

/// Links the game's account to the player's account on the platform.
class ISocialLoginListener {
public:
    using Credentials = Support::Ref<Networking::SocialCredentials>;

    virtual ~ISocialLoginListener() = default;

    /// The player has signed in.
    virtual void SetCredentials(const Credentials& credentials) = 0;
    /// The player has not signed in, or has signed out.
    virtual void Reset() = 0;
    /// The sign-in has failed, and the player has to be told.
    virtual void Fail() = 0;
    /// The credentials must contain their proof.
    virtual void SendSocialLoginRequest(const Credentials& credentials, Networking::SwitchAccountAction action) = 0;
};

/// The platform's side of the sign-in.
class IPlatformLoginHelper {
public:
    using Credentials = ISocialLoginListener::Credentials;

    virtual ~IPlatformLoginHelper() = default;

    /// Must be called first.
    virtual void Initialize(ISocialLoginListener& listener) = 0;
    /// A silent attempt that fails is repeated, and then the platform may ask the player.
    virtual void TrySignIn(bool silent) = 0;
    /// Gets a proof for the credentials if needed, then lets the listener send the request.
    virtual void SendSocialLoginRequestWithAuthCodeIfNeeded(
        const Credentials& credentials, Networking::SwitchAccountAction action, bool forceNewAuthCode)
        = 0;
};

} // namespace Client
