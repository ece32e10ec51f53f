/*
 * Flattens the trees of the enabled canvases into a list of graphics ordered from back to front,
 * each with the order, alpha, clip area and pointer settings inherited from above. The graphics
 * phase makes the list and rebuilds dirty meshes, and the overlay later draws from that same list.
 * Pointer searches make a list of their own, so a search between those two steps leaves the
 * frame's entries and clip areas alone.
 */
#include "CanvasDrawer.h"

#include "CanvasGroup.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/World.h"
#include "Engine/Drawing/SceneDrawer.h"
#include "Engine/Host/Screen.h"
#include "Graphic.h"

namespace Engine {

CanvasDrawer::CanvasDrawer(World& world)
{
    world.Part<Screen>().Changed.Subscribe([this] {
        // Loops over a copy, so that adding or removing a canvas during the fitting can't
        // invalidate the iteration.
        for (Canvas* canvas : std::vector(_canvases))
            canvas->FitToScreen();
    });
    world.OnPhase(FramePhase::Graphics, [this] { Rebuild(); });
    world.Part<SceneDrawer>().AddOverlay(0, [this](Painter& painter) { Draw(painter); });
}

void CanvasDrawer::List(Listing& listing)
{
    // Canvases of equal order are layered as they come in the tree, whatever the order in which
    // they were enabled.
    std::sort(_canvases.begin(), _canvases.end(),
        [](const Canvas* a, const Canvas* b) { return a->Object().ComesBefore(b->Object()); });
    listing.Entries.clear();
    listing.Clips.clear();
    for (const Canvas* canvas : _canvases) {
        if (canvas->IsOutermost())
            AddBranch(listing, *Rectangle::Of(canvas->Object()), {.Order = canvas->SortingOrder()});
    }
    // Place breaks ties, so no two entries compare equal and the unstable std::sort keeps tree
    // order within one sorting order.
    const auto isBelow = [](const Entry& a, const Entry& b) {
        return a.Above.Order != b.Above.Order ? a.Above.Order < b.Above.Order : a.Place < b.Place;
    };
    if (!std::is_sorted(listing.Entries.begin(), listing.Entries.end(), isBelow))
        std::sort(listing.Entries.begin(), listing.Entries.end(), isBelow);
}

// The context is passed by value: what a branch changes reaches its descendants but not its
// siblings. A disabled canvas leaves out its whole branch.
void CanvasDrawer::AddBranch(Listing& listing, Rectangle& branch, Context context)
{
    const Rectangle::Contents& found = branch.Found();
    if (const Canvas* canvas = found.Canvas) {
        if (!canvas->IsEnabled())
            return;
        if (canvas->OverridesSorting())
            context.Order = canvas->SortingOrder();
        const auto* raycaster = canvas->Object().Get<PointerRaycaster>();
        // Replaces the outer value instead of combining with it: a nested canvas without an
        // enabled raycaster can't be reached, even if the outer one can.
        context.IsReachable = raycaster && raycaster->IsEnabled();
    }
    if (const CanvasGroup* group = found.CanvasGroup; group && group->IsEnabled()) {
        // Nested groups multiply: 0.5 inside 0.5 gives 0.25.
        context.Alpha *= group->Alpha();
        context.StopsPointers &= group->BlocksPointers();
    }
    if (found.Graphic && found.Graphic->IsEnabled()) {
        listing.Entries.push_back({found.Graphic, context, int(listing.Entries.size())});
        if (!found.Graphic->IsMaskable())
            listing.Entries.back().Above.Clip = -1;
    }
    // Runs after the object's own graphic was listed, so a mask clips what is below it but not
    // that graphic.
    if (const Mask* mask = found.Mask; mask && mask->IsEnabled())
        context.Clip = AddClip(listing, branch, mask->Radius(), context.Clip);

    for (const SceneObject* child : branch.Object().Children()) {
        Rectangle* rectangle = child->IsActive() ? Rectangle::Of(*child) : nullptr;
        if (rectangle)
            AddBranch(listing, *rectangle, context);
    }
}

int CanvasDrawer::AddClip(Listing& listing, const Rectangle& rectangle, float radius, int outerClip)
{
    // Starts from a copy of the outer area, so nested masks intersect and the outer one stays
    // intact for its other graphics. Entries hold indexes because the vector may move its elements
    // as it grows.
    ClipArea clip = outerClip >= 0 ? listing.Clips[size_t(outerClip)] : ClipArea();
    clip.Cut(rectangle.WorldCorners(), radius * std::abs(rectangle.Object().Scale().X));
    listing.Clips.push_back(clip);
    return int(listing.Clips.size()) - 1;
}

void CanvasDrawer::FindHits(Vector2 screenPoint, Support::List<SceneObject*>& hits)
{
    List(_searched);
    // Goes backwards because the list starts with the lowest graphic.
    for (auto entry = _searched.Entries.rbegin(); entry != _searched.Entries.rend(); ++entry) {
        const Context& above = entry->Above;
        const Graphic& graphic = *entry->Graphic;
        const bool isClipped = above.Clip >= 0 && !_searched.Clips[size_t(above.Clip)].Contains(screenPoint);
        if (!above.IsReachable || !above.StopsPointers || isClipped || !graphic.IsPointerTarget()
            || !graphic.GetRectangle().Contains(screenPoint))
            continue;
        Guarded(&graphic, [&] {
            if (graphic.IsHit(screenPoint))
                hits.Add(&graphic.Object());
        });
    }
}

void CanvasDrawer::Rebuild()
{
    List(_drawn);
    for (const Entry& entry : _drawn.Entries) {
        // Updating one graphic may destroy another.
        if (entry.Graphic->IsAlive() && entry.Graphic->IsDirty())
            Guarded(entry.Graphic, [&] { entry.Graphic->Rebuild(); });
    }
}

void CanvasDrawer::Draw(Painter& painter)
{
    for (const auto& [graphic, above, place] : _drawn.Entries) {
        // A graphic may have been destroyed since the list was made.
        if (!graphic->IsAlive())
            continue;
        painter.Draw({
            .Shape = graphic->_mesh,
            .ToPixels = graphic->Object().LocalToWorld(),
            .Pictures = graphic->_pictures,
            .Tint = Color::White.WithAlpha(above.Alpha),
            .Look = graphic->_look.Get(),
            .Clip = above.Clip >= 0 ? &_drawn.Clips[size_t(above.Clip)] : nullptr,
            .Source = graphic,
            .Sprite = graphic->GetSprite(),
        });
    }
}

} // namespace Engine
