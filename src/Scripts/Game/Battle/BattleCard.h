#pragma once

#include "Engine/Animation/Animator.h"
#include "Engine/Interface/CanvasGroup.h"
#include "Engine/Pointer/PointerHandlers.h"
#include "Game/Battle/Objects/Towers/RankStarsUI.h"
#include "Game/Cards/Card.h"
#include "GameLogic/Towers/TowerDefinition.h"

#include <optional>

namespace Client {

class TowerSlotObject;

/// A card of the hand, which the player drags onto the battlefield. It can't be dragged while it is face down.
class BattleCard final : public Card,
                         public Engine::BeginDragHandler,
                         public Engine::DragHandler,
                         public Engine::EndDragHandler {
    DESCRIBED_CLASS(BattleCard, Card);

public:
    struct Callbacks {
        std::function<void(BattleCard&)> OnBeginDrag;
        // With the position on the screen.
        std::function<void(Engine::Vector2, BattleCard&)> OnHover;
        /// Also when the drag was interrupted. Then OnDrop is not called.
        std::function<void(BattleCard&)> OnEndDrag;
        std::function<void(Engine::Vector2, const BattleCard&)> OnDrop;
        std::function<void(const GameLogic::CardDefinition&)> OnLongClick;
    };

    void Init(const GameLogic::CardDefinition& cardDefinition, bool isJoker, int jokerRank, const Callbacks& callbacks);
    /// Null for a spell.
    const Support::Ref<GameLogic::TowerDefinition>& TowerDefinition() const { return _towerDefinition; }

    void Flip();
    /// Turns the card as it leaves the hand.
    void Collect();
    bool IsFaceUp() const { return _isFaceUp; }
    /// Turns the card face down where it is.
    void ShowBack();
    /// A card that is being dragged goes back to the hand.
    void SetInteractable(bool canInteract) override;
    /// Ends a drag without playing the card.
    void PutBack();

    /// Says what dropping it on the slot would do.
    void ShowTooltip(const TowerSlotObject& slot);
    void HideTooltip();

    void OnBeginDrag(Engine::PointerEvent& event) override;
    void OnDrag(Engine::PointerEvent& event) override;
    void OnEndDrag(Engine::PointerEvent& event) override;

protected:
    void UpdateLayout(const GameLogic::ICardConfiguration& configuration) override;
    void OnFrame() override;
    void OnDisable() override;

private:
    std::string GetCardTooltipText(const TowerSlotObject& slot) const;
    float NormalizedDragThresholdAmount(Engine::Vector2 pointer) const;
    void ScreenPositionFadeAndResize(Engine::Vector2 pointer);
    void Lean(float seconds);
    void PlaceTooltip() const;

    /// The card's body, which fades while the tower is dragged over the field.
    Engine::Handle<Engine::CanvasGroup> _fadeableParts;
    Engine::Handle<Engine::SceneObject> _dragged;
    /// The part that lags behind the finger.
    Engine::Handle<Engine::SceneObject> _leans;
    Engine::Handle<Engine::SceneObject> _towerBack;
    Engine::Handle<Engine::SceneObject> _spellBack;
    Engine::Handle<Engine::SceneObject> _jokerBack;
    Engine::Handle<Engine::Animator> _cardAnimator;
    /// The parent of a dragged card, drawn above the hand.
    Engine::Handle<Engine::SceneObject> _onDragParent;
    /// The body fades from the lower to the upper edge of this zone.
    Engine::Handle<Engine::Rectangle> _fadeRect;
    Engine::Handle<Engine::SceneObject> _tooltip;
    Engine::Handle<QorCore::QorTextUI> _tooltipText;
    /// The tooltip's background when the card would replace another tower.
    Engine::Handle<Engine::SceneObject> _destroysTower;
    Engine::Handle<Engine::SceneObject> _jokerFrontElements;
    Engine::Handle<RankStarsUI> _rankStars;
    Engine::Vector2 _dragOffset {0, 55};

    Callbacks _callbacks;
    Support::Ref<GameLogic::TowerDefinition> _towerDefinition;
    bool _isJoker = false;
    bool _isFaceUp = false;
    bool _canInteract = false;
    /// The pointer that drags the card.
    std::optional<int> _finger;
    /// The parent in the hand, restored after a drag.
    Engine::Handle<Engine::SceneObject> _originalParent;
    Engine::Handle<const TowerSlotObject> _currentHoverSlot;
    /// Follows the finger with a short delay.
    Engine::Vector2 _trail;
    /// In degrees, and in degrees a second.
    float _lean = 0;
    float _leanSpeed = 0;
};

} // namespace Client
