#include "MiniCard.h"

#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(MiniCard) { }

void MiniCard::Init(const CardDefinition& cardDefinition, std::function<void()> onClick,
    std::function<void()> onLongClick, std::optional<CardInstanceId>, const Look& look)
{
    Card::Init(cardDefinition, std::move(onClick), std::move(onLongClick), look.IsGreatPick, look.HideRarity);
}

} // namespace Client
