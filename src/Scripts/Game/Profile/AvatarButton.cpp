/*
 * Shows the current player's avatar and name and passes presses of the edit button to a callback.
 * Init stores the callback and draws the profile once, and Refresh draws it again after a change.
 */
#include "AvatarButton.h"

#include "Configuration/ConfigurationManager.h"
#include "Configuration/ProfileClientConfiguration.h"
#include "Core/Progress/GameProgressManager.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Profile/ProfileState.h"

namespace Client {

DESCRIBE_CLASS(AvatarButton)
{
    describe.Field("name", &AvatarButton::_playerName)
        .Field("edit", &AvatarButton::_editButton)
        .Field("avatar", &AvatarButton::_avatar)
        .Inject("gameProgressManager", &AvatarButton::_gameProgressManager)
        .Inject("configurationManager", &AvatarButton::_configurationManager);
}

void AvatarButton::Init(std::function<void()> onClick)
{
    // Refresh uses both injected managers, so they must be in place before it runs.
    EnsureInjection();
    _editButton->OnClick = std::move(onClick);
    Refresh();
}

void AvatarButton::Refresh()
{
    const GameLogic::ProfileState& profile = *_gameProgressManager->CurrentProgress().ProfileState;
    _configurationManager->ProfileClientConfiguration().ShowPlayer(
        profile.AvatarId, profile.Name, *_avatar, *_playerName);
}

} // namespace Client
