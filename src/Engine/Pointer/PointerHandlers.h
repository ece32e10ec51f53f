#pragma once

#include "PointerEvent.h"

namespace Engine {

// A component takes part in an event by implementing its interface. An event goes to the object that was hit or the
// nearest one above it with a handler of that kind, and there to all of them.

struct PointerEnterHandler {
    virtual ~PointerEnterHandler() = default;
    virtual void OnPointerEnter(PointerEvent& event) = 0;
};

/// Moving between objects below the same handler is no exit.
struct PointerExitHandler {
    virtual ~PointerExitHandler() = default;
    virtual void OnPointerExit(PointerEvent& event) = 0;
};

struct PointerDownHandler {
    virtual ~PointerDownHandler() = default;
    virtual void OnPointerDown(PointerEvent& event) = 0;
};

/// Sent to the object that handled the press.
struct PointerUpHandler {
    virtual ~PointerUpHandler() = default;
    virtual void OnPointerUp(PointerEvent& event) = 0;
};

/// Every frame while the pointer that pressed it is down, wherever it is.
struct PointerHoldHandler {
    virtual ~PointerHoldHandler() = default;
    virtual void OnPointerHold(PointerEvent& event) = 0;
};

/// Sent when press and release hit the same handler and no drag began in between.
struct PointerClickHandler {
    virtual ~PointerClickHandler() = default;
    virtual void OnPointerClick(PointerEvent& event) = 0;
};

/// Sent at the press, before it is known whether a drag follows.
struct InitializeDragHandler {
    virtual ~InitializeDragHandler() = default;
    virtual void OnInitializeDrag(PointerEvent& event) = 0;
};

struct BeginDragHandler {
    virtual ~BeginDragHandler() = default;
    virtual void OnBeginDrag(PointerEvent& event) = 0;
};

/// The object that handles this gets all events of the drag, wherever the pointer and the object go.
struct DragHandler {
    virtual ~DragHandler() = default;
    virtual void OnDrag(PointerEvent& event) = 0;
};

struct EndDragHandler {
    virtual ~EndDragHandler() = default;
    virtual void OnEndDrag(PointerEvent& event) = 0;
};

struct ScrollHandler {
    virtual ~ScrollHandler() = default;
    virtual void OnScroll(PointerEvent& event) = 0;
};

/// A kind of event, as &PointerClickHandler::OnPointerClick.
template <typename Handler> using PointerCall = void (Handler::*)(PointerEvent&);

/// Whether the object is active and one of its enabled components handles that kind.
template <typename Handler> bool Handles(const SceneObject& object)
{
    for (Component* component : object.Components()) {
        if (component->IsActiveAndEnabled() && dynamic_cast<Handler*>(component))
            return true;
    }
    return false;
}

/// Calls the function with each handler of that kind on one object, and the component that implements it; false when
/// there is none.
template <typename Handler, typename Function> bool ForEachHandler(const SceneObject& object, Function function)
{
    // Collected first, since a call may add or remove components.
    std::vector<std::pair<Handler*, Component*>> handlers;
    for (Component* component : object.Components()) {
        if (auto* handler = component->IsActiveAndEnabled() ? dynamic_cast<Handler*>(component) : nullptr)
            handlers.emplace_back(handler, component);
    }
    for (const auto& [handler, component] : handlers) {
        if (component->IsActiveAndEnabled())
            function(*handler, *component);
    }
    return !handlers.empty();
}

/// Sends an event to one object; false when it has no handler of that kind. Exceptions reach the caller.
template <typename Handler> bool Send(const SceneObject& object, PointerCall<Handler> call, PointerEvent& event)
{
    return ForEachHandler<Handler>(object, [&](Handler& handler, Component&) { (handler.*call)(event); });
}

/// The object or the nearest one above it that handles that kind, or null.
template <typename Handler> SceneObject* FindHandler(SceneObject* object)
{
    while (object && !Handles<Handler>(*object))
        object = object->Parent();
    return object;
}

/// Sends an event to the object that FindHandler finds, and returns it.
template <typename Handler> SceneObject* SendUp(SceneObject* object, PointerCall<Handler> call, PointerEvent& event)
{
    SceneObject* receiver = FindHandler<Handler>(object);
    if (receiver)
        Send(*receiver, call, event);
    return receiver;
}

} // namespace Engine
