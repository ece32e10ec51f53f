#pragma once

#include "Engine/Interface/Rectangle.h"
#include "GameLogic/Cards/CardInstance.h"
#include "QorCore/Tasks/Task.h"

#include <optional>

namespace Client {

class BattleActivity;
class BattleCard;
class BattleController;
class EnergyBar;

/// The player's hand of cards. They are dealt face down and turned over when the energy is full. When one was played,
/// or all were discarded, the next hand is dealt.
class BattleHand final : public Engine::Component {
    DESCRIBED_CLASS(BattleHand, Engine::Component);

public:
    /// Hides everything before a battle.
    void Prepare();
    void Init(BattleActivity& activity, BattleController& battle);

    void OnNewHand(const Support::List<GameLogic::CardDefinition>& cards, int jokerIndex, int jokerRank);
    void RunCardDealingAnimation();
    /// Turns the cards over, when the energy is full.
    void ShowCards();
    /// Also deals the next hand. Null for a discarded hand.
    void CollectCards(const GameLogic::CardDefinition* playedCard);

    /// Only face-up cards can be dragged, and only while the energy is full.
    void SetCardsInteractable(bool canInteract);
    const Engine::Rectangle& CardRectangle(int index) const;

private:
    using Hand = Engine::Handle<BattleHand>;

    struct Contents {
        Support::List<GameLogic::CardDefinition> Cards;
        /// -1 when there is none.
        int JokerIndex = -1;
        int JokerRank = 0;
    };
    void Fill();
    bool IsTurn() const;
    void UpdateInteractability(BattleCard& card) const;

    /// Replaces the running movement.
    void Move(Engine::Routine movement);
    static Engine::Routine DealCards(Hand self, bool isFirstTime);
    static Engine::Routine FlipCards(Hand self);
    static Engine::Routine ShowAndAnimatePlayCardText(Hand self);
    static Engine::Routine HideCardsAnimation(Hand self);
    static Engine::Routine ReplaceCards(Hand self, int playedIndex);
    static Engine::Routine MoveOtherCards(Hand self, bool toDiscardArea);

    void OnCardBeginDrag(BattleCard& card);
    void OnCardHover(Engine::Vector2 pointer, BattleCard& card);
    /// Also when the drag was interrupted.
    void OnCardReleased();
    void OnCardDropped(Engine::Vector2 pointer, const BattleCard& card);
    void PreviewDiscard(bool isOver);
    bool IsDiscardEnabled() const;
    bool IsCardInDiscardArea(Engine::Vector2 pointer) const;

    Support::List<Engine::Handle<BattleCard>> _cards;
    Engine::Handle<Engine::SceneObject> _cardsBackgroundGlow;
    Engine::Handle<Engine::SceneObject> _playYourCardText;
    Engine::Handle<Engine::Rectangle> _cardsPlayableArea;
    Engine::Handle<Engine::Rectangle> _discardCardArea;
    /// Cards are dealt from here and collected to here.
    Engine::Handle<Engine::Rectangle> _deck;
    Engine::Handle<EnergyBar> _energyBar;

    Engine::Handle<BattleActivity> _activity;
    Engine::Handle<BattleController> _battle;
    int _cardsInHand = 0;
    /// The next hand, while the old cards are still leaving.
    std::optional<Contents> _nextContents;
    bool _isLeaving = false;
    bool _canInteract = true;
    /// The card that is dragged.
    Engine::Handle<BattleCard> _held;
    bool _wasCardHoveringOverDiscardArea = false;
    Support::Ref<QorCore::Task> _movement;
    Support::Ref<QorCore::Task> _discardAnimationTask;
};

} // namespace Client
