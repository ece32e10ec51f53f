#pragma once

#include "Engine/Interface/Rectangle.h"

#include <deque>

namespace Client {

/// Where the upper left corner of a scrolled content lies, from the middle of the window above it.
Engine::Vector2 TopLeftInWindow(const Engine::Rectangle& content);

/// What shows an entry of a pooled list or grid.
class IPooledCell {
public:
    virtual ~IPooledCell() = default;
    /// It has left what is seen and waits for another entry.
    virtual void ReturnedToPool() { }
};

/// A cell where it lies. It counts as absent while its entry is out of sight, and once somebody has destroyed it.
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

/// Copies of one template that nobody shows at the moment. They wait far outside of what is seen, which costs less than
/// to switch them off and on.
class CellPool {
public:
    /// The cells go away along the axis across which the list scrolls. Masks above may leave them whole.
    CellPool(
        const Engine::SceneObject& cellTemplate, Engine::SceneObject& parent, Engine::Axis away, bool isMaskable = true)
        : _template(cellTemplate), _parent(parent), _away(away), _isMaskable(isMaskable)
    {
    }

    /// A new one, which waits like the others.
    PooledCell Add();
    /// The one that has waited longest.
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
