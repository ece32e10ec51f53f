/*
 * Arranges equal entries in a centred grid at the largest scale that fits. The constructor chooses
 * columns, rows and scale from the sizes and the count alone; InitLayout then applies them to the
 * objects. The component feeds it its active children. A scale of 0 means that nothing fits, and
 * then no entry is moved.
 */
#include "CommonUI/Layout/CenteredGridLayout.h"

#include "Engine/Data/Describe.h"

namespace Client {

using Engine::Axis;
using Engine::Rectangle;
using Engine::SceneObject;
using Engine::Vector2;

DESCRIBE_CLASS(CenteredGridLayoutComponent)
{
    describe.Field("spacing", &CenteredGridLayoutComponent::_spacing)
        .Field("maxScale", &CenteredGridLayoutComponent::_maxScale)
        .Field("padding", &CenteredGridLayoutComponent::_padding);
}

// Divides and rounds up: 7 entries in rows of 3 need 3 rows. The divisor must be above 0.
static int DivideUp(int count, int by)
{
    return (count + by - 1) / by;
}

CenteredGridLayout::CenteredGridLayout(const Rect& parentRect, const Rect& entryRect, int count, Vector2 spacing,
    const Engine::Padding& padding, float maxEntryScale, bool fillWholeRowsWhenPossible)
    : _parentRect(parentRect), _entryRect(entryRect), _spacing(spacing), _padding(padding)
{
    const Vector2 entry = entryRect.Size;
    if (entry.X <= 0 || entry.Y <= 0)
        return;
    // Tries more and more rows until the scale falls; a tie goes to more rows. Five entries of 100
    // by 100 in 300 by 300, without spacing, padding or row filling, give 0.6, 1, 1 and 0.75, so 3
    // rows of 2 columns remain.
    for (int rows = 1; rows <= count; ++rows) {
        const int columns = DivideUp(count, rows);
        const Vector2 room = RoomFor(columns, rows);
        const float scale = std::min(room.X / entry.X / float(columns), room.Y / entry.Y / float(rows));
        // Spacing and padding can use up the whole room at this split, while another one may still
        // fit.
        if (scale <= 0)
            continue;
        if (scale < _entryScale)
            break;
        _entryScale = scale;
        _columns = columns;
        constexpr float Tolerance = 5;
        while (fillWholeRowsWhenPossible && _columns < count
            && scale * entry.X * float(_columns + 1) <= room.X + Tolerance)
            ++_columns;
    }
    if (_entryScale == 0)
        return;
    // Counted anew, since widened rows can make some unnecessary. A maximum scale of 0 means no
    // limit.
    _rows = DivideUp(count, _columns);
    if (maxEntryScale != 0)
        _entryScale = std::min(_entryScale, maxEntryScale);
}

Vector2 CenteredGridLayout::RoomFor(int columns, int rows) const
{
    return _parentRect.Size - _spacing * Vector2 {float(columns - 1), float(rows - 1)}
    - Vector2 {_padding.Along(Axis::Horizontal), _padding.Along(Axis::Vertical)};
}

void CenteredGridLayout::InitLayout(const Support::List<SceneObject*>& entries) const
{
    if (_entryScale == 0)
        return;
    const Vector2 entry = _entryRect.Size * _entryScale;
    const Vector2 step = entry + _spacing;
    // What the entries leave free; half of it goes to each side, which centres the grid.
    const Vector2 left = RoomFor(_columns, _rows) - entry * Vector2 {float(_columns), float(_rows)};
    const Vector2 first {_parentRect.Min.X + _padding.Left + (left.X + entry.X) / 2,
        _parentRect.Max().Y - _padding.Top - (left.Y + entry.Y) / 2};
    const int inLastRow = entries.Count() - (_rows - 1) * _columns;
    for (int i = 0; i < std::min(entries.Count(), _rows * _columns); ++i) {
        const int row = i / _columns;
        // Centres an incomplete last row: one entry under 2 columns moves by half a step.
        const float shift = row == _rows - 1 ? float(_columns - inLastRow) / 2 : 0;
        entries[i]->SetLocalScale({_entryScale, _entryScale, 1});
        entries[i]->SetLocalPosition(
            {first.X + (float(i % _columns) + shift) * step.X, first.Y - float(row) * step.Y, 0});
    }
}

void CenteredGridLayoutComponent::RefreshGrid()
{
    Support::List<SceneObject*> entries;
    for (SceneObject* child : Object().Children()) {
        if (child->IsActiveSelf())
            entries.Add(child);
    }
    if (entries.IsEmpty())
        return;
    // The first active child stands for the size of all of them.
    const CenteredGridLayout grid(Rectangle::Of(Object())->Area(), Rectangle::Of(*entries[0])->Area(), entries.Count(),
        _spacing, {_padding.X, _padding.Y, _padding.Z, _padding.W}, _maxScale);
    grid.InitLayout(entries);
}

} // namespace Client
