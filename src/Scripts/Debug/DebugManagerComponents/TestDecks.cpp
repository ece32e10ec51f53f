/*
 * Maps the test decks to JSON, where a deck may lack its groupIds.
 */
#include "TestDecks.h"

#include "Support/Json/JsonInfo.h"

namespace Client {

using Support::Describe;
using Support::Optional;

Support::JsonInfo TestDeckConfiguration::GetJsonInfo()
{
    return Describe<TestDeckConfiguration>("TestDeckConfiguration")
        .Member("id", &TestDeckConfiguration::Id)
        .Member("cards", &TestDeckConfiguration::Cards)
        .Member("groupIds", &TestDeckConfiguration::GroupIds, Optional);
}

Support::JsonInfo TestDecks::GetJsonInfo()
{
    // This key is the name that the deck's own description gives to Id, so both must change
    // together.
    return Describe<TestDecks>("TestDecks").Member("decks", &TestDecks::Decks, Support::MappedBy("id"));
}

} // namespace Client
