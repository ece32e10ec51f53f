#pragma once

#include "GameLogic/Battle/ColliderConfiguration.h"
#include "GameLogic/Battle/Simulation/Entity.h"

namespace GameLogic {

/// The body or trigger of an entity. What it is and its layers are those at its creation; its shape can change.
class EntityCollider {
public:
    ColliderConfiguration Config;
    const bool IsTrigger;
    const CollisionLayers Layers;
    ICollidable& ParentCollidable;
    bool IsEnabled = true;

    EntityCollider(ICollidable& parent, const ColliderConfiguration& config)
        : Config(config), IsTrigger(config.IsTrigger), Layers(parent.Layers), ParentCollidable(parent)
    {
    }

    FixVector2 Position() const { return ParentCollidable.Position; }
    bool Done() const { return ParentCollidable.Done || !IsEnabled; }
};

} // namespace GameLogic
