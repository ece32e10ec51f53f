#pragma once

#include "GameLogic/Battle/ColliderConfiguration.h"
#include "GameLogic/Battle/Simulation/Entity.h"
#include "Support/List.h"

namespace GameLogic {

class BattleConfiguration;
class ICastleView;
class ICollisionTracker;
class MonsterEntity;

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
    List<MonsterEntity*> _monstersWithinPushShield;
    /// Those of the tick before.
    List<MonsterEntity*> _previousMonsters;
};

} // namespace GameLogic
