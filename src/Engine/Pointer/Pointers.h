#pragma once

#include "PointerHandlers.h"

#include <list>

namespace Engine {

class PointerArea;

/// Turns what the player does with fingers and mouse into events for the objects below them. Whoever wants to deliver
/// an event himself asks what lies at its place and uses Send or SendUp.
class Pointers {
public:
    explicit Pointers(World& world);

    /// What a pointer at that pixel meets, the front-most first: graphics, then areas of the world. The first one hides
    /// the others.
    Support::List<SceneObject*> FindHits(Vector2 screenPoint);

    // Areas tell when they are switched on and off.
    void Add(PointerArea& area) { _areas.push_back(&area); }
    void Remove(PointerArea& area) { std::erase(_areas, &area); }

private:
    /// A finger on the screen, or the mouse.
    struct Pointer {
        PointerEvent Event;
        /// Where it is, whatever handlers made of the event.
        Vector2 Position;
        bool IsDown = false;
        /// Who gets the click when the release meets it again.
        Handle<SceneObject> Clicked;
        /// Who was told that the pointer came, and who has to hear when it leaves.
        Handle<SceneObject> Entered;
        Handle<SceneObject> Left;
    };

    void RunFrame();
    void Take(const InputEvent& input);
    Pointer* Find(const InputEvent& input);

    /// Puts it there and finds what lies below it now.
    void Move(Pointer& pointer, Vector2 position);
    /// Tells who is left and entered.
    void Hover(Pointer& pointer);
    void Leave(Pointer& pointer);

    void Press(Pointer& pointer);
    void Drag(Pointer& pointer);
    void BeginDrag(Pointer& pointer);
    void Scroll(Pointer& pointer, Vector2 notches);
    /// Lost ones make no click.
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
