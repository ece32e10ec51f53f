#pragma once

#include "GameLogic/Battle/ColliderConfiguration.h"
#include "GameLogic/Battle/Simulation/ICollisionTracker.h"

namespace GameLogic {

class BattleConfiguration;
class ICastleView;

/// The goal of the monsters. A shield around it throws back monsters that are pushed towards it.
class CastleEntity final : public ICollidable {
public:
    int Lives;

    CastleEntity(
        Support::Suid suid, ICastleView& view, ICollisionTracker& collisionTracker, const BattleConfiguration& config);

    void Tick() override;
    void OnCollision(ICollidable& other, FixVector2 displacement) override;

private:
    ICastleView& _view;
    const ICollisionTracker& _collisionTracker;
    const CircleColliderConfiguration _pushShieldCollider;
    FoundMonsters _monstersWithinPushShield;
    /// The monsters within the shield in the last tick.
    FoundMonsters _previousMonsters;
};

} // namespace GameLogic
