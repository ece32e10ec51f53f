/*
 * Ranks cards by a chain of keys, where the first difference decides: status in some cases, then
 * sorting number, rarity, damage type, level and id. One table gives each status both its rank and
 * whether a tap works, so the two are maintained together.
 */
#include "CardSorter.h"

#include "Support/Exception.h"

#include <compare>

namespace Client {

using namespace GameLogic;

namespace {

struct StatusRules {
    int SortPriority;
    bool CanInteract;
};

const StatusRules& RulesOf(CardStatus status)
{
    // In the order of the values.
    static constexpr StatusRules rules[] = {{2, true}, {0, true}, {100, false}, {2, true}, {2, true}, {1, false},
        {2, false}, {1, true}, {2, false}, {2, false}};
    // A negative value becomes huge in the cast and is caught here too.
    if (size_t(status) >= std::size(rules))
        throw Support::GameLogicException("Unhandled card status " + Support::ToText(status));
    return rules[size_t(status)];
}

// Gives 1 when a is greater, -1 when b is greater and 0 otherwise.
template <typename T> int Compare(const T& a, const T& b)
{
    return int(b < a) - int(a < b);
}

} // namespace

bool CanInteract(CardStatus status)
{
    return RulesOf(status).CanInteract;
}

int CardSorter::CompareCards(const CardSortingInfo& card1, const CardSortingInfo& card2, CardSortingMode mode)
{
    const auto isShownFirst = [](const CardSortingInfo& card) {
        return card.CardStatus == CardStatus::OkRecommended || card.CardStatus == CardStatus::InDeck;
    };
    const int byStatus = Compare(RulesOf(card1.CardStatus).SortPriority, RulesOf(card2.CardStatus).SortPriority);
    // Status counts here only if one card is recommended or in the deck. InDeck (1) precedes Ok
    // (2) at once, but NotAllowedBecauseInDeck (1) against Ok (2) goes on to the keys below.
    if (byStatus != 0 && (isShownFirst(card1) || isShownFirst(card2)))
        return byStatus;

    // With BestFirst, levels 5 and 3 compare as 1, which times -1 puts level 5 first.
    const int best = mode == CardSortingMode::WorstFirst ? 1 : -1;
    if (const int byNumber = Compare(card1.SortingNumber, card2.SortingNumber))
        return byNumber * best;
    if (const int byRarity = Compare(card1.Rarity, card2.Rarity))
        return byRarity * best;
    if (const int byDamageType = Compare(card1.DamageType, card2.DamageType))
        return byDamageType;
    if (const int byLevel = Compare(card1.Level, card2.Level))
        return byLevel * best;
    const int byId = Compare(card1.CardConfigId.ToString(), card2.CardConfigId.ToString());
    return byId != 0 ? byId : byStatus;
}

int CardSorter::CompareCardDefinitions(
    const CardDefinition& card1, const CardDefinition& card2, const LogicConfiguration& logicConfiguration)
{
    // The status stays Ok for both, so it has no influence.
    const auto infoOf = [&](const CardDefinition& card) -> CardSortingInfo {
        return {card.ConfigId, card.GetRarity(logicConfiguration), card.GetDamageType(logicConfiguration), card.Level};
    };
    return CompareCards(infoOf(card1), infoOf(card2), CardSortingMode::BestFirst);
}

} // namespace Client
