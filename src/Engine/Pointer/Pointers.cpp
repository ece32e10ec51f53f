/*
 * Turns the input events of a frame into calls on the handlers of scene objects. RunFrame first
 * passes the events in order to Take, which finds the pointer and lets it move, drag, hover,
 * press, release or scroll. Afterwards it refreshes the remaining pointers once more and sends the
 * hold events. The steps share the Pointer record: Move stores the object that was hit, and the
 * later steps choose their receivers from it, so Move has to come first. Tell makes the actual
 * calls.
 */
#include "Pointers.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/World.h"
#include "Engine/Drawing/SceneDrawer.h"
#include "Engine/Host/Screen.h"
#include "Engine/Interface/CanvasDrawer.h"
#include "PointerArea.h"

namespace Engine {

namespace {

/// The distance in pixels after which a press becomes a drag.
float DragThreshold(const Screen& screen)
{
    // At 160 dots per inch the threshold is 160 * 0.05 = 8 pixels; a screen that reports no
    // density gets 10 pixels.
    constexpr float Inches = 0.05f, WithoutDpi = 10;
    return screen.Dpi() > 0 ? screen.Dpi() * Inches : WithoutDpi;
}

} // namespace

Pointers::Pointers(World& world) : _world(world)
{
    world.Part<Input>();
    // The callback keeps a pointer to this object, so the object must exist for as long as the
    // world runs its phases.
    world.OnPhase(FramePhase::Pointers, [this] { RunFrame(); });
}

Support::List<SceneObject*> Pointers::FindHits(Vector2 screenPoint)
{
    Support::List<SceneObject*> hits;
    FindHits(screenPoint, hits);
    return hits;
}

// The order of the two searches decides who gets the events, because Move takes the first hit: a
// graphic on a canvas covers an area of the world.
void Pointers::FindHits(Vector2 screenPoint, Support::List<SceneObject*>& hits)
{
    hits.Clear();
    _world.Part<CanvasDrawer>().FindHits(screenPoint, hits);
    FindAreas(screenPoint, hits);
}

// Walks the cameras from last to first and stops at the first one that doesn't look to the screen,
// so the list must keep such cameras before the others. An object can appear twice, if two cameras
// show it or two of its areas contain the point.
void Pointers::FindAreas(Vector2 screenPoint, Support::List<SceneObject*>& hits)
{
    const std::vector<Camera*>& cameras = _world.Part<SceneDrawer>().Cameras();
    for (auto camera = cameras.rbegin(); camera != cameras.rend() && (*camera)->LooksToScreen(); ++camera) {
        const Vector2 point = (*camera)->ScreenToWorld(screenPoint).XY();
        // Hits from here on belong to this camera. Only they are sorted, so they stay behind those
        // of the cameras visited earlier.
        const int first = hits.Count();
        for (const PointerArea* area : _areas) {
            SceneObject& object = area->Object();
            // The shift is done before the "&". With a mask of 4, layer 2 gives 4 >> 2 = 1 and
            // passes, while layer 1 gives 2, whose lowest bit is 0.
            if (((*camera)->LayerMask() >> object.Layer() & 1) && area->Contains(point))
                hits.Add(&object);
        }
        // A lower Y comes first. The ids are swapped between the pairs, so that at the same Y the
        // higher id wins: 9 comes before 5. This keeps the order the same from frame to frame.
        std::sort(hits.begin() + first, hits.end(), [](const SceneObject* a, const SceneObject* b) {
            return std::pair(a->Position().Y, b->Id()) < std::pair(b->Position().Y, a->Id());
        });
    }
}

void Pointers::RunFrame()
{
    for (const InputEvent& event : _world.Part<Input>().Events())
        Take(event);
    // This second Move has no distance, so hold handlers see a Movement of zero.
    for (Pointer& pointer : _pointers) {
        // The objects below the pointer may have changed without a movement.
        Move(pointer, pointer.Position);
        Hover(pointer);
        if (pointer.IsDown)
            Tell(pointer.Event.Pressed, &PointerHoldHandler::OnPointerHold, pointer);
    }
}

// The comparison with Scroll relies on the order of the enum: the kinds up to Scroll are the ones
// that belong to a pointer. Hover runs before Press, so an object gets its enter event before the
// press.
void Pointers::Take(const InputEvent& input)
{
    if (input.What == InputEvent::Kind::AllLost) {
        for (Pointer& pointer : _pointers)
            Release(pointer, true);
    } else if (Pointer* pointer = input.What <= InputEvent::Kind::Scroll ? Find(input) : nullptr) {
        Move(*pointer, input.Position);
        // Comes first, since an object that loses its press to a drag gets the release before other events.
        if (input.What == InputEvent::Kind::PointerMove)
            Drag(*pointer);
        Hover(*pointer);
        if (input.What == InputEvent::Kind::PointerDown)
            Press(*pointer);
        else if (input.What == InputEvent::Kind::PointerUp)
            Release(*pointer, false);
        else if (input.What == InputEvent::Kind::Scroll)
            Scroll(*pointer, input.Scroll);
    }
    // A touch ends with its release, but the mouse stays in the list and keeps its hover state
    // between presses.
    std::erase_if(_pointers,
        [](const Pointer& pointer) { return pointer.Event.Pointer != InputEvent::Mouse && !pointer.IsDown; });
}

/// Null for a touch whose press was lost.
Pointers::Pointer* Pointers::Find(const InputEvent& input)
{
    for (Pointer& pointer : _pointers) {
        if (pointer.Event.Pointer == input.Pointer)
            return &pointer;
    }
    if (input.Pointer != InputEvent::Mouse && input.What != InputEvent::Kind::PointerDown)
        return nullptr;
    // The list keeps its elements in place, so the returned address stays valid when others are
    // added. Starting at the input's position makes the first Movement zero.
    return &_pointers.emplace_back(Pointer {.Event = {.Pointer = input.Pointer}, .Position = input.Position});
}

void Pointers::Move(Pointer& pointer, Vector2 position)
{
    // Needs the old position, so it comes before the next line, which also undoes changes that
    // handlers made to the event's position.
    pointer.Event.Movement = position - pointer.Position;
    pointer.Event.Position = pointer.Position = position;
    FindHits(position, _hits);
    pointer.Event.Hit = _hits.IsEmpty() ? nullptr : _hits.First();
}

void Pointers::Scroll(Pointer& pointer, Vector2 notches)
{
    pointer.Event.Scroll = notches;
    Tell(FindHandler<ScrollHandler>(pointer.Event.Hit.Get()), &ScrollHandler::OnScroll, pointer);
    // Cleared again so that later events of this pointer don't carry the old scroll distance.
    pointer.Event.Scroll = {};
}

void Pointers::Hover(Pointer& pointer)
{
    // There are no enter events during a drag.
    if (pointer.Event.IsDragging)
        return;
    // The handlers for exit and enter may sit on different objects, so the two are found and
    // remembered separately. The old object hears of the exit before the new one hears of the
    // enter.
    SceneObject* hit = pointer.Event.Hit.Get();
    SceneObject* exited = FindHandler<PointerExitHandler>(hit);
    SceneObject* entered = FindHandler<PointerEnterHandler>(hit);
    if (pointer.Left != exited) {
        Leave(pointer);
        pointer.Left = exited;
    }
    if (pointer.Entered != entered) {
        pointer.Entered = entered;
        Tell(pointer.Entered, &PointerEnterHandler::OnPointerEnter, pointer);
    }
}

void Pointers::Leave(Pointer& pointer)
{
    // The handle is emptied before the call, so an object is told only once that the pointer left
    // it.
    Tell(std::exchange(pointer.Left, {}), &PointerExitHandler::OnPointerExit, pointer);
}

void Pointers::Press(Pointer& pointer)
{
    // A second press without a release in between first ends the old one as lost. Without a
    // current press this does nothing.
    Release(pointer, true);
    PointerEvent& event = pointer.Event;
    SceneObject* hit = event.Hit.Get();
    pointer.IsDown = true;
    event.PressPosition = event.Position;
    // Set before the handlers run, since they may change both: Drag reads UsesThreshold and
    // Release reads CanClick.
    event.UsesThreshold = event.CanClick = true;
    pointer.Clicked = FindHandler<PointerClickHandler>(hit);
    event.Dragged = FindHandler<DragHandler>(hit);
    event.Pressed = FindHandler<PointerDownHandler>(hit);
    // An object that handles only the release still has to be remembered as pressed, or Release
    // would have nobody to tell.
    if (event.Pressed)
        Tell(event.Pressed, &PointerDownHandler::OnPointerDown, pointer);
    else
        event.Pressed = FindHandler<PointerUpHandler>(hit);
    Tell(event.Dragged, &InitializeDragHandler::OnInitializeDrag, pointer);
    // A press that can't become a click isn't held either.
    if (!event.CanClick)
        Tell(std::exchange(event.Pressed, {}), &PointerUpHandler::OnPointerUp, pointer);
}

void Pointers::Drag(Pointer& pointer)
{
    PointerEvent& event = pointer.Event;
    if (!pointer.IsDown || !event.Dragged)
        return;
    if (!event.IsDragging) {
        // With a threshold of 8, a press at (100, 100) and a move to (120, 100), the drag begins
        // at (108, 100), and the OnDrag that follows reports (120, 100).
        const Vector2 way = event.Position - event.PressPosition;
        const float threshold = event.UsesThreshold ? DragThreshold(_world.Part<Screen>()) : 0;
        if (way.Length() < threshold)
            return;
        // The drag begins where the pointer crossed the threshold, so that a fast one loses no distance.
        event.Position = event.PressPosition + way.Normalized() * threshold;
        BeginDrag(pointer);
        event.Position = pointer.Position;
    }
    Tell(event.Dragged, &DragHandler::OnDrag, pointer);
}

void Pointers::BeginDrag(Pointer& pointer)
{
    PointerEvent& event = pointer.Event;
    // If another object takes the drag, the pressed one gets its release and exit now. An object
    // that is both keeps its press and goes on getting hold events.
    if (event.Pressed != event.Dragged) {
        Tell(std::exchange(event.Pressed, {}), &PointerUpHandler::OnPointerUp, pointer);
        Leave(pointer);
        // Forgotten so that the object below the pointer gets a new enter event once the drag is
        // over.
        pointer.Entered = nullptr;
    }
    event.IsDragging = true;
    Tell(event.Dragged, &BeginDragHandler::OnBeginDrag, pointer);
}

void Pointers::Release(Pointer& pointer, bool isLost)
{
    // Clearing the flag first makes a repeated release harmless.
    if (!std::exchange(pointer.IsDown, false))
        return;
    PointerEvent& event = pointer.Event;
    event.IsLost = isLost;
    const SceneObject* met = FindHandler<PointerClickHandler>(event.Hit.Get());
    // Testing met keeps two missing click handlers from counting as a match.
    const bool isClick = !isLost && !event.IsDragging && event.CanClick && met && pointer.Clicked == met;
    Tell(event.Pressed, &PointerUpHandler::OnPointerUp, pointer);
    if (isClick)
        Tell(pointer.Clicked, &PointerClickHandler::OnPointerClick, pointer);
    if (event.IsDragging)
        Tell(event.Dragged, &EndDragHandler::OnEndDrag, pointer);
    // Reset only after the calls above, whose handlers can still read how the press ended.
    event.IsDragging = event.IsLost = false;
    event.Pressed = event.Dragged = nullptr;
    if (event.Pointer != InputEvent::Mouse)
        Leave(pointer);
}

/// A failure in one handler doesn't affect the others.
template <typename Handler>
void Pointers::Tell(const Handle<SceneObject>& object, PointerCall<Handler> call, Pointer& pointer)
{
    // A handle without an object is skipped, so callers needn't check for null.
    if (SceneObject* receiver = object.Get()) {
        ForEachHandler<Handler>(*receiver, [&](Handler& handler, Component& component) {
            Guarded(&component, [&] { (handler.*call)(pointer.Event); });
        });
    }
}

} // namespace Engine
