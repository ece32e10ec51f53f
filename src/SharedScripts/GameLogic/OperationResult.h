#pragma once

#include "Support/Enum.h"

namespace GameLogic {

/// The result of the rules' checks.
DEFINE_ENUM(OperationResult, Ok, NotSupported, Disabled, NotEnoughGems, NotEnoughItems, CannotReturnAllResources,
    NotEnoughEnergy, OutOfTime, OverPurchaseLimit, NotEnoughGold, NotEnoughFuseCoins, NotEnoughCurrency,
    ItemUnavailable, SoldOut, AlreadyOwned, EnergyFull, BattleVictory, BattleDefeat, DeckIsEmpty, DeckSizeExceeded,
    DuplicateCardInDeck, WrongCardType, MissingCardsInTheDeck, UnsupportedBattleType, InvalidNumberOfCardsSelected,
    DeckCardSelected, CardNotOwnedSelected, NoPossibleFuseResultsForSelectedCards, LastCopyOfCardSelected,
    NotEnoughCardsInCollection, QuestUnavailable, QuestLevelNotUnlocked, MaximumLevelReached, CardNotExist,
    MonsterDeckNotFull, NoOpponent, AlliancesNotUnlocked, HordeUnavailable);

} // namespace GameLogic
