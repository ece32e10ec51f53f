#pragma once

#include "GameLogic/Cards/CardInstance.h"
#include "Support/Fix.h"
#include "Support/List.h"

namespace Client {

/// What one roll can give.
class CardRollOdds {
public:
    struct Entry {
        GameLogic::CardDefinition Card;
        Support::Fix Probability;
    };

    explicit CardRollOdds(int numberOfCards) : NumberOfCards(numberOfCards) { }

    int NumberOfCards = 0;
    /// The same card may stand here more than once.
    Support::List<Entry> Probabilities;
};

} // namespace Client
