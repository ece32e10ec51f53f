#include "TestDecks.h"

#include "Support/Json/JsonInfo.h"

namespace Client {

using Support::Describe;
using Support::Optional;

const Support::JsonInfo& TestDeckConfiguration::GetJsonInfo()
{
    static const Support::JsonInfo info = Describe<TestDeckConfiguration>("TestDeckConfiguration")
                                              .Member("id", &TestDeckConfiguration::Id)
                                              .Member("cards", &TestDeckConfiguration::Cards)
                                              .Member("groupIds", &TestDeckConfiguration::GroupIds, Optional);
    return info;
}

const Support::JsonInfo& TestDecks::GetJsonInfo()
{
    static const Support::JsonInfo info
        = Describe<TestDecks>("TestDecks").Member("decks", &TestDecks::Decks, Support::MappedBy("id"));
    return info;
}

} // namespace Client
