/*
 * Maps the two ad switches to JSON; both keys may be missing, and the fields start as false.
 */
#include "GameLogic/AdConfiguration.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

JsonInfo AdConfiguration::GetJsonInfo()
{
    return Describe<AdConfiguration>("AdConfiguration")
        .Member("androidAdsEnabled", &AdConfiguration::AndroidAdsEnabled, Optional)
        .Member("iosAdsEnabled", &AdConfiguration::IosAdsEnabled, Optional);
}

} // namespace GameLogic
