#pragma once

#include "Engine/Interface/Rectangle.h"

#include <deque>

namespace Client {

/// The upper left corner of a scrolled content, from the middle of its window.
Engine::Vector2 TopLeftInWindow(const Engine::Rectangle& content);

/// A component that shows an entry of a pooled list or grid.
class IPooledCell {
public:
    virtual ~IPooledCell() = default;
    /// The cell has left the visible area and returned to the pool.
    virtual void ReturnedToPool() { }
};

/// A cell with its rectangle. It is absent while its entry is out of sight, and after it was destroyed.
class PooledCell {
public:
    PooledCell() = default;
    explicit PooledCell(const Engine::SceneObject& object)
        : _rectangle(Engine::Rectangle::Of(object)), _component(&object.Require<IPooledCell>())
    {
    }

    explicit operator bool() const { return bool(_rectangle); }
    Engine::Rectangle& Rectangle() const { return *_rectangle; }
    /// Null for an absent cell.
    IPooledCell* Component() const { return _rectangle ? _component : nullptr; }

private:
    Engine::Handle<Engine::Rectangle> _rectangle;
    /// On the same object.
    IPooledCell* _component = nullptr;
};

/// Unused copies of one template. They are parked far outside of the visible area, which costs less than switching them
/// off and on.
class CellPool {
public:
    /// Cells are parked along the axis across which the list scrolls. Cells that are not maskable ignore masks above.
    CellPool(
        const Engine::SceneObject& cellTemplate, Engine::SceneObject& parent, Engine::Axis away, bool isMaskable = true)
        : _template(cellTemplate), _parent(parent), _away(away), _isMaskable(isMaskable)
    {
    }

    /// Adds a new cell to the pool.
    PooledCell Add();
    /// The one that was returned first.
    PooledCell Take();
    void Return(const PooledCell& cell);

private:
    Engine::Vector2 WaitingPlace() const;

    Engine::Handle<const Engine::SceneObject> _template;
    Engine::Handle<Engine::SceneObject> _parent;
    Engine::Axis _away;
    bool _isMaskable;
    std::deque<PooledCell> _waiting;
};

} // namespace Client
