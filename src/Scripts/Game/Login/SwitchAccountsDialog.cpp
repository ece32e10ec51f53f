/*
 * Shows the account on this device beside the one from the cloud and lets the player pick which to
 * go on with. ConfigureDialog fills both panels and gives each choice its callback; the dialog
 * itself switches nothing.
 */
#include "SwitchAccountsDialog.h"

#include "AccountInfo.h"
#include "Core/Progress/GameProgressManager.h"
#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(SwitchAccountsDialog)
{
    // These names are independent of the members' names: "chooseCurrent" is the button that
    // replaces the cloud account.
    describe.Field("current", &SwitchAccountsDialog::_currentAccountInfo)
        .Field("cloud", &SwitchAccountsDialog::_cloudAccountInfo)
        .Field("cancel", &SwitchAccountsDialog::_cancelButton)
        .Field("chooseCloud", &SwitchAccountsDialog::_chooseCloudButton)
        .Field("chooseCurrent", &SwitchAccountsDialog::_replaceCloudWithCurrentButton)
        .Inject("gameProgressManager", &SwitchAccountsDialog::_gameProgressManager);
}

void SwitchAccountsDialog::ConfigureDialog(const Networking::AccountOverview& otherAccount,
    std::function<void()> onCloudConfirmed, std::function<void()> onCurrentConfirmed)
{
    EnsureInjection();
    _currentAccountInfo->SetInfo(_gameProgressManager->CurrentProgress());
    _cloudAccountInfo->SetInfo(otherAccount);
    // The choices are disabled before the callback runs, so that no second one can be made
    // meanwhile. Nothing of the dialog is used after choose().
    _chooseCloudButton->SetOnClick([this, choose = std::move(onCloudConfirmed)] {
        SetChoicesInteractable(false);
        choose();
    });
    _replaceCloudWithCurrentButton->SetOnClick(std::move(onCurrentConfirmed));
}

void SwitchAccountsDialog::PrepareButtons()
{
    _cancelButton->SetOnClick(ResumeParentActivity);
}

// Leaves the cancel button alone, so the way back stays open while the choices are disabled.
void SwitchAccountsDialog::SetChoicesInteractable(bool isInteractable) const
{
    _chooseCloudButton->SetIsInteractable(isInteractable);
    _replaceCloudWithCurrentButton->SetIsInteractable(isInteractable);
}

} // namespace Client
