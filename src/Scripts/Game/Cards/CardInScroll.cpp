/*
 * Fills one grid cell from its configuration: the card itself, the dimming and explanation for a
 * card that can't be used, and two optional badges. SetConfiguration runs again on the same cell
 * when a status changes, so it sets each part both ways instead of assuming a fresh cell.
 */
#include "CardInScroll.h"

#include "Engine/Data/Describe.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(CardInScroll)
{
    describe.Field("card", &CardInScroll::_card)
        .Field("dimmers", &CardInScroll::_notAllowedDimmers)
        .Field("notAllowed", &CardInScroll::_notAllowedButton)
        .Field("newCard", &CardInScroll::_newCardBadge)
        .Field("levelUp", &CardInScroll::_levelUpBadge);
}

void CardInScroll::SetConfiguration(const Ref<CardInScrollGridEntryConfiguration>& config)
{
    using enum HighlightType;
    // The card's actions take no arguments, so this wraps each one together with the instance it
    // belongs to. The wrapper is never empty, hence the check inside: a missing action makes the
    // tap do nothing.
    const auto tellingTheCard = [&](const auto& action) {
        return [card = config->CardInstance, action] {
            if (action)
                action(*card);
        };
    };
    _card->Init(*config->CardInstance, tellingTheCard(config->OnClick), tellingTheCard(config->OnLongClick),
        config->IsGreatPick);
    const bool canInteract = CanInteract(config->CardStatus);
    _card->SetInteractable(canInteract);
    _card->SetGlow(config->CardStatus == CardStatus::SelectedToFuse);
    // NotAllowedBecauseInDeck gets no tag; such a card is dimmed instead.
    _card->ShowInDeckTag(config->CardStatus == CardStatus::SelectedToDeck || config->CardStatus == CardStatus::InDeck);
    for (const auto& dimmer : _notAllowedDimmers)
        dimmer->SetActive(!canInteract);
    if (_notAllowedButton) {
        // Enabled exactly when the card is not interactable, so a tap gets either the card's
        // action or the explanation.
        _notAllowedButton->SetEnabled(!canInteract);
        _notAllowedButton->OnClick = [config, button = _notAllowedButton] {
            // The status is read at the time of the tap, from the configuration the button shares,
            // so a later change to it is respected.
            config->ShowNotAllowedInformationBox(config->CardStatus, *Engine::Rectangle::Of(button->Object()));
        };
    }

    const std::string entity = config->CardInstance->Id.ToString();
    if (_newCardBadge)
        _newCardBadge->Configure(entity, {_card->IsTower() ? NewTower : NewMonster});
    if (!_levelUpBadge)
        return;
    if (config->ShowLevelUpIndicator)
        _levelUpBadge->Configure(entity, {LevelUpAvailable});
    else
        _levelUpBadge->Disable();
}

} // namespace Client
