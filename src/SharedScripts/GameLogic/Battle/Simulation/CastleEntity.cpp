/*
 * Takes lives when monsters reach the castle, and turns round the push of monsters that enter the
 * shield. The collision simulation reports contacts with the castle's own collider to OnCollision,
 * while Tick looks up the monsters in the shield itself. A marking on each monster carries the
 * state of the shield from one tick to the next.
 */
#include "GameLogic/Battle/Simulation/CastleEntity.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/Simulation/MonsterEntity.h"

namespace GameLogic {

CastleEntity::CastleEntity(
    Support::Suid suid, ICastleView& view, ICollisionTracker& collisionTracker, const BattleConfiguration& config)
    : ICollidable(suid, EntityType::Castle, FixVector2::Zero),
      Lives(config.StartingLives),
      _view(view),
      _collisionTracker(collisionTracker),
      _pushShieldCollider(true, config.CastlePushShieldRadius)
{
    collisionTracker.CreateCollider(*this, CircleColliderConfiguration(true, config.CastleRadius));
}

void CastleEntity::OnCollision(ICollidable& other, FixVector2)
{
    if (other.EntityType != EntityType::Monster || Lives <= 0)
        return;
    MonsterEntity& monster = static_cast<MonsterEntity&>(other);
    if (!monster.IsAlive())
        return;
    // Takes no more lives than are left: with 2 lives, a hit of 5 leaves 0.
    Lives -= std::min(Lives, monster.HitCastle());
    _view.LifeLost();
}

void CastleEntity::Tick()
{
    // Last tick's list moves over to be compared, and the other is emptied because Cast only adds
    // to it.
    std::swap(_monstersWithinPushShield, _previousMonsters);
    _monstersWithinPushShield.Clear();
    _collisionTracker.Cast(_pushShieldCollider, Position, EntityType::Castle, Layers, _monstersWithinPushShield);
    bool hasStruck = false;
    for (MonsterEntity* monster : _monstersWithinPushShield) {
        _previousMonsters.Remove(monster);
        // The push is inverted only on entering. Without the marking, a monster still inside on
        // the next tick would be turned back towards the castle.
        if (monster->HasMarking(HittableMarking::WithinPushShield))
            continue;
        monster->AddMarking(HittableMarking::WithinPushShield);
        if (monster->PushSpeed() != Fix::Zero) {
            monster->InvertPush();
            hasStruck = true;
        }
    }
    // What remains in the list has left the shield or is no longer found, so a later entry counts
    // as new.
    for (MonsterEntity* monster : _previousMonsters)
        monster->RemoveMarking(HittableMarking::WithinPushShield);
    if (hasStruck)
        _view.ShieldHit();
}

} // namespace GameLogic
