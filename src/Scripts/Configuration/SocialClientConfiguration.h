#pragma once

#include "Engine/Core/Asset.h"

namespace Client {

/// The addresses of the game's pages elsewhere, from "Configuration/SocialConfig".
class SocialClientConfiguration final : public Engine::DataAsset {
    DESCRIBED_CLASS(SocialClientConfiguration, Engine::DataAsset);

public:
    std::string FacebookLink;
    std::string TwitterLink;
    std::string YoutubeLink;
    std::string RedditLink;
    std::string ForumLink;
};

} // namespace Client
