#pragma once

#include "Canvas.h"
#include "Engine/Drawing/Painter.h"

namespace Engine {

/// Draws the canvases over what the cameras show, and finds what lies below a pointer.
class CanvasDrawer {
public:
    explicit CanvasDrawer(World& world);

    /// The graphics that a pointer at that pixel meets, the front-most first. The first one blocks the others and all
    /// of the world.
    Support::List<Graphic*> FindHits(Vector2 screenPoint);

    // Canvases tell when they are switched on and off.
    void Add(Canvas& canvas) { _canvases.push_back(&canvas); }
    void Remove(Canvas& canvas) { std::erase(_canvases, &canvas); }

private:
    /// A graphic with what the objects above it make of it.
    struct Entry {
        Engine::Graphic* Graphic;
        int Order;
        float Alpha;
        /// Index of its clip area, or -1.
        int Clip;
        bool StopsPointers;
    };

    /// Lists what is on the canvases now, the lowest first.
    void Collect();
    void Rebuild();
    void Draw(Painter& painter);

    World& _world;
    std::vector<Canvas*> _canvases;
    std::vector<Entry> _entries;
    std::vector<ClipArea> _clips;
};

} // namespace Engine
