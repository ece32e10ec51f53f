/*
 * Lays out cells of differing sizes in rows that wrap at the view's width, and gives pooled
 * objects just to the entries near the view. Calculate sets the entries' places and the size of
 * the content; OnFrame compares these places with the scroll position, shows or hides the entries,
 * and calculates again when the view's width has changed. ScrollToIndex reads the same places, so
 * they must be calculated before it is called.
 */
#include "CommonUI/Lists/PooledGridScroll.h"

#include "QorCore/UI/UiTools.h"

#include <algorithm>
#include <cmath>

namespace Client {

using Engine::Axis;
using Engine::Edge;
using Engine::Vector2;

// Entries can't be laid out here, since Count and PlaceOf are pure virtual until the derived class
// is constructed; its constructor does that.
GridScrollBase::GridScrollBase(Engine::ScrollView& scroller, bool isVertical, std::function<void(int)> onCreateEntry,
    const GridPadding& padding, const GridSpacing& spacing)
    : _scroller(scroller),
      _content(scroller.Content()),
      _isVertical(isVertical),
      _onCreateEntry(std::move(onCreateEntry)),
      _padding(padding),
      _spacing(spacing)
{
    QorCore::UiTools::DestroyAllChildrenImmediate(_content->Object());
}

void GridScrollBase::SetNormalizedPosition(float position)
{
    _scroller->SetNormalizedPosition(_isVertical ? Axis::Vertical : Axis::Horizontal, position);
}

void GridScrollBase::ScrollToIndex(int index)
{
    // For a view of 400, a content of 1000 and an entry at Y 300 that is 100 high, (350 - 200) /
    // 600 is 0.25 from the top, thus 0.75, as 1 is the upper end.
    const Place& place = PlaceOf(index);
    const Vector2 content = _content->Size(), view = Engine::Rectangle::Of(_scroller->Object())->Size();
    const auto share = [](float middle, float content, float view) {
        return content > view ? std::clamp((middle - view / 2) / (content - view), 0.0f, 1.0f) : 0.0f;
    };
    SetNormalizedPosition(_isVertical ? 1 - share(float(place.Y) + float(place.Height) / 2, content.Y, view.Y)
                                      : share(float(place.X) + float(place.Width) / 2, content.X, view.X));
    // Shows the cell at the new position right away, because ScrollTo dereferences its component
    // next.
    OnFrame();
}

void GridScrollBase::Calculate()
{
    _viewWidth = Engine::Rectangle::Of(_scroller->Object())->Size().X;
    int x = _padding.Left, y = _padding.Top, rowHeight = 0, right = 0;
    for (int i = 0; i < Count(); ++i) {
        const IGridScrollEntryConfig& config = ConfigOf(i);
        const int width = config.Width(), height = config.Height();
        // With a view of 300, paddings of 10, a spacing of 5 and cells 90 wide, three fit exactly
        // (200 + 90 + 10); the fourth would begin at 295 and wraps.
        if (_viewWidth < float(x + width + _padding.Right)) {
            y += rowHeight + _spacing.Y;
            x = _padding.Left;
            rowHeight = height;
        }
        Place& place = PlaceOf(i);
        place.X = x;
        place.Y = y;
        place.Width = width;
        place.Height = height;
        if (place.IsVisible())
            place.PutCell();
        right = std::max(right, x + width);
        rowHeight = std::max(rowHeight, height);
        x += width + _spacing.X;
    }
    _content->SetSize({float(right + _padding.Right), float(y + rowHeight + _padding.Bottom)});
}

void GridScrollBase::OnFrame()
{
    const Vector2 view = Engine::Rectangle::Of(_scroller->Object())->Size();
    if (view.X != _viewWidth)
        Calculate();
    // Cells appear a little early, since some are drawn beyond their rectangle.
    const Vector2 reach = view / 2 + Vector2(0, float(std::max(_padding.Top, _padding.Bottom)));
    const Vector2 corner = TopLeftInWindow(*_content);
    for (int i = 0; i < Count(); ++i) {
        const Place& place = PlaceOf(i);
        const Vector2 half = {float(place.Width) / 2, float(place.Height) / 2};
        const Vector2 middle = corner + Vector2(float(place.X) + half.X, -float(place.Y) - half.Y);
        if (std::abs(middle.X) - half.X > reach.X || std::abs(middle.Y) - half.Y > reach.Y)
            HideEntry(i);
        else
            ShowEntry(i);
    }
}

void GridScrollBase::Place::PutCell() const
{
    Cell.Rectangle().SetInset(Edge::Left, float(X), float(Width));
    Cell.Rectangle().SetInset(Edge::Top, float(Y), float(Height));
}

void GridScrollBase::ShowEntry(int index)
{
    Place& place = PlaceOf(index);
    if (place.IsVisible())
        return;
    place.Cell = GetPoolForTemplate(ConfigOf(index).Template()).Take();
    place.PutCell();
    Configure(index, place.Cell);
    if (_onCreateEntry)
        _onCreateEntry(index);
}

void GridScrollBase::HideEntry(int index)
{
    // The pool is looked up again by the template, so a configuration must keep its template while
    // its cell is shown.
    if (PlaceOf(index).IsVisible())
        GetPoolForTemplate(ConfigOf(index).Template()).Return(std::exchange(PlaceOf(index).Cell, {}));
}

void GridScrollBase::HideAll()
{
    for (int i = 0; i < Count(); ++i)
        HideEntry(i);
}

CellPool& GridScrollBase::GetPoolForTemplate(const Engine::SceneObject& cellTemplate)
{
    return _pools
        .try_emplace(
            cellTemplate.Id(), cellTemplate, _content->Object(), _isVertical ? Axis::Horizontal : Axis::Vertical)
        .first->second;
}

} // namespace Client
