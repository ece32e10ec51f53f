/*
 * Binds three integer settings to their JSON keys. The keys are part of the data format, so a
 * renamed one no longer matches existing data.
 */
#include "GameLogic/FacebookConfiguration.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

JsonInfo FacebookConfiguration::GetJsonInfo()
{
    return Describe<FacebookConfiguration>("FacebookConfiguration")
        .Member("connectGemReward", &FacebookConfiguration::ConnectGemReward)
        .Member("overlayButtonDuration", &FacebookConfiguration::OverlayButtonDuration)
        .Member("likeUsPopupMinXpLevel", &FacebookConfiguration::LikeUsPopupMinXpLevel);
}

} // namespace GameLogic
