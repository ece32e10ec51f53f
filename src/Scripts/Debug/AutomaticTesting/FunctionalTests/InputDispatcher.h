#pragma once

#include "Engine/Interface/Rectangle.h"
#include "Engine/Pointer/PointerHandlers.h"

namespace Client {

/// Sends pointer events to elements of the screen, one at a time: a click without a press, a drag without a movement.
/// The front-most object that handles the event gets it.
///
/// Positions are in the element's own space. A red mark shows them for two seconds.
class InputDispatcher {
public:
    // In the middle of the element.

    static void FireClickAt(const Engine::Rectangle& target);
    static void FireClickDownAt(const Engine::Rectangle& target);
    static void FireClickUpAt(const Engine::Rectangle& target);

    static void FireBeginDragAt(Engine::Vector2 position, const Engine::Rectangle& domain);
    static void FireDragAt(Engine::Vector2 position, const Engine::Rectangle& domain);
    static void FireEndDragAt(Engine::Vector2 position, const Engine::Rectangle& domain, Engine::Vector2 delta);

    template <typename Handler>
    static void FireClickEvent(Engine::Vector2 position, const Engine::Rectangle& target,
        Engine::PointerCall<Handler> call, Engine::Vector2 delta = {});

    static Engine::Vector2 ConvertLocalToScreen(Engine::Vector2 coordinates, const Engine::Rectangle& domain);
};

} // namespace Client
