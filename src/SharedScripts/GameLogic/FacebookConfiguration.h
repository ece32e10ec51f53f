#pragma once

#include "GameLogic/Ids.h"

namespace GameLogic {

/// Settings of the sign-in with the social network.
class FacebookConfiguration {
public:
    int ConnectGemReward = 0;
    int OverlayButtonDuration = 0;
    int LikeUsPopupMinXpLevel = 0;

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
