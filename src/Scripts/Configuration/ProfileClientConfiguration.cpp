/*
 * Finds the picture for an avatar id, turns a player's name into a label key, and puts both on the
 * screen together in ShowPlayer.
 */
#include "Configuration/ProfileClientConfiguration.h"

#include "CommonUI/Styles/IconsConfiguration.h"
#include "Engine/Data/Describe.h"
#include "Engine/Interface/Image.h"
#include "Engine/Text/Markup.h"
#include "GameLogic/Profile/PersonalData.h"
#include "QorCore/Language/Language.h"
#include "QorCore/UI/QorTextUI.h"
#include "Support/GLH.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(ProfileClientConfiguration)
{
    describe.Field("avatars", &ProfileClientConfiguration::_avatars);
}

Engine::Sprite* ProfileClientConfiguration::GetAvatar(const AvatarConfigId& avatar) const
{
    // An id without an entry and an entry with an empty handle both end at the missing-graphics
    // icon.
    if (const auto image = GLH::Lookup(avatar.ToString(), _avatars))
        return image.Get();
    return IconsConfiguration::GetMissingGraphicsIcon("No icon for avatar " + avatar.ToString());
}

QorCore::TextKey ProfileClientConfiguration::GetShownName(const PlayerName& name)
{
    // Players' names can contain markup characters, so PlainText must treat the text before it
    // becomes a key.
    return QorCore::Language::Literal(Engine::PlainText(name.Unwrap()));
}

void ProfileClientConfiguration::ShowPlayer(
    const AvatarConfigId& avatar, const PlayerName& name, Engine::Image& face, QorCore::QorTextUI& label) const
{
    face.SetSprite(GetAvatar(avatar));
    label.SetKey(GetShownName(name));
}

} // namespace Client
