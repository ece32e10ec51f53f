/*
 * Lets the player pick an avatar and enter a name, each confirmed by its own button. PrepareDialog
 * loads the current profile into the widgets and builds the avatar grid, and OnFrame drives that
 * grid and the state of the name button. An avatar is saved at once, but a name runs from
 * OnClickConfirmName through the server's check to OnNameValidationFinished, then perhaps a gem
 * confirmation, and ends in ApplyNameChange. The flag _isCheckAwaited holds back a second check
 * while one is pending.
 */
#include "EditProfileDialog.h"

#include "CommonUI/Buttons/GenericButton.h"
#include "CommonUI/Texts/Language.h"
#include "CommonUI/Texts/QorInputField.h"
#include "Configuration/ConfigurationManager.h"
#include "Configuration/ProfileClientConfiguration.h"
#include "Core/Connection/ServerConnector.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Game/Alliance/AllianceManager.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Profile/ProfileConfiguration.h"
#include "GameLogic/Profile/ProfileState.h"
#include "QorCore/Components/ActionExtension.h"
#include "Support/LanguageHelper.h"

namespace Client {

using namespace GameLogic;
using Engine::WhileAlive;
using Networking::CheckPlayerNameResponse;
using QorCore::TextKey;

DESCRIBE_CLASS(EditProfileDialog)
{
    describe.Field("avatar", &EditProfileDialog::_avatar)
        .Field("name", &EditProfileDialog::_nameInput)
        .Field("confirmAvatar", &EditProfileDialog::_confirmAvatarButton)
        .Field("confirmName", &EditProfileDialog::_confirmNameButton)
        .Field("avatars", &EditProfileDialog::_scrollView)
        .Field("entry", &EditProfileDialog::_avatarTemplate)
        .Field("spinner", &EditProfileDialog::_loadingIndicator)
        .Field("freeRenames", &EditProfileDialog::_freeRenames)
        .Inject("gameProgressManager", &EditProfileDialog::_gameProgressManager)
        .Inject("configurationManager", &EditProfileDialog::_configurationManager)
        .Inject("serverConnector", &EditProfileDialog::_serverConnector)
        .Inject("activityManager", &EditProfileDialog::_activityManager)
        .Inject("allianceManager", &EditProfileDialog::_allianceManager);
}

// Fetched through the manager on every call, so each comparison uses the profile as it is now.
const ProfileState& EditProfileDialog::ProfileState() const
{
    return *_gameProgressManager->CurrentProgress().ProfileState;
}

void EditProfileDialog::PrepareDialog()
{
    _loadingIndicator->SetActive(false);
    _nameInput->SetCharacterLimit(_configurationManager->LogicConfiguration()->Profile->MaxPlayerNameLength);
    _nameInput->SetText(ProfileState().Name.Unwrap());
    // A first name replaces the one that everybody begins with.
    _nameInput->ClearTextOnStartEdit = ProfileState().RenameCounter == 0;
    _confirmNameButton->SetOnClick([this] { OnClickConfirmName(); });
    _confirmNameButton->SetIsInteractable(false);
    _confirmAvatarButton->SetOnClick([this] { OnClickConfirmAvatar(); });
    // Must precede PrepareAvatars, which highlights the entry that equals it, and RefreshAvatar,
    // which shows it.
    _selectedAvatar = ProfileState().AvatarId;
    PrepareAvatars();
    RefreshAvatar();
    RefreshRenameCost();
}

void EditProfileDialog::OnFrame()
{
    if (!_avatarGrid)
        return;
    _avatarGrid->OnFrame();
    // The field fires no event for a text that it has cut.
    if (CanConfirmName() != _confirmNameButton->IsInteractable())
        _confirmNameButton->SetIsInteractable(CanConfirmName());
}

// ---- The face ------------------------------------------------------------------------------------------------------

void EditProfileDialog::PrepareAvatars()
{
    AvatarGrid::Pairs avatars;
    for (const AvatarConfigId& avatar : _configurationManager->LogicConfiguration()->Profile->Avatars.Keys()) {
        const auto entry = New<AvatarGridItemConfiguration>();
        entry->CellTemplate = _avatarTemplate;
        entry->ProfileClientConfiguration = _configurationManager->ProfileClientConfiguration();
        entry->AvatarId = avatar;
        entry->OnClick = [this](const AvatarConfigId& id) { OnAvatarClicked(id); };
        entry->IsHighlighted = avatar == _selectedAvatar;
        avatars.Add({avatar, entry});
    }
    _avatarGrid = std::make_unique<AvatarGrid>(
        avatars, *_scrollView, true, nullptr, GridPadding {32, 32, 32, 64}, GridSpacing {32, 32});
}

// The old highlight goes off before the new one goes on, so pressing the selected avatar again
// leaves it lit. Nothing is saved before the confirm button is pressed.
void EditProfileDialog::OnAvatarClicked(const AvatarConfigId& avatar)
{
    Highlight(_selectedAvatar, false);
    Highlight(avatar, true);
    _selectedAvatar = avatar;
    RefreshAvatar();
}

void EditProfileDialog::Highlight(const AvatarConfigId& avatar, bool isHighlighted) const
{
    const AvatarGrid::GridScrollEntry* const entry = _avatarGrid->GetEntry(avatar);
    if (!entry)
        return;
    // The configuration remembers the state for a cell that is filled later. A cell that exists
    // now must be changed as well.
    entry->Configuration->IsHighlighted = isHighlighted;
    if (const AvatarEntry* const shown = entry->Component())
        shown->SetHighlighted(isHighlighted);
}

void EditProfileDialog::RefreshAvatar() const
{
    _avatar->SetSprite(_configurationManager->ProfileClientConfiguration().GetAvatar(_selectedAvatar));
    _confirmAvatarButton->SetIsInteractable(_selectedAvatar != ProfileState().AvatarId);
}

void EditProfileDialog::OnClickConfirmAvatar() const
{
    if (_selectedAvatar == ProfileState().AvatarId)
        return;
    _gameProgressManager->UpdateProfileAvatar(_selectedAvatar);
    _activityManager->ShowLightweightNotification("profile.dialog_edit_profile.avatar_change_successful");
    // Compares with the profile again, which turns the button off once the update is in it.
    RefreshAvatar();
    QorCore::Fire(_onProfileEdited);
}

// ---- The name ------------------------------------------------------------------------------------------------------

static bool IsCheckNameResponseSuccessful(const CheckPlayerNameResponse& response)
{
    // A missing error and an empty one mean the same, and an answer without a name counts as a
    // failure even if it has no error.
    return response.Error.value_or("").empty() && !response.Name.IsEmpty();
}

// The comparison with the current name, the request and the check of the answer all use this form,
// so a change that the clean-up removes doesn't count as a new name.
PlayerName EditProfileDialog::CleanedProfileNameInput() const
{
    return PlayerName(LanguageHelper::CleanUpInput(_nameInput->Text(), true));
}

bool EditProfileDialog::CanConfirmName() const
{
    return !_isCheckAwaited && CleanedProfileNameInput() != ProfileState().Name;
}

void EditProfileDialog::RefreshRenameCost() const
{
    const List<Bag>& costs = _configurationManager->LogicConfiguration()->Profile->RenameCosts;
    // The empty bags before the first price stand for the free renames. With two of them the index
    // is 2: after one rename 2 - 1 = 1 is left, and after three the result is -1, which hides the
    // label. If no bag has a price, the length of the list is used.
    const auto firstPrice = std::find_if(costs.begin(), costs.end(), [](const Bag& cost) { return !cost.IsEmpty(); });
    const int freeRenames = int(firstPrice - costs.begin()) - ProfileState().RenameCounter;
    _freeRenames->Object().SetActive(freeRenames > 0);
    _freeRenames->SetFormattedKey("profile.dialog_edit_profile.freerename", {freeRenames});

    const Bag& cost = ProfileState().RenameCost();
    _confirmNameButton->SetKey(TextKey::Combine("profile.dialog_edit_profile.button_confirm_name",
        cost.IsEmpty() ? Language::Literal("") : Language::GetFriendlyPrice(cost)));
}

void EditProfileDialog::OnClickConfirmName()
{
    const PlayerName name = CleanedProfileNameInput();
    if (!CanConfirmName())
        return;
    const bool isKnown = _lastResponse && _lastResponse->Name == name;
    // The last answer already refused this name, so no new request goes out.
    if (isKnown && !IsCheckNameResponseSuccessful(*_lastResponse))
        return;
    // Set before either path below, because EndCheck turns an answer away when no check is
    // awaited. That holds for the stored answer too.
    _isCheckAwaited = true;
    _nameInput->SetEditingEnabled(false);
    _loadingIndicator->SetActive(true);
    // A name that was accepted, but not paid for, needs no second check.
    if (isKnown)
        return OnNameValidationFinished(CheckPlayerNameResponse(*_lastResponse));
    // Both callbacks are tied to the life of the dialog, as the reply may come after it is gone.
    _serverConnector->CheckPlayerName(name.Unwrap(),
        WhileAlive(this, [this](const CheckPlayerNameResponse& response) { OnNameValidationFinished(response); }),
        WhileAlive(this, [this](const std::string& error) {
            if (EndCheck())
                HandleNameValidationError(error);
        }));
}

bool EditProfileDialog::EndCheck()
{
    // Reads and clears the flag in one step, so only the first caller for a check unlocks the
    // field and hides the spinner.
    if (!std::exchange(_isCheckAwaited, false))
        return false;
    _loadingIndicator->SetActive(false);
    _nameInput->SetEditingEnabled(true);
    return true;
}

void EditProfileDialog::OnNameValidationFinished(const CheckPlayerNameResponse& response)
{
    // EndCheck stands first, so the field and spinner are restored even when the answer is for
    // another name. Such an answer is then dropped.
    if (!EndCheck() || response.Name != CleanedProfileNameInput())
        return;
    // Refusals are stored as well, so that OnClickConfirmName can stop them early. It passes a
    // copy of the stored answer, because this line overwrites the original.
    _lastResponse = response;
    if (!IsCheckNameResponseSuccessful(response))
        return HandleNameValidationError(response.Error.value_or(""));
    // The accepted name stays in _lastResponse, so a later press with enough gems goes on without
    // a new request.
    if (!ProfileState().CanRename())
        return _activityManager->ShowNotEnoughGemsDialog();
    const int gems = ProfileState().RenameCost().TotalGemAmount();
    if (gems <= 0)
        return ApplyNameChange(response.Name);
    // The name is copied, since the response is only a reference and may be gone when the player
    // confirms.
    _activityManager->ShowGemSpendConfirmationDialog(gems, WhileAlive(this, [this, name = response.Name] {
        ApplyNameChange(name);
        _activityManager->ResumeParentActivity();
    }));
}

// Takes errors from the server's answer and from a failed request alike. The two length errors
// name the limit from the configuration, and for the rest AllianceManager picks the notice.
void EditProfileDialog::HandleNameValidationError(const std::string& error) const
{
    const ProfileConfiguration& rules = *_configurationManager->LogicConfiguration()->Profile;
    if (error == CheckPlayerNameResponse::ErrorTooShort) {
        _activityManager->ShowLightweightNotification(
            TextKey::Format("profile.error.name_too_short", {rules.MinPlayerNameLength}));
    } else if (error == CheckPlayerNameResponse::ErrorTooLong) {
        _activityManager->ShowLightweightNotification(
            TextKey::Format("profile.error.name_too_long", {rules.MaxPlayerNameLength}));
    } else {
        _activityManager->ShowLightweightNotification(AllianceManager::NoticeOf(error, "profile.error.invalid_name"));
    }
}

void EditProfileDialog::ApplyNameChange(const PlayerName& name) const
{
    constexpr int BelowOthers = -50;
    _gameProgressManager->UpdateProfileName(name.Unwrap());
    _allianceManager->MarkAllianceMembersAsDirty();
    // Without the characters that were removed.
    _nameInput->SetText(name.Unwrap());
    _activityManager->ShowLightweightNotification(
        "profile.dialog_edit_profile.name_change_successful", BelowOthers, true);
    // Comes after the update, because the label and price are worked out from the profile's rename
    // counter and cost.
    RefreshRenameCost();
    QorCore::Fire(_onProfileEdited);
}

} // namespace Client
