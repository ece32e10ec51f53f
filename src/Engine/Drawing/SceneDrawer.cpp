/*
 * Draws the scene once per frame in the drawing phase, unless the painter is resting. Draw goes
 * through the sorted cameras, and DrawCamera collects the renderers that a camera sees, sorts them
 * from back to front and lets them draw themselves. Overlays follow in a last pass to the screen.
 * Renderers, groups and cameras are held as plain pointers, so they must be removed before they
 * are destroyed.
 */
#include "SceneDrawer.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/World.h"

#include <algorithm>

namespace Engine {

SceneDrawer::SceneDrawer(World& world) : _world(world)
{
    // The painter adds the loaders of everything that can be drawn.
    world.Part<Painter>();
    world.OnPhase(FramePhase::Drawing, [this] { Draw(); });
}

void SceneDrawer::AddOverlay(int order, std::function<void(Painter&)> draw)
{
    // Overlays of the same order are drawn in the order in which they were added.
    _overlays.emplace(order, std::move(draw));
}

void SceneDrawer::Add(SortingGroup& group)
{
    _groups[&group.Object()] = &group;
}

void SceneDrawer::Remove(SortingGroup& group)
{
    _groups.erase(&group.Object());
}

const std::vector<Camera*>& SceneDrawer::Cameras()
{
    // False sorts before true, so cameras with a texture come first. The id decides between equal
    // orders, since std::sort does not keep them in place.
    const auto keyOf
        = [](const Camera* camera) { return std::tuple(camera->LooksToScreen(), camera->Order(), camera->Id()); };
    std::sort(_cameras.begin(), _cameras.end(), [&](const Camera* a, const Camera* b) { return keyOf(a) < keyOf(b); });
    return _cameras;
}

void SceneDrawer::Draw()
{
    Painter& painter = _world.Part<Painter>();
    if (painter.IsResting())
        return;
    painter.BeginFrame();
    for (const Camera* camera : Cameras()) {
        if (camera->LooksToScreen() || camera->TargetTexture())
            DrawCamera(*camera);
    }
    // Cameras() has just sorted the list, so if the last camera does not look to the screen, none
    // does. Then the overlays get a black background.
    const bool isScreenEmpty = _cameras.empty() || !_cameras.back()->LooksToScreen();
    painter.Begin(nullptr, isScreenEmpty ? std::optional(Color::Black) : std::nullopt);
    for (const auto& [order, draw] : _overlays)
        Guarded(nullptr, [&] { draw(painter); });
    painter.End();
}

void SceneDrawer::DrawCamera(const Camera& camera)
{
    const Matrix4 toPixels = camera.WorldToPixels();
    size_t count = 0;
    for (Renderer* renderer : _renderers) {
        const SceneObject& object = renderer->Object();
        const float distance = toPixels.TransformPoint(object.Position()).Z;
        // A mask of 5 shows the layers 0 and 2. Only the object's position is tested against the
        // near and far distances, so its picture appears or vanishes as a whole.
        if (!(camera.LayerMask() >> object.Layer() & 1) || distance < camera.Near() || distance > camera.Far())
            continue;
        if (count == _entries.size())
            _entries.emplace_back();
        _entries[count].Drawn = renderer;
        FillKeys(_entries[count++]);
    }
    // Entries beyond count are left over from earlier cameras or frames and must stay out of the
    // sorting.
    std::sort(_entries.begin(), _entries.begin() + ptrdiff_t(count), IsBelow);

    Painter& painter = _world.Part<Painter>();
    // A screen camera with a fully transparent background keeps what earlier cameras have drawn.
    const bool clears = camera.TargetTexture() || camera.Background().A > 0;
    painter.Begin(camera.TargetTexture(), clears ? std::optional(camera.Background()) : std::nullopt);
    for (size_t i = 0; i < count; ++i) {
        Renderer& renderer = *_entries[i].Drawn;
        Guarded(&renderer, [&] { renderer.Draw(painter, toPixels); });
    }
    painter.End();
}

void SceneDrawer::FillKeys(Entry& entry) const
{
    const auto keyOf = [](const Sorted& sorted) {
        const SceneObject& object = sorted.Object();
        return Key {sorted.SortingLayer(), sorted.SortingOrder(), object.Position().Y, &object};
    };
    entry.Keys.clear();
    if (!_groups.empty()) {
        for (const SceneObject* object = &entry.Drawn->Object(); object; object = object->Parent()) {
            const auto group = _groups.find(object);
            if (group != _groups.end())
                entry.Keys.push_back(keyOf(*group->second));
        }
        // The walk went from the object up to its root, but IsBelow compares from the outermost
        // group inwards.
        std::reverse(entry.Keys.begin(), entry.Keys.end());
    }
    entry.Keys.push_back(keyOf(*entry.Drawn));
}

bool SceneDrawer::IsBelow(const Entry& a, const Entry& b)
{
    // A renderer of order 9 in a group of order 1 is below an ungrouped one of order 2, because 1
    // and 2 are compared first. Members of the same group have an equal first key and are decided
    // by the next one.
    for (size_t i = 0; i < std::min(a.Keys.size(), b.Keys.size()); ++i) {
        const Key &left = a.Keys[i], &right = b.Keys[i];
        if (left.Layer != right.Layer)
            return left.Layer < right.Layer;
        if (left.Order != right.Order)
            return left.Order < right.Order;
        // What is higher up in the world is drawn first and so lies behind.
        if (left.Height != right.Height)
            return left.Height > right.Height;
        if (left.Object != right.Object)
            return left.Object->ComesBefore(*right.Object);
    }
    return a.Drawn->Id() < b.Drawn->Id();
}

} // namespace Engine
