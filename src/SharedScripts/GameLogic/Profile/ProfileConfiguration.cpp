#include "GameLogic/Profile/ProfileConfiguration.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& AvatarConfiguration::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<AvatarConfiguration>("AvatarConfiguration").Member("id", &AvatarConfiguration::Id);
    return info;
}

const JsonInfo& ProfileConfiguration::GetJsonInfo()
{
    using Self = ProfileConfiguration;
    static const JsonInfo info = Describe<Self>("ProfileConfiguration")
                                     .Member("renameCosts", &Self::RenameCosts)
                                     .Member("skipTutorial", &Self::SkipTutorial)
                                     .Member("sendFeedbackButton", &Self::SendFeedbackButton)
                                     .Member("minPlayerNameLength", &Self::MinPlayerNameLength, Optional)
                                     .Member("maxPlayerNameLength", &Self::MaxPlayerNameLength, Optional)
                                     .Member("avatars", &Self::Avatars, MappedBy("id"))
                                     .Member("maxBlockedPlayers", &Self::MaxBlockedPlayers)
                                     .Member("unblockPlayerCooldown", &Self::UnblockPlayerCooldown);
    return info;
}

} // namespace GameLogic
