#include "GameLogic/FacebookConfiguration.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& FacebookConfiguration::GetJsonInfo()
{
    static const JsonInfo info = Describe<FacebookConfiguration>("FacebookConfiguration")
                                     .Member("connectGemReward", &FacebookConfiguration::ConnectGemReward)
                                     .Member("overlayButtonDuration", &FacebookConfiguration::OverlayButtonDuration)
                                     .Member("likeUsPopupMinXpLevel", &FacebookConfiguration::LikeUsPopupMinXpLevel);
    return info;
}

} // namespace GameLogic
