/*
 * Describes how the profile settings and their avatars are read from JSON.
 */
#include "GameLogic/Profile/ProfileConfiguration.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

JsonInfo AvatarConfiguration::GetJsonInfo()
{
    return Describe<AvatarConfiguration>("AvatarConfiguration").Member("id", &AvatarConfiguration::Id);
}

JsonInfo ProfileConfiguration::GetJsonInfo()
{
    using Self = ProfileConfiguration;
    // Avatars are keyed by the "id" member of each entry, so ids must be unique. The two name
    // lengths may be missing; a newly created configuration has 0 for them.
    return Describe<Self>("ProfileConfiguration")
        .Member("renameCosts", &Self::RenameCosts)
        .Member("skipTutorial", &Self::SkipTutorial)
        .Member("sendFeedbackButton", &Self::SendFeedbackButton)
        .Member("minPlayerNameLength", &Self::MinPlayerNameLength, Optional)
        .Member("maxPlayerNameLength", &Self::MaxPlayerNameLength, Optional)
        .Member("avatars", &Self::Avatars, MappedBy("id"))
        .Member("maxBlockedPlayers", &Self::MaxBlockedPlayers)
        .Member("unblockPlayerCooldown", &Self::UnblockPlayerCooldown);
}

} // namespace GameLogic
