/*
 * Hands out copies of a template and takes them back, first in, first out. Parked cells stay
 * active and are only moved away, so whoever takes one must place it.
 */
#include "CommonUI/Lists/CellPool.h"

#include "QorCore/UI/UiTools.h"

namespace Client {

Engine::Vector2 TopLeftInWindow(const Engine::Rectangle& content)
{
    const Engine::Vector2 corner {content.Area().Min.X, content.Area().Max().Y};
    return content.Object().LocalPosition().XY() + corner - content.Outer()->Area().Center();
}

PooledCell CellPool::Add()
{
    Engine::SceneObject& object = Copy(*_template, &*_parent);
    object.SetLocalPosition(WaitingPlace());
    if (!_isMaskable)
        QorCore::UiTools::SetMaskable(object, false);
    // The returned cell is still waiting in the pool; only Take removes it.
    return _waiting.emplace_back(object);
}

PooledCell CellPool::Take()
{
    // Cells in the pool are destroyed when the list's container is emptied.
    std::erase_if(_waiting, [](const PooledCell& cell) { return !cell; });
    // This check comes after the destroyed cells are dropped, so the queue has a front even if
    // none of them survived.
    if (_waiting.empty())
        Add();
    const PooledCell cell = _waiting.front();
    _waiting.pop_front();
    return cell;
}

void CellPool::Return(const PooledCell& cell)
{
    if (!cell)
        return;
    cell.Rectangle().SetAnchoredPosition(WaitingPlace());
    _waiting.push_back(cell);
    // The callback runs last, when the cell is already parked and can be taken again.
    cell.Component()->ReturnedToPool();
}

Engine::Vector2 CellPool::WaitingPlace() const
{
    constexpr float FarAway = 5000;
    return _away == Engine::Axis::Horizontal ? Engine::Vector2(FarAway, 0) : Engine::Vector2(0, FarAway);
}

} // namespace Client
