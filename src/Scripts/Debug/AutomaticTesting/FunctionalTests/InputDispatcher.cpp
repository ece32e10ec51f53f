/*
 * Turns a point on an element into a pointer event. The Fire methods choose the point and the
 * handler's method, and FireClickEvent converts the point to the screen, marks it and offers the
 * event to the objects found there. The target supplies only the position: if something else
 * covers it and handles the event, that object gets it.
 */
#include "InputDispatcher.h"

#include "Engine/Core/Scenes.h"
#include "Engine/Core/World.h"
#include "Engine/Pointer/Pointers.h"
#include "InputDrawer.h"
#include "Support/QorLog.h"

namespace Client {

using Engine::PointerEvent;
using Engine::Rectangle;
using Engine::SceneObject;
using Engine::Vector2;

void InputDispatcher::FireClickAt(const Rectangle& target)
{
    FireClickEvent(target.Area().Center(), target, &Engine::PointerClickHandler::OnPointerClick);
}

void InputDispatcher::FireClickDownAt(const Rectangle& target)
{
    FireClickEvent(target.Area().Center(), target, &Engine::PointerDownHandler::OnPointerDown);
}

void InputDispatcher::FireClickUpAt(const Rectangle& target)
{
    FireClickEvent(target.Area().Center(), target, &Engine::PointerUpHandler::OnPointerUp);
}

void InputDispatcher::FireBeginDragAt(Vector2 position, const Rectangle& domain)
{
    FireClickEvent(position, domain, &Engine::BeginDragHandler::OnBeginDrag);
}

void InputDispatcher::FireDragAt(Vector2 position, const Rectangle& domain)
{
    FireClickEvent(position, domain, &Engine::DragHandler::OnDrag);
}

// Alone among these methods in passing a movement; the events of the others carry zero.
void InputDispatcher::FireEndDragAt(Vector2 position, const Rectangle& domain, Vector2 delta)
{
    FireClickEvent(position, domain, &Engine::EndDragHandler::OnEndDrag, delta);
}

// Defined here and not in the header, so it is instantiated for the handler types used above.
template <typename Handler>
void InputDispatcher::FireClickEvent(
    Vector2 position, const Rectangle& target, Engine::PointerCall<Handler> call, Vector2 delta)
{
    Engine::World& world = Engine::World::Current();
    SceneObject* const canvas = world.Scenes().FindObject("Canvas");
    if (!canvas)
        throw Support::NullReferenceException("There is no canvas to touch");
    PointerEvent event;
    event.Position = ConvertLocalToScreen(position, target);
    event.Movement = delta;
    InputDrawer::DebugDrawInput(event.Position, *canvas);

    // Tries the hits in order until one handles the event. A null reference in a handler is only
    // logged and the next hit gets its turn, while other exceptions reach the caller.
    for (SceneObject* const hit : world.Part<Engine::Pointers>().FindHits(event.Position)) {
        event.Hit = hit;
        try {
            if (Engine::SendUp(hit, call, event))
                return;
        } catch (const Support::NullReferenceException& failure) {
            Support::QorLog::Warn(failure.Message());
        }
    }
}

Vector2 InputDispatcher::ConvertLocalToScreen(Vector2 coordinates, const Rectangle& domain)
{
    // Below a canvas the world's units are pixels.
    return domain.Object().ToWorld({coordinates.X, coordinates.Y, 0}).XY();
}

} // namespace Client
