/*
 * Fills the deck panel with the tower cards when the dialog is prepared and opens the information
 * dialog of a card that is clicked.
 */
#include "Game/Battle/BattleDeckInfoDialog.h"

#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Game/BattleInformation/DeckInfoPanel.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(BattleDeckInfoDialog)
{
    describe.Field("deck", &BattleDeckInfoDialog::_deckInfoPanel)
        .Inject("activityManager", &BattleDeckInfoDialog::_activityManager);
}

void BattleDeckInfoDialog::PrepareDialog()
{
    // The click handler captures the activity manager's handle and not the dialog. It ignores the
    // second argument.
    _deckInfoPanel->Initialize(CardType::Tower,
        {.OnCardClick = [screens = _activityManager](const CardInstance& card,
                            bool) { screens->ShowCardInformationDialog(card.Definition, card.Id); },
            .HideRarity = true,
            .HideLevelUpIndicator = true});
}

} // namespace Client
