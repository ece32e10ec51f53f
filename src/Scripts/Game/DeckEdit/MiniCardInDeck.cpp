#include "MiniCardInDeck.h"

#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(MiniCardInDeck)
{
    describe.Field("card", &MiniCardInDeck::_miniCard)
        .Field("animator", &MiniCardInDeck::_animator)
        .Field("arrives", &MiniCardInDeck::_addToDeckAnimation)
        .Field("leaves", &MiniCardInDeck::_removeFromDeckAnimation);
}

void MiniCardInDeck::PlayRemoveFromDeck()
{
    _miniCard->SetInteractable(false);
    PlayAnimation(_removeFromDeckAnimation);
}

void MiniCardInDeck::PlayAnimation(const std::string& name)
{
    _animator->SetEnabled(true);
    _animator->Play(name);
}

} // namespace Client
