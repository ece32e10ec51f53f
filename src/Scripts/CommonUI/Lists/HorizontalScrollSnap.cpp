/*
 * Snaps a scroll view's content to a page after a drag or on request. A drag stops a running move,
 * and its end chooses a target, which OnFrame then approaches until it is reached. The target and
 * the moving flag are shared by these steps. Page widths come from the current viewport, so they
 * follow its size.
 */
#include "CommonUI/Lists/HorizontalScrollSnap.h"

#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "QorCore/Time/TimeProvider.h"

namespace Client {

using QorCore::TimeProvider;

DESCRIBE_CLASS(HorizontalScrollSnap)
{
    describe.Field("speed", &HorizontalScrollSnap::_speed).Requires<Engine::ScrollView>();
}

Engine::SceneObject& HorizontalScrollSnap::Content() const
{
    return Object().Require<Engine::ScrollView>().Content()->Object();
}

int HorizontalScrollSnap::ScrollerWidth() const
{
    const Engine::Rectangle* const viewport = Object().Require<Engine::ScrollView>().Viewport();
    // Without a viewport the object's own rectangle counts. The width is cut to a whole number.
    return int((viewport ? viewport : Engine::Rectangle::Of(Object()))->Size().X);
}

void HorizontalScrollSnap::Initialize(int itemCount, int spacing)
{
    _itemsCount = itemCount;
    _spacing = spacing;
}

void HorizontalScrollSnap::SelectItem(int index, bool animated)
{
    _movingToTarget = animated;
    _xPositionTarget = FindPositionToSnap(index);
    if (!animated)
        MoveTo(_xPositionTarget);
}

float HorizontalScrollSnap::FindClosestPositionToSnap(float position) const
{
    int page = 0;
    const auto distance = [&](int candidate) { return std::abs(position + float(candidate * PageWidth())); };
    while (page + 1 < _itemsCount && distance(page + 1) <= distance(page))
        ++page;
    return FindPositionToSnap(page);
}

void HorizontalScrollSnap::OnBeginDrag(Engine::PointerEvent& event)
{
    _finger = event.Pointer;
    // Listeners run before the flag is cleared, so MovingToTarget still tells them whether the
    // drag interrupts a move. An animated SelectItem made by a listener is cancelled by the next
    // line.
    OnDragStarted.Fire();
    _movingToTarget = false;
    _dragStartX = Content().LocalPosition().X;
    _dragStartTime = TimeProvider::Instance().SecondsSinceStartup();
}

void HorizontalScrollSnap::OnEndDrag(Engine::PointerEvent& event)
{
    // The end of a drag by an earlier finger is ignored while a later one holds the view.
    if (event.Pointer != _finger)
        return;
    constexpr double FastSwipeMaxTime = 0.4;
    constexpr float FastSwipeThreshold = 80;
    const float x = Content().LocalPosition().X;
    const bool isFast = TimeProvider::Instance().SecondsSinceStartup() - _dragStartTime <= FastSwipeMaxTime
        && std::abs(x - _dragStartX) > FastSwipeThreshold;
    const auto page = float(PageWidth());
    _movingToTarget = true;
    // A fast swipe counts one page from where the drag began, however short it was. With a
    // viewport of 1000 and a spacing of 20, a swipe to the left from page 1 at -1520 aims at
    // -2540, which is page 2 if there is one.
    _xPositionTarget = FindClosestPositionToSnap(isFast ? _dragStartX + (x > _dragStartX ? page : -page) : x);
}

void HorizontalScrollSnap::OnFrame()
{
    constexpr float SmallestStep = 2;
    if (!_movingToTarget)
        return;
    const float x = Content().LocalPosition().X, way = _xPositionTarget - x;
    // At a speed of 10 and 60 frames a second this is a sixth of the remaining way. The limit of 1
    // keeps a long frame from overshooting, and unscaled time keeps the move going while the game
    // is paused.
    const float share = std::clamp(_speed * Engine::World::Current().Clock().UnscaledDeltaTime(), 0.0f, 1.0f);
    float step = way * share;
    // Shares of a short way would shrink endlessly, so a step is at least 2 units, or the whole
    // rest if that is less.
    if (std::abs(step) < SmallestStep)
        step = std::clamp(way, -SmallestStep, SmallestStep);
    // With less than 1 unit left the move ends, and the content is put exactly on the target.
    _movingToTarget = std::abs(way - step) >= 1;
    MoveTo(_movingToTarget ? x + step : _xPositionTarget);
}

void HorizontalScrollSnap::OnDisable()
{
    // No frames follow while the component is off, so an unfinished move is completed at once
    // instead of resting between pages.
    if (std::exchange(_movingToTarget, false))
        MoveTo(_xPositionTarget);
}

} // namespace Client
