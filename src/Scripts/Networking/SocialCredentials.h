#pragma once

#include "GameLogic/Profile/PersonalData.h"

namespace Support {
class JsonInfo;
}

namespace Networking {

/// The player's account on a platform. On the wire the class name tells which platform.
class SocialCredentials {
public:
    virtual ~SocialCredentials() = default;
    virtual std::string_view Typ() const = 0;

    GameLogic::SocialLoginId SocialId;
    GameLogic::PlayerName PlayerName;

    static Support::JsonInfo GetJsonInfo();
};

class GooglePlayCredentials final : public SocialCredentials {
public:
    std::string_view Typ() const override { return "GooglePlayCredentials"; }

    /// The server checks the sign-in with it.
    Support::StringPIIWrapper GoogleAuthCode;

    static Support::JsonInfo GetJsonInfo();
};

class GameCenterVerificationSignature {
public:
    std::string CertificateUrl;
    std::string Signature;
    std::string Salt;
    std::string Timestamp;
    std::string BundleId;

    static Support::JsonInfo GetJsonInfo();
};

class GameCenterCredentials final : public SocialCredentials {
public:
    std::string_view Typ() const override { return "GameCenterCredentials"; }

    GameCenterVerificationSignature Signature;
    /// Both or none.
    std::optional<GameLogic::SocialLoginId> TeamPlayerId;
    std::optional<GameCenterVerificationSignature> TeamPlayerIdSignature;

    static Support::JsonInfo GetJsonInfo();
};

} // namespace Networking
