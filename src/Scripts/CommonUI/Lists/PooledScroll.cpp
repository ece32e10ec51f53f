/*
 * Keeps a list scrollable while just the entries in sight hold a cell from the pool. OnFrame walks
 * through the entries, measures them with one reference cell, stores their positions and then
 * resizes the content. A vertical list stacks rows from the top or the bottom; a horizontal one
 * focuses the cell nearest to the middle and lets it grow over several frames. Scrolling to an
 * entry relies on the stored positions and the content's size, so a layout has to come first.
 */
#include "CommonUI/Lists/PooledScroll.h"

#include "Engine/Core/World.h"
#include "QorCore/Tasks/Task.h"
#include "QorCore/UI/UiTools.h"

#include <algorithm>
#include <cmath>

namespace Client {

using Engine::Axis;
using Engine::Edge;
using Engine::Rectangle;
using Engine::Vector2;
using QorCore::Task;

// The pool is built from the content and the axis, which are members declared before it, so their
// order in the class matters.
ScrollListBase::ScrollListBase(const Engine::SceneObject& cellTemplate, Engine::ScrollView& scroller,
    bool isNonMaskable, std::function<void(int)> onCreateEntry)
    : _template(cellTemplate),
      _scroller(scroller),
      _contentArea(scroller.Content()),
      _isVertical(scroller.IsVertical()),
      _startsFromBottom(_contentArea->Pivot().Y == 0),
      _onCreateEntry(std::move(onCreateEntry)),
      _pool(cellTemplate, _contentArea->Object(), _isVertical ? Axis::Horizontal : Axis::Vertical, !isNonMaskable)
{
    QorCore::UiTools::DestroyAllChildrenImmediate(_contentArea->Object());
}

const Rectangle& ScrollListBase::ViewPort() const
{
    return _scroller->Viewport() ? *_scroller->Viewport() : ScrollArea();
}

// ---- Cells ---------------------------------------------------------------------------------------------------------

void ScrollListBase::FillPool()
{
    // The count is fractional and rounds up: 3.2 makes four cells. The last one made becomes the
    // reference.
    for (float made = 0, visible = EstimateVisibleCount(); made < visible; ++made)
        _referenceComponent = _pool.Add();
}

float ScrollListBase::EstimateVisibleCount() const
{
    if (Count() == 0)
        return 0;
    auto& cell = _template->Require<IScrollListCell>();
    float visible = 0;
    if (_isVertical) {
        float sum = 0;
        for (int i = 0; i < Count(); ++i)
            sum += float(HeightOf(i, cell) + cell.Spacing());
        visible = ScrollArea().Size().Y / (sum / float(Count()) + float(cell.Spacing()));
    } else {
        visible = ScrollArea().Size().X / float(cell.MinSize() + cell.Spacing());
    }
    return std::min(float(Count()), std::max(1.0f, visible));
}

IScrollListCell& ScrollListBase::ReferenceComponent()
{
    if (!_referenceComponent)
        _referenceComponent = _pool.Add();
    return static_cast<IScrollListCell&>(*_referenceComponent.Component());
}

void ScrollListBase::ShowEntry(int index)
{
    Place& place = PlaceOf(index);
    if (place.IsVisible())
        return;
    place.Cell = _pool.Take();
    Configure(index, place.Cell);
    if (_onCreateEntry)
        _onCreateEntry(index);
}

void ScrollListBase::HideEntry(int index)
{
    _pool.Return(std::exchange(PlaceOf(index).Cell, {}));
}

// ---- Layout --------------------------------------------------------------------------------------------------------

void ScrollListBase::OnFrame()
{
    // After entries were removed, the focus falls back to the last one, or to -1 in an empty list.
    _focusedIndex = std::min(_focusedIndex, Count() - 1);
    if (_isVertical)
        UpdateVerticalScroll();
    else
        UpdateHorizontalScroll();
}

void ScrollListBase::UpdateVerticalScroll()
{
    const Vector2 view = ScrollArea().Size();
    const float top = TopLeftInWindow(*_contentArea).Y, bottom = top - _contentArea->Size().Y;
    IScrollListCell& reference = ReferenceComponent();
    // The height of a text depends on the width of the row.
    _referenceComponent.Rectangle().SetSize(Axis::Horizontal, view.X);
    // Three rows of 40 with a spacing of 10 get the positions 10, 60 and 110, and end at 160. A
    // list that begins at the bottom places its last entry first, so entry 2 gets 10 and entry 0
    // gets 110.
    float offset = float(reference.Spacing());
    for (int i = 0, count = Count(); i < count; ++i) {
        const int index = _startsFromBottom ? count - 1 - i : i;
        const float height = float(HeightOf(index, reference));
        PlaceOf(index).Position = offset;
        const float middle = offset + height / 2;
        const float distance = _startsFromBottom ? bottom + middle : top - middle;
        if (std::abs(distance) < (view.Y + height) / 2)
            PlaceRow(index);
        else
            HideEntry(index);
        offset += height + float(reference.Spacing());
    }
    _contentArea->SetSize({view.X, std::max(ViewPort().Size().Y, offset)});
}

/// A visible row.
void ScrollListBase::PlaceRow(int index)
{
    ShowEntry(index);
    const Place& place = PlaceOf(index);
    auto& cell = static_cast<IScrollListCell&>(*place.Cell.Component());
    // The positions came from the reference cell, yet here the row's own component measures. Both
    // must give the same height, or rows overlap or leave gaps.
    place.Cell.Rectangle().SetInset(
        _startsFromBottom ? Edge::Bottom : Edge::Top, place.Position, float(HeightOf(index, cell)));
    // The content gets its width after the rows.
    place.Cell.Rectangle().SetInset(Edge::Left, 0, ScrollArea().Size().X);
}

void ScrollListBase::UpdateHorizontalScroll()
{
    const Vector2 view = ScrollArea().Size();
    const float left = TopLeftInWindow(*_contentArea).X;
    const int previousFocus = _focusedIndex;
    int focus = Count() == 0 ? -1 : 0;
    float nearest = std::numeric_limits<float>::max();
    float offset = 0;
    for (int i = 0; i < Count(); ++i) {
        Place& place = PlaceOf(i);
        // Comes before SizeOf, which derives the width from the phase. A focus that changes below
        // makes its cell grow from the next layout on.
        Grow(place.Phase, i == previousFocus);
        place.Position = offset;
        const float size = SizeOf(i);
        const float distance = std::abs(left + offset + size / 2);
        if (distance < nearest) {
            nearest = distance;
            focus = i;
        }
        if (distance - size / 2 > view.X / 2) {
            HideEntry(i);
        } else {
            ShowEntry(i);
            place.Cell.Rectangle().SetInset(Edge::Top, 0, view.Y);
            place.Cell.Rectangle().SetInset(Edge::Left, offset, size);
            static_cast<IScrollListCell&>(*place.Cell.Component()).SetPhase(place.Phase);
        }
        offset += size + float(ReferenceComponent().Spacing());
    }
    // No spacing follows the last cell: three cells of 100 with 10 between them leave the offset
    // at 330 and give 320. In an empty list the limit prevents a negative width.
    _contentArea->SetSize({std::max(0.0f, offset - float(ReferenceComponent().Spacing())), view.Y});
    // Last, since subscribers may lay the list out again.
    _focusedIndex = focus;
    if (focus != previousFocus && focus >= 0)
        FocusChanged.Fire(focus);
}

/// Moves a cell's phase towards its target, but not in a long frame, such as the first after a pause.
void ScrollListBase::Grow(float& phase, bool isFocused) const
{
    constexpr float LongestFrame = 0.5f;
    const float seconds = Engine::World::Current().Clock().UnscaledDeltaTime();
    const float duration = _template->Require<IScrollListCell>().ScaleDuration();
    if (seconds >= LongestFrame || duration <= 0)
        return;
    const float target = isFocused ? 1 : 0, step = seconds / duration;
    // With 0.05 seconds passed and a duration of 0.2, the step is 0.25: a focused cell at 0.5 gets
    // 0.75, and one at 0.9 stops at 1.
    phase = std::clamp(target, phase - step, phase + step);
}

/// The width of a cell.
float ScrollListBase::SizeOf(int index)
{
    IScrollListCell& cell = ReferenceComponent();
    const int fixed = WidthOf(index, cell);
    if (fixed >= 1)
        return float(fixed);
    // Between sizes of 100 and 160, a phase of 0.5 gives 130.
    const float phase = std::clamp(PlaceOf(index).Phase, 0.0f, 1.0f);
    return float(cell.MinSize()) + float(cell.MaxSize() - cell.MinSize()) * phase;
}

// ---- Scrolling -----------------------------------------------------------------------------------------------------

void ScrollListBase::SetNormalizedPosition(float position)
{
    _scroller->SetNormalizedPosition(_isVertical ? Axis::Vertical : Axis::Horizontal, position);
}

float ScrollListBase::GetNormalizedPosition(int index)
{
    if (Count() < 2)
        return _isVertical ? 1 : 0;
    const Axis axis = _isVertical ? Axis::Vertical : Axis::Horizontal;
    const float view = Along(ViewPort().Size(), axis), room = Along(_contentArea->Size(), axis) - view;
    const float size = _isVertical ? float(HeightOf(index, ReferenceComponent())) : SizeOf(index);
    // Position 300, size 100, a view of 400 and a content of 1000 give (300 - 150) / 600, or 0.25
    // from where the list begins, thus 0.75 if that is the top.
    const float place = room > 0 ? std::clamp((PlaceOf(index).Position - (view - size) / 2) / room, 0.0f, 1.0f) : 0;
    return _isVertical && !_startsFromBottom ? 1 - place : place;
}

void ScrollListBase::ScrollToIndexImmediate(int index)
{
    _focusedIndex = index;
    for (int i = 0; i < Count(); ++i)
        PlaceOf(i).Phase = i == index ? 1 : 0;
    // The first layout supplies the positions and the content's size for the scroll position; the
    // second shows the cells that are in sight there.
    OnFrame();
    SetNormalizedPosition(GetNormalizedPosition(index));
    OnFrame();
}

Engine::Routine ScrollListBase::ScrollToIndexRoutine(int targetIndex, float maxDuration, float durationPerIndexDistance)
{
    if (targetIndex >= Count())
        co_return;
    OnFrame();
    // The list may be destroyed while the task runs, so the callbacks and the code after the tween
    // reach it through a weak pointer.
    const std::weak_ptr<ScrollListBase*> list = _self;
    Task::Current().AddFinalizer([list, targetIndex] {
        const auto self = list.lock();
        if (!self || !(*self)->_scroller)
            return;
        (*self)->_scroller->SetEnabled(true);
        if (targetIndex < (*self)->Count())
            (*self)->SetNormalizedPosition((*self)->GetNormalizedPosition(targetIndex));
    });
    if (!_isVertical)
        throw Support::Exception("Not implemented!");

    const float start = _scroller->NormalizedPosition(Axis::Vertical), target = GetNormalizedPosition(targetIndex);
    if (std::abs(start - target) < 0.001f)
        co_return;
    // At 0.1 for each entry, going from 2 to 10 takes 0.8 seconds unless maxDuration is less.
    // Dragging a vertical list doesn't move its focus, so the distance counts from the entry last
    // scrolled to.
    const float duration
        = std::min(maxDuration, durationPerIndexDistance * float(std::abs(targetIndex - _focusedIndex)));
    _scroller->SetEnabled(false);
    // Slows down towards the end: at a phase of 0.5 it has covered 0.75 of the way.
    const auto move = [list, start, target](float phase) {
        const auto self = list.lock();
        if (!self)
            return;
        (*self)->SetNormalizedPosition(start + (target - start) * (1 - (1 - phase) * (1 - phase)));
        (*self)->_scroller->Changed.Fire({});
    };
    co_yield Task::SoftTween(duration, move);
    if (const auto self = list.lock()) {
        (*self)->_scroller->SetEnabled(true);
        (*self)->_focusedIndex = targetIndex;
    }
}

void ScrollListBase::AdjustVerticalPosition(float offset)
{
    constexpr float NearEnd = 0.1f;
    _scroller->Stop();
    const float position = _scroller->NormalizedPosition(Axis::Vertical);
    const float room = _contentArea->Size().Y - ScrollArea().Size().Y;
    // Near the bottom the shift is limited to what is left: 0.05 of a room of 1000 leaves 50, so
    // an offset of 80 becomes 50. Beyond the end, at -0.02, it becomes -20 and pulls the list
    // back.
    if (offset > 0 && std::abs(position) < NearEnd)
        offset = std::min(position * room, offset);
    else if (offset < 0 && std::abs(position) > 1 - NearEnd)
        offset = std::max((position - 1) * room, offset);
    _contentArea->SetAnchoredPosition(_contentArea->AnchoredPosition() + Vector2(0, offset));
    OnFrame();
}

} // namespace Client
