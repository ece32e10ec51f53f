#pragma once

#include "CommonUI/Buttons/GenericButton.h"
#include "Core/Dialogs/AbstractDialog.h"

namespace Networking {

class AccountOverview;

} // namespace Networking

namespace Client {

class AccountInfo;
class GameProgressManager;

/// Asks for confirmation before one of two accounts is lost.
class AccountCompareDialog final : public AbstractDialog {
    DESCRIBED_CLASS(AccountCompareDialog, AbstractDialog);

public:
    /// removeCurrent tells whether the account on this device is lost, or the other one.
    void ConfigureDialog(const Networking::AccountOverview& otherAccount, bool removeCurrent,
        std::function<void()> onConfirmed, const QorCore::TextKey& title, const QorCore::TextKey& info);

    std::string TrackingId() const override { return "AccountCompareDialog"; }
    void PrepareButtons() override;
    void ResumeDialog() override { SetButtonsInteractable(true); }

private:
    void SetButtonsInteractable(bool isInteractable) const;

    Engine::Handle<QorCore::QorTextUI> _titleText;
    Engine::Handle<QorCore::QorTextUI> _infoText;
    Engine::Handle<AccountInfo> _accountToRemoveInfo;
    Engine::Handle<AccountInfo> _accountToKeepInfo;
    Engine::Handle<GenericButton> _cancelButton;
    Engine::Handle<GenericButton> _confirmButton;
    Engine::Handle<GameProgressManager> _gameProgressManager;
};

} // namespace Client
