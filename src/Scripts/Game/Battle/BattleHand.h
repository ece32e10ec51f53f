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

/// The cards that the player holds in a battle. They are dealt face down and turn over when it is his turn. He drags
/// one of them onto the field, or to where all are exchanged, and the next ones come.
class BattleHand final : public Engine::Component {
    DESCRIBED_CLASS(BattleHand, Engine::Component);

public:
    /// Empty, before a battle.
    void Prepare();
    void Init(BattleActivity& activity, BattleController& battle);

    void OnNewHand(const Support::List<GameLogic::CardDefinition>& cards, int jokerIndex, int jokerRank);
    void RunCardDealingAnimation();
    /// It is his turn.
    void ShowCards();
    /// And deals those of the next hand. None for a discarded hand.
    void CollectCards(const GameLogic::CardDefinition* playedCard);

    /// Those that lie face up, as long as it is the player's turn.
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

    /// In place of what the cards do now.
    void Move(Engine::Routine movement);
    static Engine::Routine DealCards(Hand self, bool isFirstTime);
    static Engine::Routine FlipCards(Hand self);
    static Engine::Routine ShowPlayCardText(Hand self);
    static Engine::Routine HideCards(Hand self);
    static Engine::Routine ReplaceCards(Hand self, int playedIndex);
    static Engine::Routine MoveOtherCards(Hand self, bool toDiscardArea);

    void OnCardBeginDrag(BattleCard& card);
    void OnCardHover(Engine::Vector2 pointer, BattleCard& card);
    /// Also when it was not dropped.
    void OnCardReleased();
    void OnCardDropped(Engine::Vector2 pointer, const BattleCard& card);
    void PreviewDiscard(bool isOver);
    bool IsDiscardEnabled() const;
    bool IsInDiscardArea(Engine::Vector2 pointer) const;

    Support::List<Engine::Handle<BattleCard>> _cards;
    Engine::Handle<Engine::SceneObject> _cardsBackgroundGlow;
    Engine::Handle<Engine::SceneObject> _playYourCardText;
    Engine::Handle<Engine::Rectangle> _cardsPlayableArea;
    Engine::Handle<Engine::Rectangle> _discardCardArea;
    /// Where cards come from and go to.
    Engine::Handle<Engine::Rectangle> _deck;
    Engine::Handle<EnergyBar> _energyBar;

    Engine::Handle<BattleActivity> _activity;
    Engine::Handle<BattleController> _battle;
    int _cardsInHand = 0;
    /// Comes while the old cards are still on their way out.
    std::optional<Contents> _nextContents;
    bool _isLeaving = false;
    bool _canInteract = true;
    /// The one that the player drags.
    Engine::Handle<BattleCard> _held;
    bool _isOverDiscardArea = false;
    Support::Ref<QorCore::Task> _movement;
    Support::Ref<QorCore::Task> _discardAnimation;
};

} // namespace Client
