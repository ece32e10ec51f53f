#pragma once

#include "GameLogic/Battle/ColliderConfiguration.h"
#include "GameLogic/Battle/Simulation/ICollisionTracker.h"

namespace GameLogic {

class BattleConfiguration;
class ICastleView;

/// What the monsters want to reach. A shield around it throws back whoever is pushed towards it.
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
    /// Those of the tick before.
    FoundMonsters _previousMonsters;
};

} // namespace GameLogic
