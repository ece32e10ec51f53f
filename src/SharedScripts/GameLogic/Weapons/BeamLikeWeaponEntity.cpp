/*
 * Implements the beam entity. Init aims the ray and creates the collider for it, OnCollision
 * collects what the ray touches, and Tick deals the damage and then decides whether to aim again,
 * linger or let go of the target. The shooting ticker runs in every tick, the linger ticker only
 * while a followed target is lost, and either of them removes the beam.
 */
#include "GameLogic/Battle/Simulation/CollisionSolver.h"
#include "GameLogic/Battle/Simulation/WeaponEntity.h"
#include "GameLogic/Weapons/BeamLikeWeapon.h"

namespace GameLogic {

namespace {

/// A ray from its tower to the target or beyond, for some time. It follows the target or keeps its first direction.
class BeamLikeWeaponEntity final : public WeaponEntityOf<BeamLikeWeaponDefinition> {
public:
    BeamLikeWeaponEntity(const WeaponSpawn& spawn, BeamLikeWeaponDefinition& definition)
        : WeaponEntityOf(spawn, definition, WeaponStateType::Flying),
          _lingerTicker(definition.Config.LingerTicks, [this] { Remove(); }),
          _shootingTicker(definition.Config.MaxShootingTicks, [this] { Remove(); })
    {
    }

    void Init(MonsterEntity* target) override
    {
        WeaponEntityOf::Init(target);
        View().UpdateTarget(target->Suid);
        // Has to come before the collider is created, because it sets the ray that the collider is
        // made from.
        AimRay();
        _beamCollider = &CollisionTracker().CreateCollider(*this, *_ray);
        _beamCollider->Follow(*_ray);
    }

    void OnCollision(ICollidable& other, FixVector2) override { _hittables.TryAddHittable(other); }

    void Tick() override
    {
        HitEverybody(_hittables, Definition.DamageData);
        TrySplash(Definition.SplashCollider, Definition.DamageData);
        // This check comes first because a beam that does not follow has no main target after its
        // first tick.
        if (!Definition.Config.FollowTarget) {
            ReleaseTarget();
        } else if (!MainTarget()->CanBeTargeted() || TargetOutOfRange()) {
            // The ticker is not reset when the target comes back, so separate periods of lingering
            // add up.
            _lingerTicker.Tick();
        } else {
            AimRay();
            _beamCollider->Follow(*_ray);
        }
        _shootingTicker.Tick();
        WeaponEntityOf::Tick();
    }

    /// Always along the ray.
    FixVector2 GetPushVelocity(const MonsterEntity&, const HitData&) const override
    {
        return _ray->Direction * Definition.PushSpeed;
    }

private:
    void AimRay()
    {
        // Fetches the ray on each aim, so a following beam changes to the ray of a new rank, while
        // a beam that no longer aims keeps the old one.
        _ray = Definition.Ray;
        const FixVector2 way = MainTarget()->Position - Position;
        const Fix distance = FixVector2::LengthExpensive(way);
        _ray->Range = Definition.Config.FollowTarget ? distance : Definition.ParentRange();
        // From (0, 0) to a target at (3, 4) the distance is 5 and the direction (0.6, 0.8). A
        // following beam ends at the target; another one with range 10 ends at (6, 8).
        _ray->Direction = way / distance;
        View().UpdateTargetPosition(Position + _ray->Direction * _ray->Range);
    }

    void ReleaseTarget()
    {
        if (!MainTarget())
            return;
        RemoveMainTarget();
        View().UpdateTarget(NoSuid);
    }

    bool TargetOutOfRange() const
    {
        // Compares the range with the collider of the target, so a monster whose center is outside
        // still counts while its edge reaches in.
        return !CollisionSolver::DetermineCollision(CircleColliderConfiguration(true, Definition.ParentRange()),
            Position, MainTarget()->EntityCollider.Config(), MainTarget()->Position);
    }

    Ticker _lingerTicker;
    Ticker _shootingTicker;
    HittablesTracker _hittables;
    Ref<ColliderConfiguration> _ray;
    EntityCollider* _beamCollider = nullptr;
};

} // namespace

std::unique_ptr<WeaponEntity> BeamLikeWeaponDefinition::CreateWeapon(const WeaponSpawn& spawn)
{
    return std::make_unique<BeamLikeWeaponEntity>(spawn, *this);
}

} // namespace GameLogic
