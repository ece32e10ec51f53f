/*
 * Declares the dialog for choosing between two accounts. The caller passes the other account and
 * one callback for each choice, and cancelling calls neither.
 */
#pragma once

#include "CommonUI/Buttons/GenericButton.h"
#include "Core/Dialogs/AbstractDialog.h"

namespace Networking {

class AccountOverview;

} // namespace Networking

namespace Client {

class AccountInfo;
class GameProgressManager;

/// Lets the player choose between the account on this device and another one that belongs to their sign-in.
class SwitchAccountsDialog final : public AbstractDialog {
    DESCRIBED_CLASS(SwitchAccountsDialog, AbstractDialog);

public:
    // Replaces the panels' contents and both callbacks, so it can be called again for another
    // account.
    void ConfigureDialog(const Networking::AccountOverview& otherAccount, std::function<void()> onCloudConfirmed,
        std::function<void()> onCurrentConfirmed);

    std::string TrackingId() const override { return "SwitchAccountsDialog"; }
    void PrepareButtons() override;
    // Choosing the cloud account disables the choices, so they are enabled again here when the
    // player comes back to the dialog.
    void ResumeDialog() override { SetChoicesInteractable(true); }

private:
    void SetChoicesInteractable(bool isInteractable) const;

    Engine::Handle<AccountInfo> _currentAccountInfo;
    Engine::Handle<AccountInfo> _cloudAccountInfo;
    Engine::Handle<GenericButton> _cancelButton;
    Engine::Handle<GenericButton> _chooseCloudButton;
    Engine::Handle<GenericButton> _replaceCloudWithCurrentButton;
    Engine::Handle<GameProgressManager> _gameProgressManager;
};

} // namespace Client
