#pragma once

#include "Support/Enum.h"

namespace Client {

/// What a card in a list can be used for.
DEFINE_ENUM(CardStatus, Ok, OkRecommended, Error, SelectedToFuse, SelectedToDeck, NotAllowedBecauseInDeck,
    NotAllowedBecauseAnotherCopyInDeck, InDeck, NotEnoughCardsInCollection, HighRarityLastCopy);

/// Whether a tap does something; otherwise the card explains why not.
bool CanInteract(CardStatus status);

} // namespace Client
