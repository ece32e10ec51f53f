#pragma once

#include "PointerHandlers.h"

#include <list>

namespace Engine {

class PointerArea;

/// Turns touches and the mouse into events for the objects below them. Code that sends events itself can use FindHits,
/// Send and SendUp.
class Pointers {
public:
    explicit Pointers(World& world);

    /// The objects at that pixel, front-most first: graphics, then areas of the world. Only the first one gets events.
    Support::List<SceneObject*> FindHits(Vector2 screenPoint);

    // Areas call these when they are enabled and disabled.
    void Add(PointerArea& area) { _areas.push_back(&area); }
    void Remove(PointerArea& area) { std::erase(_areas, &area); }

private:
    /// A finger on the screen, or the mouse.
    struct Pointer {
        PointerEvent Event;
        /// Its position, unaffected by handlers that change the event.
        Vector2 Position;
        bool IsDown = false;
        /// The object that gets the click if the release hits it again.
        Handle<SceneObject> Clicked;
        /// The object that got the enter event and will get the exit event.
        Handle<SceneObject> Entered;
        Handle<SceneObject> Left;
    };

    void RunFrame();
    void Take(const InputEvent& input);
    Pointer* Find(const InputEvent& input);

    /// Moves the pointer and finds the object below it.
    void Move(Pointer& pointer, Vector2 position);
    /// Sends exit and enter events.
    void Hover(Pointer& pointer);
    void Leave(Pointer& pointer);

    void Press(Pointer& pointer);
    void Drag(Pointer& pointer);
    void BeginDrag(Pointer& pointer);
    void Scroll(Pointer& pointer, Vector2 notches);
    /// A lost pointer makes no click.
    void Release(Pointer& pointer, bool isLost);

    void FindHits(Vector2 screenPoint, Support::List<SceneObject*>& hits);
    void FindAreas(Vector2 screenPoint, Support::List<SceneObject*>& hits);
    template <typename Handler> void Tell(const Handle<SceneObject>&, PointerCall<Handler> call, Pointer& pointer);

    World& _world;
    std::vector<PointerArea*> _areas;
    std::list<Pointer> _pointers;
    Support::List<SceneObject*> _hits;
};

} // namespace Engine
