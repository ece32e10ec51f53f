#include "GameLogic/Profile/ProfileOperations.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& UpdateProfileNameOperation::GetJsonInfo()
{
    static const JsonInfo info = Describe<UpdateProfileNameOperation, Operation>("UpdateProfileNameOperation")
                                     .Member("name", &UpdateProfileNameOperation::Name)
                                     .Member("languageCode", &UpdateProfileNameOperation::LanguageCode);
    return info;
}

const JsonInfo& UpdateProfileAvatarOperation::GetJsonInfo()
{
    static const JsonInfo info = Describe<UpdateProfileAvatarOperation, Operation>("UpdateProfileAvatarOperation")
                                     .Member("avatarId", &UpdateProfileAvatarOperation::AvatarId);
    return info;
}

const JsonInfo& BlockPlayerOperation::GetJsonInfo()
{
    static const JsonInfo info = Describe<BlockPlayerOperation, Operation>("BlockPlayerOperation")
                                     .Member("playerId", &BlockPlayerOperation::PlayerId);
    return info;
}

const JsonInfo& UnblockPlayerOperation::GetJsonInfo()
{
    static const JsonInfo info = Describe<UnblockPlayerOperation, Operation>("UnblockPlayerOperation")
                                     .Member("playerId", &UnblockPlayerOperation::PlayerId);
    return info;
}

} // namespace GameLogic
