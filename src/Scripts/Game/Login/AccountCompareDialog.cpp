/*
 * Puts two accounts side by side, the one to lose and the one to keep, and runs the caller's
 * action on confirmation. ConfigureDialog fills in everything that depends on the case, while
 * PrepareButtons only wires the way back.
 */
#include "AccountCompareDialog.h"

#include "AccountInfo.h"
#include "Core/Progress/GameProgressManager.h"
#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(AccountCompareDialog)
{
    describe.Field("title", &AccountCompareDialog::_titleText)
        .Field("info", &AccountCompareDialog::_infoText)
        .Field("toRemove", &AccountCompareDialog::_accountToRemoveInfo)
        .Field("toKeep", &AccountCompareDialog::_accountToKeepInfo)
        .Field("cancel", &AccountCompareDialog::_cancelButton)
        .Field("confirm", &AccountCompareDialog::_confirmButton)
        .Inject("gameProgressManager", &AccountCompareDialog::_gameProgressManager);
}

void AccountCompareDialog::ConfigureDialog(const Networking::AccountOverview& otherAccount, bool removeCurrent,
    std::function<void()> onConfirmed, const QorCore::TextKey& title, const QorCore::TextKey& info)
{
    // CurrentProgress is read through an injected manager below, so the injection has to be done
    // by then.
    EnsureInjection();
    _titleText->SetKey(title);
    _infoText->SetKey(info);
    (removeCurrent ? _accountToRemoveInfo : _accountToKeepInfo)->SetInfo(_gameProgressManager->CurrentProgress());
    (removeCurrent ? _accountToKeepInfo : _accountToRemoveInfo)->SetInfo(otherAccount);
    // Both buttons are disabled first, so a second tap can't start the action again; ResumeDialog
    // enables them. onConfirmed must not be empty, for calling an empty std::function throws.
    _confirmButton->SetOnClick([this, confirm = std::move(onConfirmed)] {
        SetButtonsInteractable(false);
        // The action may close this dialog.
        confirm();
    });
}

void AccountCompareDialog::PrepareButtons()
{
    // Cancelling goes back without telling the caller: onConfirmed is simply never called.
    _cancelButton->SetOnClick(ResumeParentActivity);
}

void AccountCompareDialog::SetButtonsInteractable(bool isInteractable) const
{
    _cancelButton->SetIsInteractable(isInteractable);
    _confirmButton->SetIsInteractable(isInteractable);
}

} // namespace Client
