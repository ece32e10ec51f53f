#pragma once

#include "GameLogic/Battle/ColliderConfiguration.h"
#include "GameLogic/Battle/Simulation/Entity.h"

namespace GameLogic {

/// The body or trigger of an entity. Its layers and trigger flag are fixed at its creation; its shape can change.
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
    /// Uses a shape that may change later and that must outlive the collider.
    void Follow(const ColliderConfiguration& config) { _config = &config; }

private:
    ColliderConfiguration _ownConfig;
    const ColliderConfiguration* _config = &_ownConfig;
};

} // namespace GameLogic
