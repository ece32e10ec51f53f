#pragma once

#include "Engine/Animation/Animator.h"
#include "Game/Cards/Card.h"

namespace Client {

/// A card that lies face down until the player reveals it. Its back shows the rarity.
class CardInCardReceiving final : public Engine::Component {
    DESCRIBED_CLASS(CardInCardReceiving, Engine::Component);

public:
    /// The entry animation is a trigger of the card's animator.
    void Init(const Support::Ref<const GameLogic::CardInstance>& card, GameLogic::RarityType rarity,
        GameLogic::DamageType damageType, int entryAnimation, std::function<void()> onReveal,
        std::function<void()> showInformation);
    /// Hides the holder.
    void Clear();
    void RevealCard(bool isNew);

    const Support::Ref<const GameLogic::CardInstance>& Shown() const { return _cardInstance; }
    bool IsRevealed() const { return _isRevealed; }
    GameLogic::RarityType Rarity() const { return _rarity; }
    QorButton& RevealCardButton() const { return *_revealButton; }

protected:
    void OnEnable() override;

private:
    Engine::Handle<Card> _card;
    Engine::Handle<QorButton> _revealButton;
    Engine::Handle<Engine::SceneObject> _newCardTag;
    Engine::Handle<Engine::Animator> _cardAnimator;
    Engine::Handle<Engine::Animator> _hoverAnimator;
    Engine::Handle<Engine::SceneObject> _rarityStars;
    /// The first one stands for Common.
    Support::List<Engine::Handle<Engine::SceneObject>> _rarityGlows;
    Support::List<Engine::Handle<Engine::Image>> _damageTypeGlows;

    Support::Ref<const GameLogic::CardInstance> _cardInstance;
    GameLogic::RarityType _rarity {};
    int _entryAnimation = 0;
    bool _isRevealed = false;
};

} // namespace Client
