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

/// A card of the hand, which the player drags onto the battlefield. Face down it can't be taken.
class BattleCard final : public Card,
                         public Engine::BeginDragHandler,
                         public Engine::DragHandler,
                         public Engine::EndDragHandler {
    DESCRIBED_CLASS(BattleCard, Card);

public:
    struct Callbacks {
        std::function<void(BattleCard&)> OnBeginDrag;
        // With the place on the screen.
        std::function<void(Engine::Vector2, BattleCard&)> OnHover;
        /// Also when the player didn't let go of it himself, and then it is not dropped.
        std::function<void(BattleCard&)> OnEndDrag;
        std::function<void(Engine::Vector2, const BattleCard&)> OnDrop;
        std::function<void(const GameLogic::CardDefinition&)> OnLongClick;
    };

    void Init(const GameLogic::CardDefinition& cardDefinition, bool isJoker, int jokerRank, const Callbacks& callbacks);
    /// None for a spell.
    const Support::Ref<GameLogic::TowerDefinition>& TowerDefinition() const { return _towerDefinition; }

    void Flip();
    /// On its way out of the hand.
    void Collect();
    bool IsFaceUp() const { return _isFaceUp; }
    /// Stands still where it is, face down.
    void ShowBack();
    /// A card that can't be taken can't be held either.
    void SetInteractable(bool canInteract) override;
    /// Into the hand, without playing it.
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
    /// What of it lags behind the finger.
    Engine::Handle<Engine::SceneObject> _leans;
    Engine::Handle<Engine::SceneObject> _towerBack;
    Engine::Handle<Engine::SceneObject> _spellBack;
    Engine::Handle<Engine::SceneObject> _jokerBack;
    Engine::Handle<Engine::Animator> _cardAnimator;
    /// Draws above the hand.
    Engine::Handle<Engine::SceneObject> _onDragParent;
    /// The zone of the hand: above it the body is gone.
    Engine::Handle<Engine::Rectangle> _fadeRect;
    Engine::Handle<Engine::SceneObject> _tooltip;
    Engine::Handle<QorCore::QorTextUI> _tooltipText;
    /// Of the tooltip, in the colour of what can't be undone.
    Engine::Handle<Engine::SceneObject> _destroysTower;
    Engine::Handle<Engine::SceneObject> _jokerFrontElements;
    Engine::Handle<RankStarsUI> _rankStars;
    Engine::Vector2 _dragOffset {0, 55};

    Callbacks _callbacks;
    Support::Ref<GameLogic::TowerDefinition> _towerDefinition;
    bool _isJoker = false;
    bool _isFaceUp = false;
    bool _canInteract = false;
    /// Which one drags it, as the input counts them.
    std::optional<int> _finger;
    /// Its place in the hand, in whose middle it rests.
    Engine::Handle<Engine::SceneObject> _originalParent;
    Engine::Handle<const TowerSlotObject> _currentHoverSlot;
    /// Where the finger was a moment ago.
    Engine::Vector2 _trail;
    /// In degrees, and how fast it changes.
    float _lean = 0;
    float _leanSpeed = 0;
};

} // namespace Client
