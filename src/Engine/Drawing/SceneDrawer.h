#pragma once

#include "Camera.h"
#include "Renderer.h"

#include <functional>
#include <map>
#include <unordered_map>

namespace Engine {

/// Draws the frame: first the cameras with a texture as their target, then those that look to the screen, and over
/// their picture what else is on the screen.
class SceneDrawer {
public:
    explicit SceneDrawer(World& world);

    /// Draws on the screen after the cameras; higher orders come later. The canvases have order 0.
    void AddOverlay(int order, std::function<void(Painter&)> draw);

    /// Those that are switched on, the last drawn one last.
    const std::vector<Camera*>& Cameras();

    // Renderers, groups and cameras tell when they are switched on and off.
    void Add(Renderer& renderer) { _renderers.push_back(&renderer); }
    void Remove(Renderer& renderer) { std::erase(_renderers, &renderer); }
    void Add(Camera& camera) { _cameras.push_back(&camera); }
    void Remove(Camera& camera) { std::erase(_cameras, &camera); }
    void Add(SortingGroup& group);
    void Remove(SortingGroup& group);

private:
    /// What decides about the place among the things of the world.
    struct Key {
        int Layer;
        int Order;
        float Height;
        const SceneObject* Object;
    };
    struct Entry {
        Renderer* Drawn;
        /// Its own key, or that of the outermost group that it is in; then those of the groups inside of that one.
        std::vector<Key> Keys;
    };

    void Draw();
    void DrawCamera(const Camera& camera);
    void FillKeys(Entry& entry) const;
    static bool IsBelow(const Entry& a, const Entry& b);

    World& _world;
    std::vector<Renderer*> _renderers;
    std::vector<Camera*> _cameras;
    std::unordered_map<const SceneObject*, SortingGroup*> _groups;
    std::multimap<int, std::function<void(Painter&)>> _overlays;
    /// Kept from frame to frame, so that none of them takes memory.
    std::vector<Entry> _entries;
};

} // namespace Engine
