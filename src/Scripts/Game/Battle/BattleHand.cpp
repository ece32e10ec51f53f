/*
 * Runs the player's hand on screen: dealing, turning over, dragging, discarding and collecting.
 * OnNewHand parks the next contents in _nextContents, and Fill moves them into the card views,
 * either at once or, while old cards are leaving, from ReplaceCards. Movements of the whole hand
 * go through Move, which keeps one of them in _movement; the discard preview runs beside it as a
 * task of its own. Drag events arrive through the callbacks set in Fill and are passed on to the
 * BattleController. Init must have supplied the activity and the battle before cards are dealt.
 */
#include "Game/Battle/BattleHand.h"

#include "CommonUI/Styles/AnimationStyles.h"
#include "Engine/Data/Describe.h"
#include "Game/Battle/BattleActivity.h"
#include "Game/Battle/BattleCard.h"
#include "Game/Battle/BattleController.h"
#include "Game/Battle/EnergyBar.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/BattleData.h"
#include "GameLogic/Battle/Simulation/BattleSimulation.h"
#include "QorCore/Components/ComponentExtension.h"

#include <algorithm>

namespace Client {

using namespace GameLogic;
using Engine::Routine;
using Engine::RoutineFunction;
using Engine::Vector2;
using Engine::Vector3;
using QorCore::StartTask;
using QorCore::Task;

DESCRIBE_CLASS(BattleHand)
{
    describe.Field("cards", &BattleHand::_cards)
        .Field("glow", &BattleHand::_cardsBackgroundGlow)
        .Field("hint", &BattleHand::_playYourCardText)
        .Field("playableArea", &BattleHand::_cardsPlayableArea)
        .Field("discardArea", &BattleHand::_discardCardArea)
        .Field("deck", &BattleHand::_deck)
        .Field("energy", &BattleHand::_energyBar);
}

void BattleHand::Prepare()
{
    _isLeaving = false;
    _canInteract = true;
    _discardCardArea->Object().SetActive(false);
    _playYourCardText->SetActive(false);
    _cardsBackgroundGlow->SetActive(false);
    for (const auto& card : _cards)
        card->Object().SetActive(false);
}

void BattleHand::Init(BattleActivity& activity, BattleController& battle)
{
    _activity = activity;
    _battle = battle;
}

const Engine::Rectangle& BattleHand::CardRectangle(int index) const
{
    return _cards[index]->Rectangle();
}

// ---- What the cards are --------------------------------------------------------------------------------------------

void BattleHand::OnNewHand(const List<CardDefinition>& cards, int jokerIndex, int jokerRank)
{
    // Overwrites a hand that is still waiting, so the latest one counts. While the old cards fly
    // to the deck they must keep their faces, so ReplaceCards calls Fill later.
    _nextContents = {cards, jokerIndex, jokerRank};
    if (!_isLeaving)
        Fill();
}

void BattleHand::Fill()
{
    // The exchange takes the contents out, so a second call without a new hand returns early and
    // leaves the views alone.
    const std::optional<Contents> contents = std::exchange(_nextContents, std::nullopt);
    if (!contents)
        return;
    // Limited by the number of card views: five cards with four views give 4, and the fifth isn't
    // shown.
    _cardsInHand = std::min(contents->Cards.Count(), _cards.Count());
    const BattleCard::Callbacks callbacks {
        .OnBeginDrag = [this](BattleCard& card) { OnCardBeginDrag(card); },
        .OnHover = [this](Vector2 pointer, BattleCard& card) { OnCardHover(pointer, card); },
        .OnEndDrag = [this](BattleCard&) { OnCardReleased(); },
        .OnDrop = [this](Vector2 pointer, const BattleCard& card) { OnCardDropped(pointer, card); },
        .OnLongClick = [this](const CardDefinition& card) { _activity->CardLongClicked(card); },
    };
    // A JokerIndex of -1 equals no i, so no card becomes the joker.
    for (int i = 0; i < _cardsInHand; ++i)
        _cards[i]->Init(contents->Cards[i], i == contents->JokerIndex, contents->JokerRank, callbacks);
}

// False as well while there is no battle, which lets the pulse loop and the interactability checks
// run without one.
bool BattleHand::IsTurn() const
{
    return _battle && _battle->Simulation().EnergyFull();
}

void BattleHand::SetCardsInteractable(bool canInteract)
{
    _canInteract = canInteract;
    for (const auto& card : _cards)
        UpdateInteractability(*card);
}

void BattleHand::UpdateInteractability(BattleCard& card) const
{
    card.SetInteractable(_canInteract && card.IsFaceUp() && IsTurn());
}

// ---- How they come and go ------------------------------------------------------------------------------------------

void BattleHand::Move(Routine movement)
{
    // The held card goes back first, since the new movement is about to place the cards. Both
    // tasks are killed because each of them writes card positions and would pull against the new
    // one.
    if (_held)
        _held->PutBack();
    for (const auto& running : {_movement, _discardAnimationTask}) {
        if (running)
            running->Kill();
    }
    _movement = StartTask(*this, std::move(movement));
}

void BattleHand::RunCardDealingAnimation()
{
    Move(DealCards(*this, true));
}

// Deals one card after another, 0.2 seconds each, so four cards take 0.8 seconds. The opening hand
// is turned over without asking IsTurn; for later hands ReplaceCards decides that.
Routine BattleHand::DealCards(Hand self, bool isFirstTime)
{
    for (int i = 0; i < self->_cards.Count(); ++i) {
        Engine::SceneObject& card = self->_cards[i]->Object();
        card.SetActive(i < self->_cardsInHand);
        if (i >= self->_cardsInHand)
            continue;
        self->_cards[i]->ShowBack();
        card.SetPosition(self->_deck->Object().Position());
        // The start is read after the card was put on the deck. Scaling it down to zero ends at
        // the parent's origin, the card's place in the hand: from x = 400, phase 0.25 gives 300
        // and phase 1 gives 0.
        const RoutineFunction<void(float)> move = [card = Engine::Handle(card), from = card.LocalPosition()](
                                                      float phase) { card->SetLocalPosition(from * (1 - phase)); };
        co_yield Task::SoftTween(0.2f, move);
    }
    if (isFirstTime)
        co_yield FlipCards(self);
}

void BattleHand::ShowCards()
{
    // Cards that are still being dealt turn over afterwards.
    if (!_movement || !_movement->IsAlive())
        Move(FlipCards(*this));
}

Routine BattleHand::FlipCards(Hand self)
{
    self->_battle->BattleClientConfig().CardsRevealSoundReference.Play();
    self->_cardsBackgroundGlow->SetActive(true);
    for (int i = 0; i < self->_cardsInHand; ++i) {
        self->_cards[i]->Flip();
        co_yield Task::WaitForSeconds(0.125f);
        self->UpdateInteractability(*self->_cards[i]);
    }
    // The energy may have become full after the first ones had turned over.
    self->SetCardsInteractable(self->_canInteract);
    // The battle can have gone during the waits above.
    if (!self->_battle)
        co_return;
    self->_activity->OnCardsFlipped(self->_battle->Simulation().HandCount());
    if (self->_activity->CanShowPlayCardInstruction)
        co_yield ShowAndAnimatePlayCardText(self);
}

Routine BattleHand::ShowAndAnimatePlayCardText(Hand self)
{
    // The loop below ends with the turn but doesn't hide the text; HideCardsAnimation does that.
    self->_playYourCardText->SetActive(self->IsTurn());
    while (self->IsTurn()) {
        const RoutineFunction<void(float)> pulse = [self](float phase) {
            // The curve takes away up to a tenth per unit: a curve value of 0.5 gives a scale of
            // 0.95.
            const float scale = 1 - 0.1f * AnimationStyles::Instance().BellCurve.CurvePhase(phase);
            self->_playYourCardText->SetLocalScale({scale, scale, 1});
        };
        co_yield Task::GenericTween(1.25f, pulse);
    }
}

void BattleHand::CollectCards(const CardDefinition* playedCard)
{
    // The index comes from the distance between addresses, so playedCard must point into the
    // simulation's own hand, not to a copy. The third card gives 2, a discarded hand -1.
    const int playedIndex = playedCard ? int(playedCard - &*_battle->Simulation().CardsInHand().begin()) : -1;
    Move(ReplaceCards(*this, playedIndex));
}

/// Removes the old cards and deals the next ones face down.
Routine BattleHand::ReplaceCards(Hand self, int playedIndex)
{
    // The played card vanishes at once instead of flying back with the others. The test lets -1
    // through without hiding one.
    if (playedIndex >= 0 && playedIndex < self->_cards.Count())
        self->_cards[playedIndex]->Object().SetActive(false);
    self->_isLeaving = true;
    co_yield HideCardsAnimation(self);
    self->_isLeaving = false;
    // Has to come before DealCards, which reads _cardsInHand to decide how many cards to show.
    self->Fill();
    co_yield DealCards(self, false);
    // The energy can be full again by now.
    if (self->IsTurn())
        co_yield FlipCards(self);
}

Routine BattleHand::HideCardsAnimation(Hand self)
{
    self->_cardsBackgroundGlow->SetActive(false);
    self->_playYourCardText->SetActive(false);
    for (const auto& card : self->_cards)
        card->Collect();
    // Starts from the current position in every step, so cards caught in the middle of another
    // movement need no stored start. Phase 1 lands exactly on the deck.
    const RoutineFunction<void(float)> move = [self](float phase) {
        for (const auto& card : self->_cards)
            card->Object().SetPosition(
                Vector3::Lerp(card->Object().Position(), self->_deck->Object().Position(), phase));
    };
    co_yield Task::SoftTween(0.2f, move);
}

// ---- Under the finger ----------------------------------------------------------------------------------------------

void BattleHand::OnCardBeginDrag(BattleCard& card)
{
    // A second finger takes over: only one card can be played.
    if (_held)
        _held->PutBack();
    // Set after the former card was put back, because OnCardReleased clears _held.
    _held = card;
    _battle->OnCardBeginDrag(card);
    _discardCardArea->Object().SetActive(IsDiscardEnabled());
}

// The battle wants world coordinates, while the discard area is tested with the raw pointer.
void BattleHand::OnCardHover(Vector2 pointer, BattleCard& card)
{
    const Vector2 place = _battle->ScreenToWorld(pointer);
    if (card.IsTower())
        _battle->OnTowerCardHover(place, card);
    else
        _battle->OnSpellCardHover(place, card);
    PreviewDiscard(IsCardInDiscardArea(pointer));
}

void BattleHand::OnCardReleased()
{
    // Cleared before the preview ends, so that MoveOtherCards no longer skips this card and brings
    // it back with the rest.
    _held = nullptr;
    _discardCardArea->Object().SetActive(false);
    PreviewDiscard(false);
    if (_battle)
        _battle->OnCardReleased();
}

void BattleHand::OnCardDropped(Vector2 pointer, const BattleCard& card)
{
    // The discard area is asked first and wins where the two areas overlap. A drop outside both
    // does nothing here.
    if (IsCardInDiscardArea(pointer)) {
        _battle->BattleClientConfig().DiscardSoundReference.Play();
        _battle->DiscardHand();
    } else if (_cardsPlayableArea->WorldArea().Contains(pointer)) {
        _battle->TryUseCard(pointer, CardConfigId(card.Definition().ConfigId));
    }
}

bool BattleHand::IsDiscardEnabled() const
{
    return _activity->BattleData()->DiscardHandEnabled;
}

bool BattleHand::IsCardInDiscardArea(Vector2 pointer) const
{
    return IsDiscardEnabled() && _discardCardArea->WorldArea().Contains(pointer);
}

void BattleHand::PreviewDiscard(bool isOver)
{
    // Hovering calls this again and again; the exchange stores the new state and lets just a
    // change through, so the animation isn't restarted on each move.
    if (isOver == std::exchange(_wasCardHoveringOverDiscardArea, isOver))
        return;
    // The battle is read only when the pointer is over the area, as a release can come after the
    // battle has gone. With 0.3 retained the preview is 0.3, and on leaving it returns to 1.
    _energyBar->SetPreview(isOver, isOver ? _battle->BattleConfig().EnergyRetainedOnDiscard.Float() : 1);
    if (_discardAnimationTask)
        _discardAnimationTask->Kill();
    _discardAnimationTask = StartTask(*this, MoveOtherCards(*this, isOver));
}

/// To the discard area, or back to the hand.
Routine BattleHand::MoveOtherCards(Hand self, bool toDiscardArea)
{
    const RoutineFunction<void(float)> move = [self, toDiscardArea](float phase) {
        for (const auto& other : self->_cards) {
            // The held card follows the finger, so it is left out. This is checked in every step,
            // since _held can change while the task runs.
            if (other == self->_held)
                continue;
            Engine::SceneObject& card = other->Object();
            if (toDiscardArea)
                card.SetPosition(Vector3::Lerp(card.Position(), self->_discardCardArea->Object().Position(), phase));
            else
                card.SetLocalPosition(card.LocalPosition() * (1 - phase));
        }
    };
    co_yield Task::GenericTween(0.35f, move);
}

} // namespace Client
