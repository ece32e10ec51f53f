#pragma once

#include "Camera.h"
#include "Renderer.h"

#include <functional>
#include <map>
#include <unordered_map>

namespace Engine {

/// Draws the frame: first the cameras that draw to a texture, then those that draw to the screen, then the overlays.
class SceneDrawer {
public:
    explicit SceneDrawer(World& world);

    /// Adds drawing on top of the cameras' pictures. Higher orders come later; the canvases have order 0.
    void AddOverlay(int order, std::function<void(Painter&)> draw);

    /// The enabled ones, in the order of drawing.
    const std::vector<Camera*>& Cameras();

    // Renderers, groups and cameras call these when they are enabled and disabled.
    void Add(Renderer& renderer) { _renderers.push_back(&renderer); }
    void Remove(Renderer& renderer) { std::erase(_renderers, &renderer); }
    void Add(Camera& camera) { _cameras.push_back(&camera); }
    void Remove(Camera& camera) { std::erase(_cameras, &camera); }
    void Add(SortingGroup& group);
    void Remove(SortingGroup& group);

private:
    /// The sorting key of something in the world.
    struct Key {
        int Layer;
        int Order;
        float Height;
        const SceneObject* Object;
    };
    struct Entry {
        Renderer* Drawn;
        /// The key of the outermost group that contains it, then those of the groups inside that one, then its own.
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
    /// Reused in every frame to avoid allocations.
    std::vector<Entry> _entries;
};

} // namespace Engine
