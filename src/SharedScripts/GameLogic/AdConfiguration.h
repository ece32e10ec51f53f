#pragma once

#include "GameLogic/Ids.h"

namespace GameLogic {

/// Whether each platform shows ads.
class AdConfiguration {
public:
    bool AndroidAdsEnabled = false;
    bool IosAdsEnabled = false;

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
