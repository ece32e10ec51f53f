/*
 * Holds decks for test battles under string keys, together with the descriptions that tie both
 * classes to their JSON form.
 */
#pragma once

#include "GameLogic/Cards/CardInstance.h"
#include "Support/IndexedDictionary.h"

namespace Client {

/// A deck to try battles with.
class TestDeckConfiguration {
public:
    std::string Id;
    Support::List<GameLogic::CardDefinition> Cards;
    std::optional<std::string> GroupIds;

    static Support::JsonInfo GetJsonInfo();
};

class TestDecks {
public:
    Support::IndexedDictionary<std::string, TestDeckConfiguration> Decks;

    static Support::JsonInfo GetJsonInfo();
};

} // namespace Client
