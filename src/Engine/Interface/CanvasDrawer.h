#pragma once

#include "Canvas.h"
#include "Engine/Drawing/Painter.h"

namespace Engine {

/// Draws the canvases over the cameras' pictures, and finds the graphics below a pointer.
class CanvasDrawer {
public:
    explicit CanvasDrawer(World& world);

    /// Adds the objects of the graphics at that pixel, front-most first.
    void FindHits(Vector2 screenPoint, Support::List<SceneObject*>& hits);

    // Canvases call these when they are enabled and disabled.
    void Add(Canvas& canvas) { _canvases.push_back(&canvas); }
    void Remove(Canvas& canvas) { std::erase(_canvases, &canvas); }

private:
    /// What a graphic inherits from the objects above it.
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
    /// The graphics of all canvases, the lowest first.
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
