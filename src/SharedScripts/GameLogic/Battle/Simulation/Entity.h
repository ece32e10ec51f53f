#pragma once

#include "GameLogic/Battle/Simulation/EntityType.h"
#include "Support/FixVector2.h"
#include "Support/Suid.h"

namespace GameLogic {

using namespace Support;

class IMovingView;

/// The id of no entity.
inline constexpr Suid NoSuid {-1};

/// Ground monsters are on both layers, flying ones only on the upper one.
enum class CollisionLayers { None = 0, Ground = 1, Flying = 2, GroundAndFlying = 3 };

constexpr bool ShareLayer(CollisionLayers a, CollisionLayers b)
{
    return (int(a) & int(b)) != 0;
}

/// Anything that a battle ticks. The battle owns its entities until it ends, so plain pointers between them stay valid,
/// also to those that are done.
class IEntity {
public:
    const Support::Suid Suid;
    const GameLogic::EntityType EntityType;
    FixVector2 Position;
    /// It is finished and will be removed.
    bool Done = false;

    IEntity(Support::Suid suid, GameLogic::EntityType entityType, FixVector2 position)
        : Suid(suid), EntityType(entityType), Position(position)
    {
    }
    IEntity(const IEntity&) = delete;
    virtual ~IEntity() = default;

    virtual void Tick() = 0;
    /// Called once when it leaves the battle.
    virtual void Dispose() { }
};

/// An entity with a collider: a body, or a trigger that reports contacts.
class ICollidable : public IEntity {
public:
    using IEntity::IEntity;

    /// A body does not move when its drag is at least the mass of the other one.
    Fix CollisionDrag;
    Fix Mass = Fix::One;
    CollisionLayers Layers = CollisionLayers::GroundAndFlying;

    /// The displacement separates the two bodies; it is zero for a trigger.
    virtual void OnCollision(ICollidable& other, FixVector2 displacement) = 0;
};

/// An entity that moves after all entities were ticked: a monster or a weapon.
class IMoving : public ICollidable {
public:
    using ICollidable::ICollidable;

    /// The distance of one tick.
    FixVector2 Velocity;

    virtual void MoveTick() { Position += Velocity; }
    virtual IMovingView& MovingView() = 0;
};

} // namespace GameLogic
