/*
 * Fills one cell of the avatar grid from its configuration: picture, highlight and click handler.
 */
#include "AvatarEntry.h"

#include "Configuration/ProfileClientConfiguration.h"
#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(AvatarEntry)
{
    describe.Field("avatar", &AvatarEntry::_avatar).Field("highlight", &AvatarEntry::_highlight).Requires<QorButton>();
}

void AvatarEntry::SetConfiguration(const Support::Ref<AvatarGridItemConfiguration>& config)
{
    _avatar->SetSprite(config->ProfileClientConfiguration->GetAvatar(config->AvatarId));
    SetHighlighted(config->IsHighlighted);
    // Replaces the handler of the last configuration, so a reused cell reports only the avatar it
    // shows now.
    Object().Require<QorButton>().OnClick = [config] { config->OnClick(config->AvatarId); };
}

} // namespace Client
