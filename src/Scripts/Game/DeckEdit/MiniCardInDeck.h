#pragma once

#include "Engine/Animation/Animator.h"
#include "Game/Cards/MiniCard.h"

namespace Client {

/// A card in its place in the deck, where it lands and from where it leaves.
class MiniCardInDeck final : public Engine::Component {
    DESCRIBED_CLASS(MiniCardInDeck, Engine::Component);

public:
    Client::Card& Card() const { return *_miniCard; }

    void PlayAddToDeck() { PlayAnimation(_addToDeckAnimation); }
    /// It ignores taps from now on.
    void PlayRemoveFromDeck();

private:
    void PlayAnimation(const std::string& name);

    Engine::Handle<MiniCard> _miniCard;
    Engine::Handle<Engine::Animator> _animator;
    std::string _addToDeckAnimation = "CollectionCardAddToDeck";
    std::string _removeFromDeckAnimation = "CollectionCardRemoveFromDeck";
};

} // namespace Client
