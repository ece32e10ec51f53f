/*
 * Declares a dialog that asks the player to confirm spending an amount. Configure hands over the
 * amount, the callback and a message, while the two Prepare overrides are the hooks for setting up
 * the dialog and its buttons.
 */
#pragma once

#include "Core/Dialogs/AbstractDialog.h"
#include "QorCore/UI/QorTextUI.h"

namespace Client {

// The name alone is enough here, since the class only holds a handle to it.
class GameProgressManager;

class GemSpendConfirmationDialog final : public AbstractDialog {
    DESCRIBED_CLASS(GemSpendConfirmationDialog, AbstractDialog);

public:
    /// onConfirmSpend has to close the dialog. An empty message stands for the default one.
    void Configure(int amountToSpend, std::function<void()> onConfirmSpend, const QorCore::TextKey& customMessage);

    std::string TrackingId() const override { return "GemSpendConfirmation"; }
    void PrepareDialog() override;
    void PrepareButtons() override;

private:
    Engine::Handle<QorCore::QorTextUI> _message;
    Engine::Handle<QorCore::QorTextUI> _currentAmount;
    Engine::Handle<GenericButton> _confirmButton;
    Engine::Handle<GameProgressManager> _gameProgressManager;

    int _amountToSpend = 0;
    std::function<void()> _onConfirmSpend;
};

} // namespace Client
