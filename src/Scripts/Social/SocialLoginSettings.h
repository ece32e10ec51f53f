#pragma once

#include "Engine/Core/Asset.h"
#include "Support/List.h"
#include "Support/Text.h"

namespace Client {

/// An account on the platform.
struct PlatformCredentials {
    DESCRIBED_RECORD(PlatformCredentials);

    /// Empty for no account.
    std::string Id;
    std::string Name;
    std::string CommaSeparatedFriendIds;

    std::vector<std::string> GetFriendList() const { return Support::Split(CommaSeparatedFriendIds, ','); }
    std::string ToString() const { return Id + "/" + Name + "/" + CommaSeparatedFriendIds; }
};

/// Accounts with which developers test the sign-in, from "Configuration/SocialLoginSettings".
class SocialLoginSettings final : public Engine::DataAsset {
    DESCRIBED_CLASS(SocialLoginSettings, Engine::DataAsset);

public:
    PlatformCredentials ActivePlatformCredentials;
    /// To choose from.
    Support::List<PlatformCredentials> AllPlatformCredentials;
};

} // namespace Client
