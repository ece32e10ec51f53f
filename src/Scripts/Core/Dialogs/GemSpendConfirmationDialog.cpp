/*
 * Asks the player before gems are spent, showing a message, the balance and the price. Configure
 * has to run before PrepareButtons, because it stores the amount and the action that the confirm
 * button receives. Nothing here takes the gems or compares the price with the balance; that is
 * left to the action.
 */
#include "Core/Dialogs/GemSpendConfirmationDialog.h"

#include "CommonUI/Buttons/GenericButton.h"
#include "CommonUI/Texts/Language.h"
#include "Core/Progress/GameProgressManager.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/GameProgress.h"

namespace Client {

using GameLogic::CurrencyType;
using QorCore::TextKey;

DESCRIBE_CLASS(GemSpendConfirmationDialog)
{
    describe.Field("message", &GemSpendConfirmationDialog::_message)
        .Field("balance", &GemSpendConfirmationDialog::_currentAmount)
        .Field("confirm", &GemSpendConfirmationDialog::_confirmButton)
        .Inject("gameProgressManager", &GemSpendConfirmationDialog::_gameProgressManager);
}

void GemSpendConfirmationDialog::Configure(
    int amountToSpend, std::function<void()> onConfirmSpend, const TextKey& customMessage)
{
    _amountToSpend = amountToSpend;
    _onConfirmSpend = std::move(onConfirmSpend);
    // A key without an id stands for the usual message.
    _message->SetKey(customMessage.Id.empty() ? "dialog.gem_spend_confirmation.message" : customMessage);
}

void GemSpendConfirmationDialog::PrepareDialog()
{
    // The balance is read once, so the text doesn't follow changes while the dialog is open.
    const int gems = _gameProgressManager->CurrentProgress().Gems();
    _currentAmount->SetFormattedKey(
        "dialog.gem_spend_confirmation.you_have", {Language::GetFriendlyCurrencyAmount(CurrencyType::Gems, gems)});
}

void GemSpendConfirmationDialog::PrepareButtons()
{
    // The price itself is the button's label.
    _confirmButton->Configure({Language::GetFriendlyCurrencyAmount(CurrencyType::Gems, _amountToSpend), _onConfirmSpend,
        GenericButtonStyle::Green});
}

} // namespace Client
