#include "GameLogic/AdConfiguration.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& AdConfiguration::GetJsonInfo()
{
    static const JsonInfo info = Describe<AdConfiguration>("AdConfiguration")
                                     .Member("androidAdsEnabled", &AdConfiguration::AndroidAdsEnabled, Optional)
                                     .Member("iosAdsEnabled", &AdConfiguration::IosAdsEnabled, Optional);
    return info;
}

} // namespace GameLogic
