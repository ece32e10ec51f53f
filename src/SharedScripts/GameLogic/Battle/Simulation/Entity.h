#pragma once

#include "GameLogic/Battle/Simulation/EntityType.h"
#include "Support/FixVector2.h"
#include "Support/Suid.h"

namespace GameLogic {

using namespace Support;

class IMovingView;

/// The id of no entity.
inline constexpr Suid NoSuid {-1};

/// Where something is: ground monsters are on both layers, flying ones only above.
enum class CollisionLayers { None = 0, Ground = 1, Flying = 2, GroundAndFlying = 3 };

constexpr bool ShareLayer(CollisionLayers a, CollisionLayers b)
{
    return (int(a) & int(b)) != 0;
}

/// Whatever has its turn in every tick of a battle. A battle owns its entities until it ends, so they point at each
/// other freely, also at those that are done.
class IEntity {
public:
    const Support::Suid Suid;
    const GameLogic::EntityType EntityType;
    FixVector2 Position;
    /// It has ended, and gets no more turns.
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

/// An entity with a body, or with a trigger that reports what touches it.
class ICollidable : public IEntity {
public:
    using IEntity::IEntity;

    /// A body whose drag is at least the mass of the other one stays where it is.
    Fix CollisionDrag;
    Fix Mass = Fix::One;
    CollisionLayers Layers = CollisionLayers::GroundAndFlying;

    /// The displacement is what parts the two bodies; for a trigger it is zero.
    virtual void OnCollision(ICollidable& other, FixVector2 displacement) = 0;
};

/// An entity that moves after all entities had their turn: a monster or a weapon.
class IMoving : public ICollidable {
public:
    using ICollidable::ICollidable;

    /// The way of one tick.
    FixVector2 Velocity;

    virtual void MoveTick() { Position += Velocity; }
    virtual IMovingView& MovingView() = 0;
};

} // namespace GameLogic
