#pragma once

#include "GameLogic/Profile/PersonalData.h"

namespace Support {
class JsonInfo;
}

namespace Networking {

/// How a platform knows the player. It is known by its class name.
class SocialCredentials {
public:
    virtual ~SocialCredentials() = default;
    virtual std::string_view Typ() const = 0;

    GameLogic::SocialLoginId SocialId;
    GameLogic::PlayerName PlayerName;

    static const Support::JsonInfo& GetJsonInfo();
};

class GooglePlayCredentials final : public SocialCredentials {
public:
    std::string_view Typ() const override { return "GooglePlayCredentials"; }

    /// With which the server checks the sign-in.
    Support::StringPIIWrapper GoogleAuthCode;

    static const Support::JsonInfo& GetJsonInfo();
};

class GameCenterVerificationSignature {
public:
    std::string CertificateUrl;
    std::string Signature;
    std::string Salt;
    std::string Timestamp;
    std::string BundleId;

    static const Support::JsonInfo& GetJsonInfo();
};

class GameCenterCredentials final : public SocialCredentials {
public:
    std::string_view Typ() const override { return "GameCenterCredentials"; }

    GameCenterVerificationSignature Signature;
    /// Both or none.
    std::optional<GameLogic::SocialLoginId> TeamPlayerId;
    std::optional<GameCenterVerificationSignature> TeamPlayerIdSignature;

    static const Support::JsonInfo& GetJsonInfo();
};

} // namespace Networking
