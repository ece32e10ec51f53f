/*
 * Restricts the player's input to one target, or to nothing, and shows where to tap or drag. The
 * mask receives the pointer events itself and passes on to the target those that the current mode
 * permits. Every change of mode goes through Force, which first releases whatever is still held
 * and then sets up the new state. OnFrame redraws the holes in the shade and lifts the restriction
 * if a needed target stays out of sight. The touched object and its finger are remembered from the
 * press until LetGo, so that the release reaches the same object.
 */
#include "Core/AboveScreens/ForcedInputMask.h"

#include "CommonUI/Buttons/GenericButton.h"
#include "CommonUI/Styles/ShaderProperty.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Game/Animation/AnimationId.h"
#include "QorCore/Components/ComponentExtension.h"
#include "Support/QorLog.h"

namespace Client {

using Engine::Handle;
using Engine::PointerEvent;
using Engine::Rect;
using Engine::Rectangle;
using Engine::Vector2;
using Engine::Vector4;
using QorCore::Task;

DESCRIBE_CLASS(ForcedInputMask)
{
    describe.Field("shade", &ForcedInputMask::_visualMask)
        .Field("pointingHand", &ForcedInputMask::_pointingHand)
        .Field("draggingHand", &ForcedInputMask::_draggingHand)
        .Field("drag", &ForcedInputMask::_drag)
        .Field("padding", &ForcedInputMask::_padding);
}

// ---- What is allowed -----------------------------------------------------------------------------------------------

void ForcedInputMask::ForceNoInput(Shade shade)
{
    // The mask stays active to catch the touches, but without a target it passes none of them on.
    Force(ForcedInputType::NoInputAllowed, nullptr, {}, shade, {});
}

void ForcedInputMask::ForcePointTo(
    const Rectangle& target, PointerDirection direction, Shade shade, Rectangles rectanglesToIncludeInMask)
{
    // The hand points at the target, yet WhatMayBeTouched returns null for this type, so touches
    // end at the mask.
    Force(ForcedInputType::NoInputAllowedAndPointing, &target, direction, shade, std::move(rectanglesToIncludeInMask));
}

void ForcedInputMask::ForceTap(
    const Rectangle& target, PointerDirection direction, Shade shade, Rectangles rectanglesToIncludeInMask)
{
    // A GenericButton receives its clicks in a child.
    const bool isGeneric = target.Object().Get<GenericButton>();
    // The child then serves as the target for everything: holes, hit tests and the check for
    // visibility. If there is no such child, the given target is used.
    const QorButton* const button = isGeneric ? target.Object().GetInChildren<QorButton>() : nullptr;
    Force(ForcedInputType::ForceTap, button ? &button->Rectangle() : &target, direction, shade,
        std::move(rectanglesToIncludeInMask));
}

void ForcedInputMask::ForceDrag(const Rectangle& target, std::function<Vector2()> getDragEndPosition,
    std::function<bool(Vector2)> getDragEndValid, float dragHintDuration, Shade shade,
    Rectangles rectanglesToIncludeInMask)
{
    // Comes first because Force clears both functions and kills the running hint. The functions
    // are set before the new hint starts, since that calls the first of them without a check.
    Force(ForcedInputType::ForceDrag, &target, {}, shade, std::move(rectanglesToIncludeInMask));
    _getDragEndPosition = std::move(getDragEndPosition);
    _getDragEndValid = std::move(getDragEndValid);
    _dragHint = QorCore::StartTask(*this, ShowHowToDrag(this, dragHintDuration));
}

void ForcedInputMask::StopForcing()
{
    Force(ForcedInputType::AllInputAllowed, nullptr, {}, Shade::None, {});
}

void ForcedInputMask::Force(ForcedInputType type, const Rectangle* target, PointerDirection direction, Shade shade,
    Rectangles rectanglesToIncludeInMask)
{
    // The hint reads the target and the end position in an endless loop, so it must stop before
    // they are replaced.
    if (_dragHint)
        _dragHint->Kill();
    _dragHint = nullptr;
    // Ends a touch that is still held under the old mode. This must precede the assignments below,
    // as LetGo still needs the old check for the end of a drag.
    PointerEvent lostRelease {.Pointer = _finger, .IsLost = true};
    LetGo(lostRelease);
    _type = type;
    _target = target;
    _pointerDirection = direction;
    _rectanglesToIncludeInMask = std::move(rectanglesToIncludeInMask);
    _getDragEndPosition = nullptr;
    _getDragEndValid = nullptr;
    // Gives the new target the full time to come into view, however long the last one was missing.
    _lastSight = Engine::World::Current().Clock().UnscaledTime();

    Object().SetActive(type != ForcedInputType::AllInputAllowed);
    _visualMask->Object().SetActive(shade == Shade::Dark);
    _pointingHand->SetActive(type == ForcedInputType::ForceTap || type == ForcedInputType::NoInputAllowedAndPointing);
    _draggingHand->SetActive(false);
    // Draws at once, so that the holes of the previous mode don't linger until the next frame.
    if (Object().IsActive())
        ShowHoles();
}

// ---- What the player sees ------------------------------------------------------------------------------------------

bool ForcedInputMask::IsTargetSeen() const
{
    // The area of the shade stands for the screen. A target that is only partly inside it still
    // counts as seen.
    const Rect screen = Rectangle::Of(_visualMask->Object())->WorldArea();
    return _target && _target->Object().IsActive() && screen.Overlaps(_target->WorldArea());
}

void ForcedInputMask::OnFrame()
{
    // A target that has just opened may still be moving into view.
    constexpr double Patience = 2;
    const bool needsTarget = _type == ForcedInputType::ForceTap || _type == ForcedInputType::ForceDrag;
    const double now = Engine::World::Current().Clock().UnscaledTime();
    // Modes that need no target renew the time in each frame, so they never run out. A needed
    // target last seen at 10.0 is given up once the clock passes 12.0. The clock is unscaled, so
    // slowed or paused game time doesn't prolong the wait.
    if (!needsTarget || IsTargetSeen())
        _lastSight = now;
    if (now > _lastSight + Patience) {
        Support::QorLog::Error("The target of the lesson can't be seen, so all input is allowed");
        return StopForcing();
    }
    ShowHoles();
}

/// The menu's buttons have no background, so only their icon is highlighted.
static const Rectangle& WhatIsSeenOf(const Rectangle& target)
{
    const auto* const button = target.Object().Get<QorButton>();
    const bool hasNoGround = button && button->ButtonImage() && button->ButtonImage()->GetColor().A <= 0;
    // Falls back on the whole target if the button has a visible background or no icon.
    return hasNoGround && button->ButtonIcon() ? button->ButtonIcon()->GetRectangle() : target;
}

static Rect Around(Rect area, const Rect& other)
{
    // The far corner is computed before the near one moves, since it depends on it. An area from
    // (0, 0) to (10, 10) and one from (5, -5) to (15, 5) give (0, -5) to (15, 10).
    const Vector2 max {std::max(area.Max().X, other.Max().X), std::max(area.Max().Y, other.Max().Y)};
    area.Min = {std::min(area.Min.X, other.Min.X), std::min(area.Min.Y, other.Min.Y)};
    area.Size = max - area.Min;
    return area;
}

void ForcedInputMask::ShowHoles()
{
    constexpr float TapCornerRadius = 96, RingWidth = 14;
    const Rect screen = Rectangle::Of(_visualMask->Object())->WorldArea();
    const Vector2 size = Rectangle::Of(_visualMask->Object())->Size();
    // World units per unit of the mask, by which the holes are converted to places relative to its
    // centre. If a mask of width 2000 spans 20 in the world, the unit is 0.01, and a point 3 to
    // the right of the centre lies at 300. The lower bound avoids a division by zero.
    const float unit = screen.Size.X / std::max(size.X, 1.0f);
    const auto hole = [&](Vector2 middle, Vector2 halfSize) {
        const Vector2 place = (middle - screen.Center()) * (1 / unit);
        return Vector4 {place.X, place.Y, halfSize.X / unit + _padding, halfSize.Y / unit + _padding};
    };

    // All four are sent each time, and unused ones stay zero, so no hole of an earlier frame
    // survives.
    std::array<Vector4, 4> holes {};
    float radius = TapCornerRadius;
    if (_target && _type == ForcedInputType::ForceDrag) {
        const Rect target = _target->WorldArea();
        const float reach = std::max(target.Size.X, target.Size.Y) / 2;
        // Equals half the side of the square holes below, so that their rounded corners meet in a
        // circle.
        radius = reach / unit + _padding;
        if (!_isDragging) {
            holes[0] = hole(target.Center(), {reach, reach});
            // Still empty when Force draws for the first time, as ForceDrag sets it only
            // afterwards. The second hole follows with the next frame.
            if (_getDragEndPosition)
                holes[1] = hole(_getDragEndPosition(), {reach, reach});
        }
    } else if (_target) {
        Rect area = WhatIsSeenOf(*_target).WorldArea();
        // Placed before the area grows by the other rectangles, so that the hand points at the
        // target and not at the middle of the group.
        PlaceHand(area);
        for (const auto& rectangle : _rectanglesToIncludeInMask) {
            if (rectangle)
                area = Around(area, rectangle->WorldArea());
        }
        // Keeps the ring inside the screen for targets of full width.
        const float edge = (RingWidth + _padding) * unit;
        // With a padding of 10 and a unit of 0.01, the edge is 0.24. On a screen from -10 to 10
        // the area then ends at 9.76, the padding takes the hole to 986 of 1000 units, and 14 are
        // left for the ring.
        const float left = std::max(area.Min.X, screen.Min.X + edge);
        const float right = std::min(area.Max().X, screen.Max().X - edge);
        holes[0] = hole({(left + right) / 2, area.Center().Y}, {(right - left) / 2, area.Size.Y / 2});
    } else {
        // Force may have switched the hand on for a target that no longer exists.
        _pointingHand->SetActive(false);
    }
    // The whole battlefield is visible while a card is dragged.
    _visualMask->SetEnabled(!_isDragging);
    Engine::ShaderValues& values = _visualMask->GetMaterial()->Values();
    values.SetVectors(ShaderProperty::PointInfo, holes);
    values.SetFloat(ShaderProperty::Radius, radius);
    values.SetFloat(ShaderProperty::Width, size.X);
    values.SetFloat(ShaderProperty::Height, size.Y);
}

/// Puts the tip of the hand on the target where it hides no text.
void ForcedInputMask::PlaceHand(const Rect& target) const
{
    struct Look {
        Vector2 Tip;
        float Rotation;
    };
    // Indexed by the number of the direction, so the order must match the enumeration, and a new
    // direction needs an entry here. Tips are shares of the target's size, measured from its
    // centre: for a target of 4 by 2, the first lies 1.68 to the right and 0.24 below.
    static constexpr Look looks[] = {{{0.42f, -0.12f}, 0}, {{0, 0.4f}, 180}, {{0.3f, 0}, 90}, {{-0.3f, 0}, -90}};
    const Look& look = looks[int(_pointerDirection)];
    const Vector2 tip = target.Center() + Vector2 {look.Tip.X * target.Size.X, look.Tip.Y * target.Size.Y};
    // Further in where the edge of the screen would cut it, but still on the target.
    constexpr float HandWidth = 190;
    const Rectangle& mask = *Rectangle::Of(_visualMask->Object());
    const Rect screen = mask.WorldArea();
    const float width = HandWidth * screen.Size.X / std::max(mask.Size().X, 1.0f);
    // The margin to the screen yields to the target in the clamp that follows. On a screen from
    // -10 to 10 with a hand 1.9 wide, a tip at 9.5 moves to 8.1, but a target that begins at 9
    // pulls it back to 9.
    const float inside = std::min(std::max(tip.X, screen.Min.X + width), screen.Max().X - width);
    _pointingHand->SetPosition({std::clamp(inside, target.Min.X, target.Max().X), tip.Y, 0});
    _pointingHand->SetLocalEulerAngles({0, 0, look.Rotation});
}

Engine::Routine ForcedInputMask::ShowHowToDrag(Handle<ForcedInputMask> self, float duration)
{
    constexpr float TimeToPress = 0.7f, TimeToLook = 1;
    for (;;) {
        // The hint pauses while the player drags and then starts a new round.
        while (self->_isDragging)
            co_yield Engine::NextFrame();
        // Both ends are read once a round, so a target that moves is followed from the next round
        // on.
        const Vector2 from = self->_target->WorldArea().Center();
        const Vector2 to = self->_getDragEndPosition();
        const auto place = [self, from, to](float phase) {
            const Vector2 point = from + (to - from) * phase;
            self->_draggingHand->SetPosition({point.X, point.Y, 0});
            // Checked at each step, so the hand vanishes if the player begins to drag in the
            // middle of the demonstration.
            self->_draggingHand->SetActive(!self->_isDragging);
        };
        place(0);
        self->_drag->Play(AnimationId::PointerStartDrag);
        co_yield Task::WaitForSeconds(TimeToPress);
        co_yield Task::GenericTween(duration, place);
        self->_drag->Play(AnimationId::PointerEndDrag);
        co_yield Task::WaitForSeconds(TimeToLook);
        self->_draggingHand->SetActive(false);
    }
}

// ---- Touches -------------------------------------------------------------------------------------------------------

template <typename Handler> bool ForcedInputMask::HandOn(Engine::PointerCall<Handler> call, PointerEvent& event) const
{
    // An object here implies that the target exists, so its area can be read. During a drag
    // nothing passes this way, because the drag events are sent to the touched object directly.
    Engine::SceneObject* const wanted = WhatMayBeTouched();
    return wanted && !_isDragging && _target->WorldArea().Contains(event.Position)
        && Engine::Send(*wanted, call, event);
}

Engine::SceneObject* ForcedInputMask::WhatMayBeTouched() const
{
    const bool isTouchWanted = _type == ForcedInputType::ForceTap || _type == ForcedInputType::ForceDrag;
    return isTouchWanted && _target ? &_target->Object() : nullptr;
}

void ForcedInputMask::OnPointerEnter(PointerEvent& event)
{
    HandOn(&PointerEnterHandler::OnPointerEnter, event);
}

void ForcedInputMask::OnPointerExit(PointerEvent& event)
{
    HandOn(&PointerExitHandler::OnPointerExit, event);
}

void ForcedInputMask::OnPointerDown(PointerEvent& event)
{
    // Only a press that was handed on is remembered, so one beside the target later causes no
    // release.
    if (!HandOn(&PointerDownHandler::OnPointerDown, event))
        return;
    _touched = WhatMayBeTouched();
    _finger = event.Pointer;
}

void ForcedInputMask::OnPointerUp(PointerEvent& event)
{
    // Other fingers are ignored. The position isn't tested, so a finger that has slid off the
    // target still releases it.
    if (event.Pointer == _finger)
        LetGo(event);
}

void ForcedInputMask::OnPointerClick(PointerEvent& event)
{
    HandOn(&PointerClickHandler::OnPointerClick, event);
}

void ForcedInputMask::OnInitializeDrag(PointerEvent& event)
{
    if (_type == ForcedInputType::ForceDrag)
        HandOn(&InitializeDragHandler::OnInitializeDrag, event);
}

void ForcedInputMask::OnBeginDrag(PointerEvent& event)
{
    const bool isWanted = _type == ForcedInputType::ForceDrag && _target && !_isDragging;
    // The finger has already moved when a drag is recognised and may have left a small target, so
    // the place of the press decides.
    if (!isWanted || !_target->WorldArea().Contains(event.PressPosition))
        return;
    // The state is complete before the event is sent, so that a handler which changes the mode at
    // once finds a drag that LetGo can end.
    _isDragging = true;
    _touched = WhatMayBeTouched();
    _finger = event.Pointer;
    // The hint hides the hand only while it moves, not during its pauses, so this is needed as
    // well.
    _draggingHand->SetActive(false);
    _dragStartPosition = event.PressPosition;
    Engine::Send(*_touched, &BeginDragHandler::OnBeginDrag, event);
}

void ForcedInputMask::OnDrag(PointerEvent& event)
{
    if (IsDraggedBy(event) && _touched)
        Engine::Send(*_touched, &DragHandler::OnDrag, event);
}

void ForcedInputMask::OnEndDrag(PointerEvent& event)
{
    // A real drag is released wherever it ends. A tap that slid counts only if the finger is still
    // over the target, which HandOn checks.
    if (IsDraggedBy(event))
        return LetGo(event);
    // A tap that slides becomes a drag, and still counts.
    if (_type == ForcedInputType::ForceTap)
        HandOn(&PointerClickHandler::OnPointerClick, event);
}

/// Releases the touched object wherever the finger is, or it would stay pressed. A dragged one returns to its start if
/// it was dropped at a wrong place.
void ForcedInputMask::LetGo(PointerEvent& event)
{
    // Both fields are cleared before any event goes out. If a handler calls Force, the nested
    // LetGo finds nothing held and sends no second release.
    const bool wasDragged = std::exchange(_isDragging, false);
    const Handle<Engine::SceneObject> touched = std::exchange(_touched, nullptr);
    // The position is corrected before the first event, so all of them report the same place: a
    // drag from (1, 1) dropped wrongly at (5, 3) ends at (1, 1). Without a check every place is
    // accepted.
    if (wasDragged && _getDragEndValid && !_getDragEndValid(event.Position))
        event.Position = _dragStartPosition;
    // Each event may end the lesson's step and destroy the object.
    if (touched)
        Engine::Send(*touched, &PointerUpHandler::OnPointerUp, event);
    if (touched && wasDragged)
        Engine::Send(*touched, &EndDragHandler::OnEndDrag, event);
    if (touched)
        Engine::Send(*touched, &PointerExitHandler::OnPointerExit, event);
}

} // namespace Client
