#include "Card.h"

#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(Card) { }

void Card::Init(const CardDefinition& cardDefinition, std::function<void()>, std::function<void()>, bool, bool)
{
    _cardDefinition = cardDefinition;
}

void Card::Init(const CardInstance& cardInstance, std::function<void()> onClick, std::function<void()> onLongClick,
    bool isGreatPick, bool hideRarity)
{
    _cardInstanceId = cardInstance.Id;
    Init(cardInstance.Definition, std::move(onClick), std::move(onLongClick), isGreatPick, hideRarity);
}

} // namespace Client
