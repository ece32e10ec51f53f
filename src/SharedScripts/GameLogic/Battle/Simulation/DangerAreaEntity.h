/*
 * Ties an area effect to a fixed place on the battlefield. The entity is both the owner of the
 * area and the source of its hits, and each tick is passed on to the area, which does the work.
 * The answers it gives as a hit source mark the damage as coming from the environment.
 */
#pragma once

#include "GameLogic/Battle/BattlefieldConfiguration.h"
#include "GameLogic/Battle/Simulation/AreaOfEffectEntityComponent.h"

namespace GameLogic {

/// A part of the ground that hurts the monsters on it during the whole battle.
class DangerAreaEntity final : public IEntity, public IHitSource {
public:
    // The Ground layer leaves out flying monsters, which share no layer with it.
    DangerAreaEntity(GameLogic::Suid suid, const ICollisionTracker& collisionTracker,
        const DangerAreaInstanceConfiguration& instanceConfig, const HitData& damageData)
        : IEntity(suid, EntityType::DangerArea, instanceConfig.Position()),
          _area(*this, *this, collisionTracker, instanceConfig.Collider(), damageData, CollisionLayers::Ground)
    {
    }

    void Tick() override { _area.Tick(); }

    GameLogic::Suid GetHitSourceSuid() const override { return Suid; }
    HitSourceType GetHitSourceType() const override { return HitSourceType::Environment; }
    int BaseDamage() const override { return _area.DamageData().BaseAmount; }
    // Zero, so the hits give no push.
    FixVector2 GetPushVelocity(const MonsterEntity&, const HitData&) const override { return FixVector2::Zero; }
    void OnHit(GameLogic::Suid, int, int, HitSourceType) override { }

private:
    AreaOfEffectEntityComponent _area;
};

} // namespace GameLogic
