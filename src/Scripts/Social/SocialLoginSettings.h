#pragma once

#include "Engine/Core/Asset.h"
#include "Support/List.h"

namespace Client {

/// An account of the player on his platform.
struct PlatformCredentials {
    DESCRIBED_RECORD(PlatformCredentials);

    /// Empty for nobody.
    std::string Id;
    std::string Name;
    std::string CommaSeparatedFriendIds;
};

/// With whom developers try the sign-in, from "Configuration/SocialLoginSettings".
class SocialLoginSettings final : public Engine::DataAsset {
    DESCRIBED_CLASS(SocialLoginSettings, Engine::DataAsset);

public:
    PlatformCredentials ActivePlatformCredentials;
    /// To choose from.
    Support::List<PlatformCredentials> AllPlatformCredentials;
};

} // namespace Client
