/*
 * Describes the JSON form of the profile operations, each with the values needed to apply it and
 * no results.
 */
#include "GameLogic/Profile/ProfileOperations.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

JsonInfo UpdateProfileNameOperation::GetJsonInfo()
{
    // Carries the name as it was entered; ProfileState::UpdateName cleans it up when applied.
    return Describe<UpdateProfileNameOperation, Operation>("UpdateProfileNameOperation")
        .Member("name", &UpdateProfileNameOperation::Name)
        .Member("languageCode", &UpdateProfileNameOperation::LanguageCode);
}

JsonInfo UpdateProfileAvatarOperation::GetJsonInfo()
{
    return Describe<UpdateProfileAvatarOperation, Operation>("UpdateProfileAvatarOperation")
        .Member("avatarId", &UpdateProfileAvatarOperation::AvatarId);
}

JsonInfo BlockPlayerOperation::GetJsonInfo()
{
    // Carries no time: ProfileState::BlockPlayer takes it from the progress.
    return Describe<BlockPlayerOperation, Operation>("BlockPlayerOperation")
        .Member("playerId", &BlockPlayerOperation::PlayerId);
}

JsonInfo UnblockPlayerOperation::GetJsonInfo()
{
    return Describe<UnblockPlayerOperation, Operation>("UnblockPlayerOperation")
        .Member("playerId", &UnblockPlayerOperation::PlayerId);
}

} // namespace GameLogic
