#include "Configuration/ProfileClientConfiguration.h"

#include "CommonUI/IconsConfiguration.h"
#include "Engine/Data/Describe.h"
#include "Support/GLH.h"

namespace Client {

DESCRIBE_CLASS(ProfileClientConfiguration)
{
    describe.Field("avatars", &ProfileClientConfiguration::_avatars);
}

Engine::Sprite* ProfileClientConfiguration::GetAvatar(const AvatarConfigId& avatar) const
{
    if (const auto image = GLH::Lookup(avatar.ToString(), _avatars))
        return image.Get();
    return IconsConfiguration::GetMissingGraphicsIcon("No icon for avatar " + avatar.ToString());
}

} // namespace Client
