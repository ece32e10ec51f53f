#pragma once

#include "GameLogic/Profile/PersonalData.h"

namespace Support {
class JsonInfo;
}

namespace Networking {

using namespace Support;
using namespace GameLogic;

/// How a platform knows the player. It is known by its class name.
class SocialCredentials {
public:
    virtual ~SocialCredentials() = default;
    virtual std::string_view Typ() const = 0;

    SocialLoginId SocialId;
    GameLogic::PlayerName PlayerName;

    static const JsonInfo& GetJsonInfo();
};

class GooglePlayCredentials final : public SocialCredentials {
public:
    std::string_view Typ() const override { return "GooglePlayCredentials"; }

    /// With which the server checks the sign-in.
    StringPIIWrapper GoogleAuthCode;

    static const JsonInfo& GetJsonInfo();
};

class GameCenterVerificationSignature {
public:
    std::string CertificateUrl;
    std::string Signature;
    std::string Salt;
    std::string Timestamp;
    std::string BundleId;

    static const JsonInfo& GetJsonInfo();
};

class GameCenterCredentials final : public SocialCredentials {
public:
    std::string_view Typ() const override { return "GameCenterCredentials"; }

    GameCenterVerificationSignature Signature;
    /// Both or none.
    std::optional<SocialLoginId> TeamPlayerId;
    std::optional<GameCenterVerificationSignature> TeamPlayerIdSignature;

    static const JsonInfo& GetJsonInfo();
};

} // namespace Networking
