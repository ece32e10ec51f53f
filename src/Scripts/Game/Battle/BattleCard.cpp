/*
 * Takes a card of the hand from the deal through the flip to the drag and the drop, and reports
 * each drag to its owner through callbacks. The whole drag hangs on _finger: OnBeginDrag sets it,
 * PutBack clears it, and the other drag methods do nothing without it. Whatever ends a drag, be it
 * a drop, a lost pointer, a disabled card or a new Init, therefore goes through PutBack. While a
 * drag lasts, pointer events move and fade the card, and OnFrame swings the tower and places the
 * tooltip.
 */
#include "Game/Battle/BattleCard.h"

#include "Configuration/ConfigurationManager.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Host/Screen.h"
#include "Game/Animation/AnimationId.h"
#include "Game/Battle/Objects/Towers/TowerSlotObject.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/LogicConfiguration.h"

#include <algorithm>
#include <cmath>

namespace Client {

using namespace GameLogic;
using Engine::PointerEvent;
using Engine::Vector2;
using Engine::Vector3;

DESCRIBE_CLASS(BattleCard)
{
    describe.Field("body", &BattleCard::_fadeableParts)
        .Field("dragged", &BattleCard::_dragged)
        .Field("leans", &BattleCard::_leans)
        .Field("towerBack", &BattleCard::_towerBack)
        .Field("spellBack", &BattleCard::_spellBack)
        .Field("jokerBack", &BattleCard::_jokerBack)
        .Field("animator", &BattleCard::_cardAnimator)
        .Field("dragParent", &BattleCard::_onDragParent)
        .Field("hand", &BattleCard::_fadeRect)
        .Field("tooltip", &BattleCard::_tooltip)
        .Field("tooltipText", &BattleCard::_tooltipText)
        .Field("destroys", &BattleCard::_destroysTower)
        .Field("joker", &BattleCard::_jokerFrontElements)
        .Field("rank", &BattleCard::_rankStars)
        .Field("dragOffset", &BattleCard::_dragOffset);
}

void BattleCard::Init(const CardDefinition& cardDefinition, bool isJoker, int jokerRank, const Callbacks& callbacks)
{
    // Must come before the callbacks are replaced, so that a drag still running is reported as
    // ended to the owner that saw it begin.
    PutBack();
    // UpdateLayout reads this flag to choose the back, so it is set before the base class is
    // initialised.
    _isJoker = isJoker;
    _callbacks = callbacks;
    Card::Init(cardDefinition, nullptr, [this] { _callbacks.OnLongClick(Definition()); });
    Button()->OnPointerUpAndDown = Engine::WhileAlive(this, [this](bool isPressed) {
        // During a drag the touch animations would replace the drag animation.
        if (!_finger)
            _cardAnimator->Play(isPressed ? AnimationId::Touched : AnimationId::Released);
    });
    // Stays null for a spell. The rank counts only for a joker; other towers start at rank 0.
    _towerDefinition = nullptr;
    if (const TowerConfigId& tower = cardDefinition.ConfigId.AsTowerConfigId()) {
        const auto& logic = ConfigurationManager().LogicConfiguration();
        _towerDefinition = logic->Battle->GetTowerConfiguration(tower)->ToDefinition(
            cardDefinition.Level, logic, isJoker ? jokerRank : 0);
    }
    _jokerFrontElements->SetActive(false);
    ShowBack();
}

void BattleCard::UpdateLayout(const ICardConfiguration& configuration)
{
    Card::UpdateLayout(configuration);
    _spellBack->SetActive(IsSpell());
    _towerBack->SetActive(IsTower() && !_isJoker);
    _jokerBack->SetActive(IsTower() && _isJoker);
}

void BattleCard::ShowBack()
{
    // Also ends a running drag, so a card is never turned face down under the finger.
    SetInteractable(false);
    _isFaceUp = false;
    CardBack().SetActive(true);
    _cardAnimator->Play(AnimationId::Deal);
}

void BattleCard::Flip()
{
    // Doesn't make the card interactable; the owner does that with SetInteractable. A joker must
    // be a tower, because its definition is read below.
    _isFaceUp = true;
    _cardAnimator->Play(AnimationId::Flip);
    if (!_isJoker)
        return;
    _rankStars->UpdateMergeRank(_towerDefinition->MergeRankIndex, true);
    _jokerFrontElements->SetActive(true);
}

void BattleCard::Collect()
{
    SetInteractable(false);
    if (_isFaceUp)
        _cardAnimator->Play(AnimationId::Collect);
}

void BattleCard::SetInteractable(bool canInteract)
{
    // Set before PutBack, whose callback may already ask for the new state.
    _canInteract = canInteract;
    if (!canInteract)
        PutBack();
    Card::SetInteractable(canInteract);
}

// ---- Over a slot ---------------------------------------------------------------------------------------------------

std::string BattleCard::GetCardTooltipText(const TowerSlotObject& slot) const
{
    // Returns a text key, not the text. Past the empty slot the tower's definition is needed, so
    // this is for tower cards only.
    if (!slot.Tower())
        return "battle.card.place";
    if (!slot.HoldsSame(_towerDefinition->Id()))
        return "battle.card.swap";
    return slot.IsAtLastRank(_towerDefinition->Id()) ? "battle.card.max_rank" : "battle.card.upgrade";
}

void BattleCard::ShowTooltip(const TowerSlotObject& slot)
{
    // Hovering calls this again and again over the same slot, and the tooltip must not restart
    // each time.
    if (_currentHoverSlot == &slot)
        return;
    _currentHoverSlot = slot;
    // Switching it off and on makes it appear anew when the finger moves from one slot straight to
    // another.
    _tooltip->SetActive(false);
    _tooltip->SetActive(true);
    _tooltipText->SetKey(GetCardTooltipText(slot));
    _destroysTower->SetActive(slot.Tower() && !slot.HoldsSame(_towerDefinition->Id()));
}

/// Above the finger, but inside the screen.
void BattleCard::PlaceTooltip() const
{
    constexpr float Height = 250;
    const Vector2 above = Object().ToWorld({0, Height, 0}).XY();
    const Vector2 half = Engine::Rectangle::Of(*_tooltip)->WorldArea().Size / 2;
    const Vector2 end = Engine::World::Current().Part<Engine::Screen>().Size() - half;
    // With a screen 1080 wide and a tooltip 300 wide, X stays between 150 and 930. std::clamp
    // would be undefined for a tooltip wider than the screen, where this keeps the right edge
    // inside. Y needs no lower limit, as the tooltip is above the finger.
    _tooltip->SetPosition({std::min(std::max(above.X, half.X), end.X), std::min(above.Y, end.Y), 0});
}

void BattleCard::HideTooltip()
{
    _currentHoverSlot = nullptr;
    _tooltip->SetActive(false);
}

// ---- Dragging ------------------------------------------------------------------------------------------------------

void BattleCard::OnBeginDrag(PointerEvent& event)
{
    // A second finger can't take over a dragged card. Its later events are ignored too, because
    // they don't match _finger.
    if (!_canInteract || _finger)
        return;
    _finger = event.Pointer;
    _callbacks.OnBeginDrag(*this);
    _originalParent = Object().Parent();
    Object().SetParent(_onDragParent.Get());
    _cardAnimator->Play(AnimationId::Drag);
    // The swing starts at rest where the card is, without a jump from the last drag.
    _trail = Object().Position().XY();
    _lean = _leanSpeed = 0;
}

void BattleCard::OnDrag(PointerEvent& event)
{
    if (_finger != event.Pointer)
        return;
    Object().SetPosition(Vector3(event.Position));
    ScreenPositionFadeAndResize(event.Position);
    _callbacks.OnHover(event.Position, *this);
}

void BattleCard::OnEndDrag(PointerEvent& event)
{
    if (_finger != event.Pointer)
        return;
    // The card is back in the hand and OnEndDrag has been called before OnDrop, so the drop uses
    // the event's position and not the card's.
    PutBack();
    if (!event.IsLost)
        _callbacks.OnDrop(event.Position, *this);
}

void BattleCard::OnDisable()
{
    PutBack();
}

void BattleCard::PutBack()
{
    // Does nothing without a drag, so it can be called at any time. The finger is cleared first,
    // so a callback that calls SetInteractable(false) doesn't end the drag twice.
    if (!std::exchange(_finger, std::nullopt))
        return;
    HideTooltip();
    _fadeableParts->SetAlpha(1);
    _dragged->SetLocalScale(Vector3::One);
    _dragged->SetLocalPosition({});
    _leans->SetLocalPosition({});
    _leans->SetLocalRotation({});
    _cardAnimator->Play(AnimationId::Released);
    if (_originalParent) {
        Object().SetParent(_originalParent.Get());
        Object().SetLocalPosition({});
    }
    _callbacks.OnEndDrag(*this);
}

void BattleCard::OnFrame()
{
    if (!_finger)
        return;
    // Unscaled time keeps the swing in step with the finger, whatever the speed of the battle.
    Lean(Engine::World::Current().Clock().UnscaledDeltaTime());
    PlaceTooltip();
}

/// Lets the tower swing below the finger.
void BattleCard::Lean(float seconds)
{
    constexpr float SecondsBehind = 0.05f, UnitsPerSecondAndDegree = 50, MostDegrees = 14;
    constexpr float Stiffness = 260, Damping = 18, LongestStep = 1.f / 30;
    if (seconds <= 0)
        return;
    const Vector2 finger = Object().Position().XY(), before = _trail;
    // The rest of the distance shrinks by the same share in the same time at any frame rate: after
    // 0.05 seconds about 37% is left.
    _trail = Vector2::Lerp(finger, _trail, std::exp(-seconds / SecondsBehind));
    const float pixelsPerUnit = Rectangle().WorldArea().Size.X / Rectangle().Size().X;
    // Measured in the card's own units, so the lean is the same on every resolution. At 400 units
    // a second to the right the goal is -8 degrees, and from 700 on it stays at -14.
    const float speed = (_trail.X - before.X) / seconds / pixelsPerUnit;
    const float goal = std::clamp(-speed / UnitsPerSecondAndDegree, -MostDegrees, MostDegrees);
    // Longer steps would make the spring unstable.
    const float step = std::min(seconds, LongestStep);
    // A damped spring. Its damping of 18 is below the critical 2 * sqrt(260), about 32, so the
    // tower swings a little past its goal before it settles. The speed is updated before the
    // angle, which keeps the steps stable.
    _leanSpeed += ((goal - _lean) * Stiffness - _leanSpeed * Damping) * step;
    _lean += _leanSpeed * step;
    _leans->SetLocalRotation(Engine::Quaternion::AroundZ(_lean));
    _leans->SetPosition(_dragged->Position() + Vector3(_trail - finger));
}

/// 1 at the lower end of the hand, 0 above it.
float BattleCard::NormalizedDragThresholdAmount(Vector2 pointer) const
{
    const Engine::Rect zone = _fadeRect->WorldArea();
    // In a zone from 0 to 300, a pointer at 75 gives (300 - 75) / 300 = 0.75. A zone without
    // height counts as left, which avoids the division by zero.
    return zone.Size.Y > 0 ? std::clamp((zone.Max().Y - pointer.Y) / zone.Size.Y, 0.f, 1.f) : 0;
}

void BattleCard::ScreenPositionFadeAndResize(Vector2 pointer)
{
    constexpr float DragScale = 1.45f;
    const float inHand = NormalizedDragThresholdAmount(pointer);
    // At 0.75 in the hand the scale is 1.1125, the offset a quarter of _dragOffset and the alpha
    // 0.75. At 1 everything is as PutBack leaves it.
    const float scale = std::lerp(DragScale, 1.f, inHand);
    _dragged->SetLocalScale({scale, scale, 1});
    _dragged->SetLocalPosition(Vector3(_dragOffset * (1 - inHand)));
    _fadeableParts->SetAlpha(inHand);
}

} // namespace Client
