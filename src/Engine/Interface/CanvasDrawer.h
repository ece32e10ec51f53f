#pragma once

#include "Canvas.h"
#include "Engine/Drawing/Painter.h"

namespace Engine {

/// Draws the canvases over what the cameras show, and finds what lies below a pointer.
class CanvasDrawer {
public:
    explicit CanvasDrawer(World& world);

    /// Adds the graphics that a pointer at that pixel meets, the front-most first.
    void FindHits(Vector2 screenPoint, Support::List<SceneObject*>& hits);

    // Canvases tell when they are switched on and off.
    void Add(Canvas& canvas) { _canvases.push_back(&canvas); }
    void Remove(Canvas& canvas) { std::erase(_canvases, &canvas); }

private:
    /// What the objects above make of a graphic.
    struct Context {
        int Order = 0;
        float Alpha = 1;
        /// Index of the clip area, or -1.
        int Clip = -1;
        bool IsReachable = false;
        bool StopsPointers = true;
    };
    struct Entry {
        Engine::Graphic* Graphic;
        Context Above;
        int Place;
    };
    /// What is on the canvases, the lowest first.
    struct Listing {
        std::vector<Entry> Entries;
        std::vector<ClipArea> Clips;
    };

    void List(Listing& listing);
    static void AddBranch(Listing& listing, Rectangle& branch, Context context);
    static int AddClip(Listing& listing, const Rectangle& rectangle, float radius, int outerClip);

    void Rebuild();
    void Draw(Painter& painter);

    std::vector<Canvas*> _canvases;
    Listing _drawn;
    Listing _searched;
};

} // namespace Engine
