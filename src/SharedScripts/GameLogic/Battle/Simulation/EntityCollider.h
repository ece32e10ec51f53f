#pragma once

#include "GameLogic/Battle/ColliderConfiguration.h"
#include "GameLogic/Battle/Simulation/Entity.h"

namespace GameLogic {

/// The body or trigger of an entity. What it is and its layers are those at its creation; its shape can change.
class EntityCollider {
public:
    const bool IsTrigger;
    const CollisionLayers Layers;
    ICollidable& ParentCollidable;

    EntityCollider(ICollidable& parent, const ColliderConfiguration& config)
        : IsTrigger(config.IsTrigger), Layers(parent.Layers), ParentCollidable(parent), _ownConfig(config)
    {
    }
    EntityCollider(const EntityCollider&) = delete;

    const ColliderConfiguration& Config() const { return *_config; }
    FixVector2 Position() const { return ParentCollidable.Position; }
    bool Done() const { return ParentCollidable.Done; }

    void Reconfigure(const ColliderConfiguration& config)
    {
        _ownConfig = config;
        _config = &_ownConfig;
    }
    /// Takes on a shape that may change later. It must last as long as the collider.
    void Follow(const ColliderConfiguration& config) { _config = &config; }

private:
    ColliderConfiguration _ownConfig;
    const ColliderConfiguration* _config = &_ownConfig;
};

} // namespace GameLogic
